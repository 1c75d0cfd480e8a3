#include "game/battle/flow/battle_drive.h"

#include "engine/base/json.h"
#include "engine/program/drive.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/units/hero_base.h"
#include "game/core/app/load_scene.h"
#include "game/data/campaign.h"

namespace Drevan {

using namespace Engine;

using Words = std::span<const std::string>;

static GamePlayController& Battle() {
  auto* battle = dynamic_cast<GamePlayController*>(GamePlayControllerBase::Instance());
  if (!battle) throw std::runtime_error("no battle is on");
  return *battle;
}

static const std::string& Word(Words words, std::size_t index) {
  if (index >= words.size()) throw std::runtime_error("there must be more words");
  return words[index];
}

static void Start(Words words) {
  int world = 0, map = 0, mode = 0;
  if (std::sscanf(Word(words, 0).c_str(), "%d_%d_%d", &world, &map, &mode) < 2)
    throw std::runtime_error("which stage?");
  BattleEntry::gameMode = GameMode::CampaignMode;
  BattleEntry::CampaignId = MapCampaignInfo::GetCampaignId(world, map, mode);
  BattleEntry::heroList.clear();
  for (const std::string& hero : words.subspan(1)) BattleEntry::heroList.push_back(std::stoi(hero));
  LoadSceneUtils::LoadScene(SceneName::GamePlay);
}

static void Call(Words) {
  if (!Battle().Object().Get<CallWave>()->CallEnemyEarly()) throw std::runtime_error("it isn't the time for it");
}

static void Move(Words words) {
  HeroBase* hero = Battle().GetHeroes(std::stoi(Word(words, 0)));
  if (!hero) throw std::runtime_error("he isn't there");
  hero->TouchMove({std::stof(Word(words, 1)), std::stof(Word(words, 2))});
}

static void End(Words words) {
  const int stars = std::stoi(Word(words, 0));
  Battle().ShowEndGame(stars > 0, stars);
}

static std::string Answer() {
  auto* battle = dynamic_cast<GamePlayController*>(GamePlayControllerBase::Instance());
  if (!battle) return "none";
  const GamePlayData& data = GamePlayData::Instance();
  const CallWave& waves = *CallWave::Instance();
  constexpr const char* states[] = {"Init", "Called", "End"};
  const auto& result = battle->GetResult();
  JsonWriter json;
  json.BeginObject();
  json.Key("state").Value(states[int(battle->State)]);
  json.Key("wave").Value(waves.CurrWave() + 1).Key("waves").Value(waves.GetMaxWave());
  json.Key("gold").Value(data.GetMoneyInGame(MoneyInGameType::Gold));
  json.Key("lives").Value(data.GetMoneyInGame(MoneyInGameType::LifePoint));
  json.Key("speed").Value(battle->Speed());
  json.Key("enemies").Value(SpawnControllerBase::Instance()->GetCountEnemy());
  json.Key("towers").Value(int(battle->buildings.size()));
  json.Key("heroes").Value(int(std::ranges::count_if(battle->GetHeroes(), &HeroBase::IsAlive)));
  json.Key("result")
      .Value(!result         ? "none"
             : result->isWin ? "won"
                             : "lost")
      .Key("star")
      .Value(result ? result->star : 0);
  json.EndObject();
  return json.Take();
}

void InstallBattleDrive() {
  Drive::AddWord("battle", Answer);
  Drive::AddCommand("battle", [](Words words) {
    static const std::map<std::string, void (*)(Words), std::less<>> commands = {
        {"start", Start},
        {"call", Call},
        {"move", Move},
        {"speed", [](Words rest) { Battle().SetSpeed(std::stof(Word(rest, 0))); }},
        {"end", End},
    };
    const auto found = commands.find(Word(words, 0));
    if (found == commands.end()) throw std::runtime_error("no such order");
    found->second(words.subspan(1));
  });
}

}  // namespace Drevan
