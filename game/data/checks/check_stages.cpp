/*
 * Checks that battles can be played: waves, bosses, gold, rewards, gates and lent heroes of the
 * campaign, and the waves of the tournament and the hero defence. ReadGround takes from a map's
 * JSON what waves depend on, and CheckWaves and CheckBosses hold the tables against that Ground.
 * CheckStageTables and CheckModeTables are the two ways in; both lead to CheckWaves, which can let
 * a looping list go on where the first list ended. Enemies, heroes and gold drops are looked up in
 * the GameContainer.
 */
#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "game/core/game_config.h"
#include "game/data/bosses.h"
#include "game/data/checks/table_check.h"
#include "game/data/competitive.h"
#include "game/data/game_container.h"
#include "game/data/map_objects.h"
#include "game/data/skill_rows.h"
#include "game/data/towers.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

namespace {

// What waves need to know of the ground that they walk on.
struct Ground {
  struct Road {
    int lane = 0;
    bool isBare = false;  // only for flyers and bosses
  };
  std::vector<std::size_t> lines;  // how many points each has
  std::vector<Road> roads;         // three lines each
  int boss = 0;                    // whom the map brings, not a wave
  std::set<int> objects;
};

Ground ReadGround(const std::string& name) {
  Engine::Json map = Engine::Json::Read((Engine::Assets::Folder() / "Maps" / (name + ".json")).string());
  Ground ground;
  // Lines and roads are appended as the JSON gives them and later picked by index, so their order
  // in the map is the numbering that waves use.
  for (auto [key, line] : map["lines"]) ground.lines.push_back(line.Size());
  for (auto [key, road] : map["roads"]) ground.roads.push_back({road["lane"].Int(), road["bare"].Bool()});
  for (auto [key, object] : map["objects"]) ground.objects.insert(object["id"].Int());
  ground.boss = map["boss"]["id"].Int();
  return ground;
}

void CheckWaves(TableCheck& check, std::string_view list, const std::vector<WaveInfo>& rows, const Ground& ground,
                int wave = 0) {
  // wave comes in as the number that the list must begin with. Main waves begin at 0; a looping
  // list gets the count of main waves, so after 20 waves, 0 to 19, it begins at 20. From here on
  // the variable holds the wave of the row before.
  check.Expect(!rows.empty() && rows.front().wave == wave, list, "its first wave must have the number {0}", wave);
  std::set<int> lines;  // of this wave; the groups of each come one after the other
  float soonest = 0;
  for (std::size_t i = 0; i < rows.size(); i++) {
    const WaveInfo& row = rows[i];
    std::string place = Format("{0} {1}", list, i + 1);
    check.Expect(row.wave == wave || row.wave == wave + 1, place + ", wave", "{0} follows on {1}", row.wave, wave);
    // Taken over even if it was wrong, so that one gap gives one report and not one for each later
    // row. In 0, 0, 1, 3, 3 only the first 3 is reported.
    wave = row.wave;
    const EnemyData* enemy = GameContainer::Instance().Get<UnitDataBase>().GetEnemyById(row.enemyId);
    check.Expect(enemy, place + ", enemy_id", "there is no enemy {0}", row.enemyId);
    if (std::size_t road = std::size_t(row.line) / 3; row.line >= 0 && road < ground.roads.size()) {
      check.Expect(ground.roads[road].lane == row.gateSpawnId, place + ", gate_spawn_id", "the line begins at lane {0}",
                   ground.roads[road].lane);
      // A wave may send only flyers on a bare road, and an unknown enemy counts as one that can't
      // fly.
      check.Expect(!ground.roads[road].isBare || (enemy && enemy->GetStats(1).moveType == MoveType::Fly),
                   place + ", line", "nobody can walk there");
    } else {
      check.Expect(false, place + ", line", "the map has {0} lines", ground.lines.size());
    }
    check.Expect(row.amount > 0 && row.spacing >= 0 && row.delaySpawn >= 0, place, "nobody comes, or in the past");
    // Neighbours on a line stay apart, so that heads can be counted.
    const float apart = enemy ? row.spacing * enemy->GetStats(1).moveSpeed : 0;
    // Spacing times speed is the distance between two heads: 0.6 s at speed 2 gives 1.2 and
    // passes, 0.5 s gives 1 and fails. A single enemy has no neighbour, and for an unknown one the
    // distance is 0.
    check.Expect(row.amount < 2 || apart > 1.17f, place + ", spacing", "they follow each other by {0}", apart);
    // A new wave starts with no lines seen and the largest float as its soonest time, so that its
    // first group sets it.
    if (i == 0 || rows[i - 1].wave != row.wave) lines.clear(), soonest = std::numeric_limits<float>::max();
    // Only the first group on a line can open the wave, since later ones queue behind it. With 0.6
    // of spacing and 0.5 of delay it shows up after 1.1 s, and another line that starts at 2.5 s
    // doesn't change that.
    if (lines.insert(row.line).second) soonest = std::min(soonest, row.spacing + row.delaySpawn);
    // Whether a wave begins too late is known only at its last row, as any line may hold the
    // earliest group.
    const bool isLast = i + 1 == rows.size() || rows[i + 1].wave != row.wave;
    check.Expect(!isLast || soonest < 1.5f, place, "nobody is seen for {0} s", soonest);
  }
}

// What bosses wait for. Without it they never come, or the battle never ends.
void CheckBosses(TableCheck& check, const MapCampaignInfo& map, const Ground& ground) {
  // Skill rows are read by level: mode 0 asks for level 1, mode 1 for level 2.
  int waves = int(map.GetMapData().Size()), level = map.modeId + 1;
  // A boss can come with the map or in a wave, and what it needs is the same either way.
  auto comes = [&](int id) { return ground.boss == id || map.GetTotalEnemyInMapById(id) > 0; };
  if (map.stageId % 10 == 9) check.Expect(waves >= 10, "waveInfos", "a boss needs 10 waves, not {0}", waves);
  if (comes(3017)) {
    int first = SkillRow<EnemyData3017Skill1>(3017, level).waveTrigger,
        second = SkillRow<EnemyData3017Skill2>(3017, level).waveTrigger;
    // With 10 waves, triggers of 6 and 10 pass, 6 and 11 fail. The last trigger may equal the
    // count, while the waves of 3035 below must stay under it.
    check.Expect(first >= 6 && second > first && second <= waves, "waveInfos", "boss 3017 waits for waves {0} and {1}",
                 first, second);
  }
  if (comes(3020)) check.Expect(ground.lines.size() >= 4 && ground.boss, "waveInfos", "no line or place for 3020");
  if (comes(3037)) {
    auto& phases = SkillRow<EnemyData3037TriggerPhase>(3037, level);
    check.Expect(ground.lines.size() >= 2 && ground.boss, "waveInfos", "no line or place for 3037");
    check.Expect(phases.waveTriggerPhase1 < phases.waveTriggerPhase2 && phases.waveTriggerPhase2 <= waves, "waveInfos",
                 "boss 3037 waits for waves {0} and {1}", phases.waveTriggerPhase1, phases.waveTriggerPhase2);
  }
  if (comes(3038)) {
    bool fits = ground.lines.size() >= 9 && ground.lines.size() % 3 == 0;
    for (std::size_t i = 0; fits && i < ground.lines.size(); i++) fits = ground.lines[i] == ground.lines[i - i % 3];
    check.Expect(fits, "waveInfos", "boss 3038 needs three groups of three lines with equally many points");
    int trigger = SkillRow<EnemyData3038TriggerPhase>(3038, level).waveTriggerPhase2;
    check.Expect(trigger >= 2 && trigger <= waves, "waveInfos", "boss 3038 waits for wave {0}", trigger);
  }
  if (map.worldId == 1 && map.stageId == GameConfig::MAX_STAGE_ID_WORLD_2) {  // two fireworkers help this boss
    auto& first = SkillRow<EnemyData3035Stage20Phase1>(3035, level);
    auto& second = SkillRow<EnemyData3035Stage20Phase2>(3035, level);
    for (auto [from, to] :
         {std::pair(first.waveStartPhase, first.waveEndPhase), {second.waveStartPhase, second.waveEndPhase}})
      check.Expect(from >= 0 && from <= to && to < waves, "waveInfos", "3035 throws from wave {0} to {1}", from, to);
    for (int line : {second.lineMiniBoss1, second.lineMiniBoss2})
      check.Expect(line >= 0 && std::size_t(line) < ground.lines.size(), "waveInfos", "3035 sends somebody on line {0}",
                   line);
  }
  if (comes(3029)) check.Expect(ground.lines.size() >= 3, "waveInfos", "a caged 3029 needs three lines");
}

void CheckStage(TableCheck& check, int world, int stage, int mode) {
  std::string name = Format("CSV/MapCampaigns/Map_{0}_{1}_{2}", world, stage, mode);
  auto& map = check.Read<MapCampaignInfo>(name);
  // All modes of a stage share one map, so the mode isn't part of its name.
  Ground ground = ReadGround(Format("{0}_{1}", world, stage));
  check.Expect(map.worldId == world && map.stageId == stage && map.modeId == mode, "world_id", "it is another stage's");
  const MapStatBase& start = map.mapStatBase;
  // With 20 lives, limits of 18 and 10 pass. The lower limit must be above 1, so that a single
  // life left falls short of it.
  check.Expect(start.lifePoint >= start.condition3Star && start.condition3Star > start.condition2Star &&
                   start.condition2Star > 1,
               "condition3_star", "stars must ask for more and more lives");
  check.Expect(start.gold > 0 && start.stamina > 0 && start.stamina <= GameConfig::MaxStamina, "gold",
               "it needs gold, and energy that a player can have");
  CheckWaves(check, "waveInfos", map.waveInfos, ground);
  CheckBosses(check, map, ground);

  // Gold is picked by wave number, counted from 0: 10 waves read places 0 to 9, and a list of 9
  // fails for the last.
  std::vector<int> gold = GameContainer::Instance().GetWorldMapGoldDrop(world, mode).GetGoldDropByMapId(stage);
  for (auto& [wave, rows] : map.GetMapData())
    check.Expect(std::size_t(wave) < gold.size() && gold[std::size_t(wave)] > 0, "waveInfos",
                 "Map_Gold_Drop_{0}_{1} pays nothing for wave {2}", world, mode, wave);
}

void CheckRewards(TableCheck& check) {
  auto& rewards = check.Read<AllRewardCampaignInfo>("CSV/MapCampaigns/Rewards").rewardCampaigns;
  for (int world = 0; world < GameConfig::NumberWord; world++) {
    for (int stage = 0; stage < GameConfig::NUMBER_STAGE_WORLD_1; stage++) {
      for (int mode : {0, 1}) {
        int id = MapCampaignInfo::GetCampaignId(world, stage, mode);
        const RewardCampaignInfo* reward = rewards.Find(id);
        // Four rows, numbered 0 to 3: row 0 is the win itself, the others are the stars.
        check.Expect(reward && reward->starRewards.size() == 4, Format("rewardCampaigns {0}", id),
                     "it needs a gift for winning and one for each star");
        for (int i = 0; reward && i < int(reward->starRewards.size()); i++)
          check.Expect(reward->starRewards[std::size_t(i)].star == i, Format("rewardCampaigns {0}, star", id),
                       "row {0} has star {1}", i, reward->starRewards[std::size_t(i)].star);
      }
    }
  }
  // The loops find what is missing, the total finds rows that they never ask for. The 80 is
  // written out, so a new world or stage must change it as well.
  check.Expect(rewards.Size() == 80, "rewardCampaigns", "{0} stages in place of 80", rewards.Size());
}

// Gates open on a stage that has them, while it is still played.
template <class Gate>
void CheckGate(TableCheck& check, int id) {
  auto& gates = check.Read<Gate>(Format("CSV/Units/HiddenGate{0}Data", id)).conditionOpenGates;
  for (const ConditionOpenGate& gate : gates) {
    const MapCampaignInfo* map = GameContainer::Instance().GetMapData(gate.worldId, gate.mapId, gate.modeId);
    // waveTrigger counts from 0 and must stay below the number of waves: in a stage of 10, wave 9
    // is the last that can open a gate.
    check.Expect(map && gate.waveTrigger < int(map->GetMapData().Size()), "conditionOpenGates, wave_trigger",
                 "stage {0} {1} has no wave {2}", gate.worldId, gate.mapId, gate.waveTrigger);
    // The ground is read only for a stage that exists. The id in the name of the gate's table is
    // also the id of the object on the map.
    check.Expect(map && ReadGround(Format("{0}_{1}", gate.worldId, gate.mapId)).objects.contains(id),
                 "conditionOpenGates", "map {0}_{1} has no gate {2}", gate.worldId, gate.mapId, id);
  }
}

// Heroes that are lent bring levels that heroes have.
template <class Row>
void CheckLentHero(TableCheck& check, std::string_view place, const Row& row, int heroId) {
  // heroId is handed in apart from the row because the tables name it differently, heroTrial or
  // heroId. A hero's level starts at 1, a skill's at 0.
  check.Expect(GameContainer::Instance().GetHeroData(heroId), place, "there is no hero {0}", heroId);
  check.Expect(row.levelHero >= 1 && row.levelHero <= GameConfig::HeroLevelMax, place, "no hero has level {0}",
               row.levelHero);
  for (int level : {row.levelSkillActive, row.levelSkillPassive1, row.levelSkillPassive2, row.levelSkillPassive3})
    check.Expect(level >= 0 && level <= GameConfig::HeroSkillLevelMax, place, "no skill has level {0}", level);
}

}  // namespace

