#pragma once

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/base/random.h"
#include "engine/contacts/contacts.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/app/load_scene.h"
#include "game/core/assets/resource_utils.h"
#include "game/install.h"
#include "tests/game/profile/profile_test.h"

namespace Drevan {

// Whole battles on the game's own maps.
class FlowTest : public ProfileTest {
 protected:
  FlowTest() {
    Context::Current().GetContainer().Register<GlobalUpdateSystem>(*GlobalUpdateSystem::Instance());
    Engine::Scenes::Persist(GlobalUpdateSystem::Instance()->Object());
    Engine::Contacts::SetLayers(Engine::Json::Read((Engine::Assets::Folder() / "layers.json").string()));
    ResourceUtils::InstallEffects();
    InstallUnits();
    InstallBattleFlow();
  }

  static constexpr float step = 0.05f;
  static void Seconds(float seconds) { Frames(int(std::lround(seconds / step)), step); }

  static void Enter(int campaignId, std::uint64_t seed = 7) {
    Engine::Random::Game().Seed(seed);
    BattleEntry::gameMode = GameMode::CampaignMode;
    BattleEntry::CampaignId = campaignId;
    BattleEntry::heroList.clear();
    Engine::Scenes::Load(SceneName::GamePlay);
    Frames(3, step);
  }
  // Other waves than the stage's own.
  static void UseWaves(std::vector<WaveInfo> rows) {
    static MapCampaignInfo map;
    map = *GamePlayData::Instance().CurrentMapCampaign;
    MapCampaignInfo fresh;
    fresh.stageId = map.stageId, fresh.worldId = map.worldId, fresh.modeId = map.modeId;
    fresh.mapStatBase = map.mapStatBase;
    fresh.waveInfos = std::move(rows);
    map = fresh;
    GamePlayData::Instance().CurrentMapCampaign = &map;
    static_cast<CampaignCallWave&>(Waves()).LoadMapData();
  }

  static GamePlayController& Battle() { return static_cast<GamePlayController&>(*GamePlayControllerBase::Instance()); }
  static CallWave& Waves() { return *CallWave::Instance(); }
  static SpawnControllerBase& Spawner() { return *SpawnControllerBase::Instance(); }
  static std::vector<EnemyBase*> Enemies() { return Engine::Scenes::FindAll<EnemyBase>(); }
  static std::int64_t Gold() { return GamePlayData::Instance().GetMoneyInGame(MoneyInGameType::Gold); }
  static std::int64_t Lives() { return GamePlayData::Instance().GetMoneyInGame(MoneyInGameType::LifePoint); }
  static void Kill(EnemyBase& enemy) {
    DamageInfo hit;
    hit.value = 1e9f;
    hit.damageType = DamageType::True;
    enemy.GetHurt(hit);
  }
  static void KillAll() {
    for (EnemyBase* enemy : Enemies())
      if (enemy->IsAlive()) Kill(*enemy);
  }
  // Until the battle is over; false when it takes longer.
  static bool PlayOn(
      float seconds, const std::function<void()>& each = [] {}, float frame = step) {
    for (float at = 0; at < seconds && !Battle().GetResult(); at += frame) {
      each();
      Frames(1, frame);
    }
    return Battle().GetResult().has_value();
  }
};

}  // namespace Drevan
