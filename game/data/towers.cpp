#include "game/data/towers.h"

#include "game/core/base/text_format.h"
#include "game/core/ports/battle.h"
#include "game/core/text/tongue.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"
#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/tower.h"
#include "game/localization_catalogue/upgrade_tower.h"

namespace Drevan {

RECORD_OF(TowerData2001, TowerData, statBase, skill1, skill2)
RECORD_OF(TowerData2002, TowerData, statBase, skill1, skill2)
RECORD_OF(TowerData2003, TowerData, statBase, skill1, skill2)
RECORD_OF(TowerData2004, TowerData, statBaseBarracks, skill1, skill2, dataSoldiers)
RECORD_OF(TowerData2005, TowerData, statBase, skill1s, skill2s)
RECORD_OF(TowerData2006, TowerData, statBase, skill1, skill2, dataSpider)
RECORD_OF(TowerData2007, TowerData, statBase, skill1s, skill2s)
RECORD_OF(TowerData2008, TowerData, statBaseBarracks, skill1, skill2, dataSoldiers, dataSoldierMages)

namespace {

const TowerUpgradeData& Upgrades() { return GameContainer::Instance().GetTowerUpgradeData(); }

// The next level's row. Beyond the last one that row stays.
template <class Row>
const Row& NextRow(const std::vector<Row>& rows, int level) {
  return RowUpToLevel(rows, level + 1);
}

constexpr ModifierType percent = ModifierType::BasePercent;

// The number that a tower's information shows for a stat, if it does.
float* Shown(TowerStatBase& row, RPGStatType stat) {
  switch (stat) {
    case RPGStatType::Damage:
      return &row.damage;
    case RPGStatType::AttackSpeed:
      return &row.attackSpeed;
    case RPGStatType::CritDamage:
      return &row.critDamage;
    case RPGStatType::RangeDetect:
      return &row.detectRangeAttack;
    default:
      return nullptr;
  }
}

}  // namespace

int TowerData::BonusLevel() const { return Port<TowerProgress>::Get().GetTowerLevel(id).value_or(1); }

TowerStatBase TowerData::GetDataStatFinalByLevel(int level) const {
  const TowerStatBase* row = GetDataStatBaseByLevel(level);
  TowerStatBase stat = row ? *row : TowerStatBase();
  for (const StatChange& change : LearnedStats())
    if (float* value = Shown(stat, change.stat)) *value += change.value * (change.order == percent ? *value : 1);
  return stat;
}

std::vector<StatChange> TowerData::LearnedStats() const {
  return Port<TowerProgress>::Get().GetTowerLevel(id) ? Lessons() : std::vector<StatChange>();
}

std::string BuildingInfoContent::KindOfDamage() const {
  return damageType == DamageType::Magical ? L::gameplay::dmg_tag_magic() : L::gameplay::dmg_tag_physic();
}

std::string BuildingInfoContent::SignOfDamage() const {
  return damageType == DamageType::Magical ? "icons/stats/magic" : "icons/stats/6";
}

std::string BuildingInfoContent::DamageText() const {
  return damage.empty() ? damage : Format("{0} {1}", KindOfDamage(), damage);
}

BuildingInfoContent TowerData::GetInfo(int level) const {
  TowerStatBase stat = GetDataStatFinalByLevel(level);
  BuildingInfoContent info;
  info.damage = ShortNumber(stat.damage);
  info.damageType = stat.damageType;
  info.atkSpeed = ShortNumber(stat.attackSpeed);
  if (stat.searchTarget == MoveType::Ground) info.atkType = L::gameplay::enemy_type_ground();
  if (stat.searchTarget == MoveType::Fly) info.atkType = L::gameplay::enemy_type_fly();
  if (stat.searchTarget == MoveType::All) info.atkType = L::gameplay::tower_attack_type_all();
  return info;
}

const TowerStatBase* BarrackTowerData::GetDataStatBaseByLevel(int level) const {
  if (shown.size() != dataSoldiers.size()) {
    shown.clear();
    for (const SoldierData& soldier : dataSoldiers)
      shown.push_back({.damage = soldier.damage,
                       .damageType = soldier.damageType,
                       .attackSpeed = soldier.attackSpeed,
                       .searchTarget = soldier.searchTarget});
  }
  return FindLevel(shown, level);
}

Tower2001BonusStat TowerData2001::BonusStat() const { return Upgrades().GetTotalBonusStat2001(BonusLevel()); }

std::vector<StatChange> TowerData2001::Lessons() const {
  const Tower2001BonusStat bonus = BonusStat();
  return {{RPGStatType::Damage, percent, bonus.bonusDamage},
          {RPGStatType::CritDamage, percent, bonus.bonusCrit},
          {RPGStatType::RangeDetect, percent, bonus.bonusDetectRange}};
}

std::string TowerData2001::GetInfoSkill(int skillId, int level, const std::string& desc) const {
  if (skillId == 1) return Phrase(desc, NextRow(skill2, level).atkSpeedBonusPercent * 100);
  const Skill1& skill = NextRow(skill1, level);
  return Phrase(desc, skill.numberArrow, skill.damage * (1 + BonusStat().bonusDamagePerArrowSkill1));
}

Tower2002BonusStat TowerData2002::BonusStat() const { return Upgrades().GetTotalBonusStat2002(BonusLevel()); }

std::vector<StatChange> TowerData2002::Lessons() const {
  const Tower2002BonusStat bonus = BonusStat();
  return {{RPGStatType::Damage, percent, bonus.bonusMagicDamage},
          {RPGStatType::RangeDetect, percent, bonus.bonusDetectRange},
          {RPGStatType::DamageReduceBullet, ModifierType::BaseAdd, bonus.damageReduceBulletDecrease}};
}

std::string TowerData2002::GetInfoSkill(int skillId, int level, const std::string& desc) const {
  Tower2002BonusStat bonus = BonusStat();
  if (skillId == 1)
    return bonus.level > 2 ? L::upgrade_tower::tower_up_des_2002_2()
                           : Phrase(desc, NextRow(skill2, level).numberMaxTarget);
  const Skill1& skill = NextRow(skill1, level);
  return Phrase(desc, skill.numberMagicBall + bonus.upgradedBall, skill.damagePerShot);
}

Tower2003BonusStat TowerData2003::BonusStat() const { return Upgrades().GetTotalBonusStat2003(BonusLevel()); }

std::vector<StatChange> TowerData2003::Lessons() const {
  const Tower2003BonusStat bonus = BonusStat();
  return {{RPGStatType::Damage, percent, bonus.bonusDamage},
          {RPGStatType::RangeDetect, percent, bonus.bonusDetectRange},
          {RPGStatType::AttackSpeed, percent, bonus.bonusAttackSpeed}};
}

std::string TowerData2003::GetInfoSkill(int skillId, int level, const std::string& desc) const {
  if (skillId == 1) return Phrase(desc, NextRow(skill2, level).damage);
  Tower2003BonusStat bonus = BonusStat();
  const std::string text = Phrase(desc, 3, NextRow(skill1, level).damage * (1 + bonus.bonusDamageSkill1));
  if (bonus.level < 6) return text;
  return Joined(
      text, L::tower::tower_skill_des_2003_0_update(bonus.level6Stat.secondDamage, bonus.level6Stat.slowDown * 100));
}

Tower2004BonusStat TowerData2004::BonusStat() const { return Upgrades().GetTotalBonusStat2004(BonusLevel()); }

std::vector<StatChange> TowerData2004::Lessons() const {
  const Tower2004BonusStat bonus = BonusStat();
  return {{RPGStatType::Damage, percent, bonus.bonusDamage},
          {RPGStatType::Health, percent, bonus.bonusHeath},
          {RPGStatType::TimeRevive, percent, bonus.bonusSpawnTime}};
}

std::string TowerData2004::GetInfoSkill(int skillId, int level, const std::string& desc) const {
  if (skillId == 1) {
    const Skill2& skill = NextRow(skill2, level);
    const Tower2004BonusStat::Level5Stat learned = BonusStat().level5Stat;
    return Phrase(desc, (skill.armorBonus + learned.skill2Armor) * 100,
                  (skill.magicResBonus + learned.skill2MagicResistance) * 100);
  }
  const Skill1& skill = NextRow(skill1, level);
  return Phrase(desc, skill.chance * 100, skill.damage);
}

Tower2005BonusStat TowerData2005::BonusStat() const { return Upgrades().GetTotalBonusStat2005(BonusLevel()); }

std::vector<StatChange> TowerData2005::Lessons() const {
  const Tower2005BonusStat bonus = BonusStat();
  return {{RPGStatType::AttackSpeed, percent, bonus.bonusAttackSpeed},
          {RPGStatType::CritDamage, ModifierType::BaseAdd, bonus.critDamage},
          {RPGStatType::RangeDetect, percent, bonus.bonusDetectRange}};
}

std::string TowerData2005::GetInfoSkill(int skillId, int level, const std::string& desc) const {
  if (skillId == 1) return Phrase(desc, NextRow(skill2s, level).increaseDamage * 100);
  return Phrase(desc, NextRow(skill1s, level).damage * (1 + BonusStat().ratioDamageSkill1));
}

Tower2006BonusStat TowerData2006::BonusStat() const { return Upgrades().GetTotalBonusStat2006(BonusLevel()); }

std::vector<StatChange> TowerData2006::Lessons() const {
  const Tower2006BonusStat bonus = BonusStat();
  return {{RPGStatType::Damage, percent, bonus.bonusDamage},
          {RPGStatType::RangeDetect, percent, bonus.bonusDetectRange}};
}

std::string TowerData2006::GetInfoSkill(int skillId, int level, const std::string& desc) const {
  if (skillId == 1) return Phrase(desc, NextRow(skill2, level).duration);
  const Skill1& skill = NextRow(skill1, level);
  return Phrase(desc, skill.numberBug, NextRow(dataSpider, level).damage, skill.percentDmg * 100);
}

Tower2007BonusStat TowerData2007::BonusStat() const { return Upgrades().GetTotalBonusStat2007(BonusLevel()); }

std::vector<StatChange> TowerData2007::Lessons() const {
  const Tower2007BonusStat bonus = BonusStat();
  return {{RPGStatType::AttackSpeed, percent, bonus.bonusAttackSpeed},
          {RPGStatType::RangeDetect, percent, bonus.bonusDetectRange}};
}

std::string TowerData2007::GetInfoSkill(int skillId, int level, const std::string& desc) const {
  if (skillId == 1) {
    const Tower2007Skill2Data& skill = NextRow(skill2s, level);
    return Phrase(desc, skill.damage, skill.damage * (1 + BonusStat().bonusSkill2Damage), skill.burnDuration);
  }
  const Tower2007Skill1Data& skill = NextRow(skill1s, level);
  return Phrase(desc, skill.parentBombDamage, skill.bombQuantity, skill.childBombDamage);
}

Tower2008BonusStat TowerData2008::BonusStat() const { return Upgrades().GetTotalBonusStat2008(BonusLevel()); }

std::vector<StatChange> TowerData2008::Lessons() const {
  const Tower2008BonusStat bonus = BonusStat();
  return {{RPGStatType::Damage, percent, bonus.bonusDamage},
          {RPGStatType::Health, percent, bonus.bonusHeath},
          {RPGStatType::TimeRevive, percent, -bonus.decreaseSpawnTime}};
}

std::string TowerData2008::GetInfoSkill(int skillId, int level, const std::string& desc) const {
  if (skillId == 1) return Phrase(desc, NextRow(skill2, level).hpBonus);
  const Skill1& skill = NextRow(skill1, level);
  return Phrase(desc, skill.chance * 100, (skill.ratio + BonusStat().counterAttackSkill1) * 100);
}

int TowerRaiseCost::GetSellCost(int raiseLevel, int skill1Level, int skill2Level) const {
  auto sum = [](const std::vector<int>& costs, int count) {
    int paid = 0;
    for (int i = 0; i < count && std::size_t(i) < costs.size(); i++) paid += costs[std::size_t(i)];
    return paid;
  };
  int paid = sum(raiseLevelCost, raiseLevel);
  if (std::size_t(raiseLevel) == raiseLevelCost.size())  // only then it has learned any skill
    paid += sum(raiseSkill1Cost, skill1Level) + sum(raiseSkill2Cost, skill2Level);
  float rate = Port<BattleControl>::Get().HasBegun()
                   ? GameContainer::Instance().Get<UnitDataBase>().Get<TowerCost>().sellRate
                   : 1;
  return int(std::nearbyint(rate * float(paid)));
}

const TowerWorld& TowerWorldData::GetTowerWorld(int worldId) const {
  const TowerWorld* world = FindRow(towerWorlds, &TowerWorld::world, worldId);
  if (!world) throw std::out_of_range("Can't find world: " + std::to_string(worldId));
  return *world;
}

const TowerWorld& TowerWorldData::GetCurrentTowerWorld() const {
  return GetTowerWorld(Port<TowerProgress>::Get().CurrentWorldId());
}

}  // namespace Drevan