void CheckStageTables(TableCheck& check) {
  for (int world = 0; world < GameConfig::NumberWord; world++) {
    for (int mode : {0, 1}) {
      check.ExpectRows(check.Read<WorldMapGoldDrop>(Format("CSV/MapCampaigns/Map_Gold_Drop_{0}_{1}", world, mode)),
                       "goldDropInfos", GameConfig::NUMBER_STAGE_WORLD_1);
      for (int stage = 0; stage < GameConfig::NUMBER_STAGE_WORLD_1; stage++) CheckStage(check, world, stage, mode);
    }
  }
  CheckRewards(check);

  for (auto& row : check.Read<TrialHeroData>("CSV/MapCampaigns/").trialDatas)
    CheckLentHero(check, "trialDatas", row, row.heroTrial);
  auto& pool = check.Read<WatchAdCallHeroData>("CSV/MapCampaigns/").heroDatas;
  for (auto& row : pool) CheckLentHero(check, "heroDatas", row, row.heroId);
  check.Expect(pool.size() > 3, "heroDatas", "more heroes are needed than play at once");
  check.Read<MapWatchAdCallHeroData>("CSV/MapCampaigns/");
  check.Expect(check.Read<WatchAdsCampaignDatabase>("CSV/MapCampaigns/").GetData().multiplyRewards >= 2,
               "items, multiply_rewards", "an advert must add something");
  check.ExpectRows(check.Read<WatchAdsAddLifePointData>("CSV/MapCampaigns/"), "items", 1);

  // The type and the id must match: the id picks the table and the object on the map, the type
  // says how the rows are read.
  CheckGate<HiddenGate6099Data>(check, 6099);
  CheckGate<HiddenGate6103Data>(check, 6103);
  CheckGate<HiddenGate6104Data>(check, 6104);
  CheckGate<HiddenGate6105Data>(check, 6105);
  CheckGate<HiddenGate6106Data>(check, 6106);
}

