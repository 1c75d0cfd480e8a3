#pragma once

#include <optional>

#include "engine/record/record_json.h"
#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "engine/time/frame.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/units/hero_base.h"
#include "game/data/competitive.h"
#include "game/online/server_client.h"
#include "game/profile/account_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

// Waves without end: after a map's last one its loop waves come, again and again.
class EndlessCallWave : public CallWave {
 public:
  int CountLoop() const { return countLoop; }  // how often the loop waves have begun
  int GetMaxWave() const override;             // grows with each round
  const std::vector<WaveInfo>& Entries(int wave) const override;

 protected:
  void Load(const EndlessMapData* newMap);  // with none there are no waves
  void OnWaveSpawned() override;
  void MakeRoomFor(int wave) override;

 private:
  const EndlessMapData* map = nullptr;
  int countLoop = 0;
};

// Enemies of the later rounds are stronger.
class EndlessSpawnController : public SpawnControllerBase {
 public:
  using SpawnControllerBase::SpawnEnemy;
  EnemyBase* SpawnEnemy(int enemyId, int lineId) override;

  // What an enemy is like after so many rounds, in place of what its table says.
  static void Grow(EnemyBase& enemy, const TournamentEnemyConfig& ratios, int rounds);

 protected:
  virtual const TournamentEnemyConfig& Growth() const = 0;  // of each round
};

// A battle that nobody can win. What counts is how far it came: at its end the player's row goes to the ranking, and
// the result shows. Its waves stand on the same object.
template <class Waves>
class EndlessBattle : public GamePlayControllerBase {
 protected:
  Waves& OwnWaves() const { return *Get<Waves>(); }
  int HeldWaves() const { return std::max(OwnWaves().CurrWave(), 0); }

  // Nobody comes any more. False when it had ended before.
  bool Stop() {
    if (std::exchange(State, GamePlayState::End) == GamePlayState::End) return false;
    StopBattleRoutines();
    OwnWaves().SetEnabled(false);
    return true;
  }

  // Who played, with whom, and how far they came.
  template <class Row>
  Row MakeRow() const {
    const AccountData& account = *User().accountData;
    Row row;
    row.Avatar = account.avatarId;
    row.Name = account.userName;
    for (const HeroBase* hero : heroes) row.ListOfHeroes.push_back({hero->Id(), hero->level});
    row.WaveCleared = HeldWaves();
    return row;
  }

  // `seconds`: how long the last moment is seen.
  template <class Inbound>
  void SendAndClose(const Wire::Question<Wire::Nothing>& ranking, Inbound inbound, float seconds) {
    inbound.Version = Engine::Platform::Current().device->facts.appVersion;
    hasAnswer = false;
    server.emplace().Ask(ranking, [this](int, const Wire::Nothing*) { hasAnswer = true; },
                         {{Wire::body, Engine::WriteJson(inbound, Engine::TypeNames::Yes)}});
    Run(CloseOnceAnswered(seconds), Engine::Scope::Exists);
  }

 private:
  // A server that stays silent for longer isn't waited for.
  Engine::Routine CloseOnceAnswered(float seconds) {
    constexpr double patience = 4;
    const double end = Engine::Time::RealNow() + patience;
    Engine::Routine close = Close(seconds, true);
    const auto isDone = [this, end] { return hasAnswer || Engine::Time::RealNow() > end; };
    co_await Engine::Until(isDone);
    co_await close;
  }

  std::optional<ServerClient> server;
  bool hasAnswer = false;
};

}  // namespace Drevan
