#include "game/core/resource_type.h"
#include "game/data/checks/table_check.h"
#include "game/data/game_container.h"
#include "game/data/towers.h"
#include "game/data/unit_data_base.h"
#include "game/localization_catalogue/text_key.h"

namespace Drevan {

namespace {

constexpr int upgradeLevels = 6;

void CheckTower(TableCheck& check, int id, const TowerCost& costs) {
  const TowerData* tower = GameContainer::Instance().GetTowerData(id);
  if (!check.IsRead(Format("CSV/Units/TowerData{0}", id), tower)) return;
  check.Expect(tower->id == id, "id", "this isn't tower {0}", id);
  const TowerRaiseCost* cost = costs.raiseCosts.Find(id);
  check.Expect(cost && cost->raiseLevelCost.size() == 3, "TowerCost", "three levels need a price");
  if (!cost) return;

  const Engine::Record& record = RecordOfKind(*tower);
  for (const Engine::Field& field : record.Fields()) {
    if (field.type->kind != Engine::ValueType::Kind::List) continue;
    std::size_t rows = field.name.starts_with("skill1")   ? cost->raiseSkill1Cost.size()
                       : field.name.starts_with("skill2") ? cost->raiseSkill2Cost.size()
                       : field.name == "dataSoldierMages" ? 1
                                                          : cost->raiseLevelCost.size();
    check.ExpectRows(*tower, field.name, rows);
  }
  for (int level = 1; const TowerStatBase* stat = tower->GetDataStatBaseByLevel(level); level++)
    check.Expect(stat->damage > 0 && stat->attackSpeed > 0, Format("level {0}", level), "it does nothing");
  if (auto* bombs = dynamic_cast<const TowerData2007*>(tower)) {
    for (auto& skill : bombs->skill1s) check.Expect(skill.IsValid(), "skill1s", "a row does nothing");
    for (auto& skill : bombs->skill2s) check.Expect(skill.IsValid(), "skill2s", "a row does nothing");
  }
  if (auto* axes = dynamic_cast<const TowerData2005*>(tower)) {
    for (auto& skill : axes->skill1s) check.Expect(skill.IsValid(), "skill1s", "a row does nothing");
    for (auto& skill : axes->skill2s) check.Expect(skill.IsValid(), "skill2s", "a row does nothing");
  }

  for (int skill = 0; skill <= 1; skill++) {
    std::string key = Format("tower_skill_des_{0}_{1}", id, skill);
    check.NeedText("tower", key, 3);
    bool isFilled = tower->GetInfoSkill(skill, 0, TextKey{"tower", key.c_str()}()).find('{') == std::string::npos;
    check.Expect(isFilled, Format("skill{0}", skill + 1), "it can't fill all places of text {0}", key);
  }
}

void CheckUpgrades(TableCheck& check, const TowerWorldData& worlds) {
  auto& upgrades = check.Read<TowerUpgradeData>("CSV/UpgradeTowerSystem/");
  for (const Engine::Field& field : Engine::RecordOf<TowerUpgradeData>().Fields())
    if (field.name.starts_with("bonusStat")) check.ExpectRows(upgrades, field.name, upgradeLevels);
  check.Expect(upgrades.resetCost > 0, "reset_cost", "it must cost something");
  for (const Tower2004BonusStat& row : upgrades.bonusStat2004)
    check.Expect(row.bonusSpawnTime <= 0, "bonusStat2004, bonus_spawn_time", "it is added to the soldiers' absence");
  for (const Tower2003BonusStat& row : upgrades.bonusStat2003)
    check.Expect(row.level3Stat.fireBulletRatio <= 0 || row.level3Stat.poisonousFireRate > 0,
                 "bonusStat2003, poisonous_fire_rate", "it must be above 0 where fire is");

  // Each tower of a world sells its first three levels for silver stars and the others for gold ones.
  for (const TowerWorld& world : worlds.towerWorlds) {
    for (int tower : world.towers) {
      for (int level = 1; level <= upgradeLevels; level++) {
        int star = level <= 3 ? MoneyType::SliverStar : MoneyType::GoldStar;
        auto sells = [&](const GradientUnit& unit) {
          return unit.worldId == world.world && unit.towerId == tower && unit.currencyType == star &&
                 unit.GetCurrencyQuantity(level) > 0;
        };
        check.Expect(std::count_if(upgrades.gradientUnits.begin(), upgrades.gradientUnits.end(), sells) == 1,
                     "gradientUnits", "level {0} of tower {1} in world {2} needs one price", level, tower, world.world);
      }
    }
  }
}

}  // namespace

void CheckTowerTables(TableCheck& check) {
  auto& costs = check.Read<TowerCost>("CSV/Units/");
  check.Expect(costs.sellRate > 0 && costs.sellRate < 1, "sell_rate", "it must give back a part");

  auto& worlds = check.Read<TowerWorldData>("CSV/Units/");
  check.ExpectRows(worlds, "towerWorlds", 2);
  for (const TowerWorld& world : worlds.towerWorlds)
    check.Expect(world.towers.size() == 4, "towerWorlds, towers", "a world has four towers");
  for (const TowerWorld& world : worlds.towerWorlds)
    for (const int id : world.towers) CheckTower(check, id, costs);

  auto& unlocks = check.Read<TowerUnlockData>("CSV/Units/").unlocks;
  for (int branch : {1, 2})
    check.Expect(FindRow(unlocks, &TowerUnlock::branch, branch), "unlocks, branch", "no row opens skill {0}", branch);
  auto byStage = [](const TowerUnlock& a, const TowerUnlock& b) { return a.stage < b.stage; };
  check.Expect(std::is_sorted(unlocks.begin(), unlocks.end(), byStage), "unlocks, stage",
               "rows must follow the stages");

  CheckUpgrades(check, worlds);
}

}  // namespace Drevan