void CheckModeTables(TableCheck& check) {
  auto& seasons = check.Read<TournamentDatabase>("CSV/Tournament/");
  const auto& worlds = GameContainer::Instance().Get<UnitDataBase>().Get<TowerWorldData>().towerWorlds;
  check.ExpectRows(seasons, "towerUnitDb", 4);
  for (const int id : seasons.GetTowerIds())
    check.Expect(std::ranges::any_of(worlds, [id](auto& world) { return std::ranges::count(world.towers, id) > 0; }),
                 "towerUnitDb, tower_id", "no world has tower {0}", id);
  for (auto& row : seasons.mapsPool) {
    // One id names both the table of waves and the table of gold, while the ground is that of a
    // campaign stage, found by world and map.
    int id = row.tournamentMapId;
    auto& map = check.Read<TournamentMapData>(Format("CSV/TournamentMaps/tournament_map_{0}", id));
    Ground ground = ReadGround(Format("{0}_{1}", row.worldId, row.mapId));
    CheckWaves(check, "waveInfos", map.waveInfos, ground);
    CheckWaves(check, "loopWaveInfos", map.loopWaveInfos, ground, int(map.GetMapData().Size()));
    check.ExpectRows(map, "enemyConfig", 1);
    check.Expect(map.mapConfigs.lifePoint > 0 && map.mapConfigs.goldBase > 0, "life_point", "it needs lives and gold");
    auto& gold = check.Read<TournamentGoldDropData>(Format("CSV/TournamentMaps/tournament_gold_drop_map_{0}", id));
    check.Expect(gold.goldDrops.size() >= map.GetMapData().Size(), "goldDrops", "every wave needs its gold");
  }
  check.ExpectRows(check.Read<TournamentConfigData>("CSV/Tournament/"), "configs", 1);
  check.ExpectRows(check.Read<TournamentTicketConfig>("CSV/Tournament/"), "tournamentTicketExchanges", 1);
  check.ExpectRows(check.Read<RerollHeroBuffConfig>("CSV/Tournament/"), "rerollDataConfigs", 1);
  check.Read<TournamentBuffConfig>("CSV/Tournament/");
  check.Read<TournamentNerfConfig>("CSV/Tournament/");
  auto& ranks = check.Read<TournamentEloConfig>("CSV/Tournament/").eloInfos;
  auto byLimit = [](const EloInfo& a, const EloInfo& b) { return a.eloLimit < b.eloLimit; };
  check.Expect(std::is_sorted(ranks.begin(), ranks.end(), byLimit), "eloInfos, elo_limit", "it must rise");
  auto& gifts = check.Read<TournamentReward>("CSV/Tournament/");
  for (const EloInfo& rank : ranks)
    check.Expect(gifts.GetRewardData(rank.rank), "tournamentRewardDatas", "no gifts for rank {0}", rank.rank);

  auto& defense = check.Read<HeroDefendModeConfig>("CSV/HeroDefendMode/").defendModeDataConfigs;
  check.Expect(!defense.empty(), "defendModeDataConfigs", "it needs a row");
  for (auto& row : defense) {
    auto& map = check.Read<DefensiveModeMapData>(Format("CSV/DefensiveMaps/defensive_map_{0}", row.mapId));
    // The maps of this mode count from 1 and the tables from 0: mapId 0 reads defensive_map_0 and
    // herodefense_1.
    Ground ground = ReadGround(Format("herodefense_{0}", row.mapId + 1));
    CheckWaves(check, "waveInfos", map.waveInfos, ground);
    CheckWaves(check, "loopWaveInfos", map.loopWaveInfos, ground, int(map.GetMapData().Size()));
    check.ExpectRows(map, "enemyConfig", 1);
  }
  check.Read<DefendModeReward>("CSV/HeroDefendMode/");
}

}  // namespace Drevan
