#include "game/data/tower_upgrades.h"

#include "engine/record/record_tools.h"
#include "game/core/ports/port.h"
#include "game/data/rows.h"

namespace Drevan {

namespace {

// Adds up the numbers of two records. Of all else, the later one counts.
void Add(const Engine::Record& record, void* total, const void* more) {
  using Kind = Engine::ValueType::Kind;
  for (const Engine::Field& field : record.Fields()) {
    void* to = field.In(total);
    const void* from = field.In(more);
    if (field.type->kind == Kind::Record) {
      Add(field.type->record(), to, from);
    } else if (field.type->kind == Kind::Real) {
      field.type->SetReal(to, field.type->GetReal(to) + field.type->GetReal(from));
    } else if (field.type->kind == Kind::Whole && field.name != "level") {
      field.type->SetWhole(to, field.type->GetWhole(to) + field.type->GetWhole(from));
    } else {
      Engine::CopyValue(*field.type, to, from);
    }
  }
}

template <class Bonus>
Bonus Total(const std::vector<Bonus>& rows, int level) {
  Bonus total;
  for (int each = 1; each <= level; each++) {
    const Bonus* row = FindRow(rows, &Bonus::level, each);
    if (!row) {
      ReportMissingRow(Engine::RecordOf<Bonus>().Name(), each);
      break;
    }
    Add(Engine::RecordOf<Bonus>(), &total, row);
  }
  return total;
}

// The first of these values belongs to level 1.
float Headline(int level, std::initializer_list<std::optional<float>> values) {
  if (level >= 1 && std::size_t(level) <= values.size())
    if (std::optional<float> value = values.begin()[level - 1]) return *value;
  throw std::out_of_range("no single value for level " + std::to_string(level));
}
constexpr std::nullopt_t none = std::nullopt;

int CurrentWorld() { return Port<TowerProgress>::Get().CurrentWorldId(); }

}  // namespace

float Tower2001BonusStat::GetValueByLevel() const {
  return Headline(level, {bonusDetectRange, bonusCrit, float(targets), bonusDamage, bonusDamagePerArrowSkill1});
}
float Tower2002BonusStat::GetValueByLevel() const {
  return Headline(level, {bonusDetectRange, bonusMagicDamage, distanceUnit, damageReduceBulletDecrease});
}
float Tower2003BonusStat::GetValueByLevel() const {
  return Headline(level, {bonusDetectRange, bonusDamage, none, bonusAttackSpeed, bonusDamageSkill1});
}
float Tower2004BonusStat::GetValueByLevel() const {
  return Headline(level, {bonusHeath, bonusDamage, float(troopNumber), bonusSpawnTime, none, ghostExistTime});
}
float Tower2005BonusStat::GetValueByLevel() const {
  return Headline(level, {bonusDetectRange, bonusAttackSpeed, none, critDamage, ratioDamageSkill1, koRatio});
}
float Tower2006BonusStat::GetValueByLevel() const {
  return Headline(
      level, {bonusDetectRange, bonusDamage, decreaseSpiderSpawnTime, increaseSpiderHp, skill2Damage, spiderStunTime});
}
float Tower2007BonusStat::GetValueByLevel() const { return Headline(level, {bonusDetectRange, bonusAttackSpeed}); }
float Tower2008BonusStat::GetValueByLevel() const {
  return Headline(level, {bonusHeath, bonusDamage, float(mageNumber), decreaseSpawnTime, counterAttackSkill1});
}

int GradientUnit::GetCurrencyQuantity(int level) const {
  std::size_t at = std::size_t(std::find(levels.begin(), levels.end(), level) - levels.begin());
  return at < levels.size() && at < currencyQuantity.size() ? currencyQuantity[at] : -1;
}

const GradientUnit* TowerUpgradeData::FindPrice(int currencyType, int towerId) const {
  for (const GradientUnit& unit : gradientUnits)
    if (unit.towerId == towerId && unit.currencyType == currencyType && unit.worldId == CurrentWorld()) return &unit;
  return nullptr;
}

int TowerUpgradeData::GetNeededStar(int currencyType) const {
  int sum = 0;
  for (const GradientUnit& unit : gradientUnits)
    if (unit.currencyType == currencyType && unit.worldId == CurrentWorld())
      for (int stars : unit.currencyQuantity) sum += stars;
  return sum;
}

int TowerUpgradeData::GetNeededStarForLevel(int currencyType, int level, int towerId) const {
  const GradientUnit* price = FindPrice(currencyType, towerId);
  if (!price) throw std::out_of_range("gradientUnit not found");
  return price->GetCurrencyQuantity(level);
}

int TowerUpgradeData::GetStarQuantity(int starType, int towerId, int level) const {
  const GradientUnit* price = FindPrice(starType, towerId);
  return price ? std::max(price->GetCurrencyQuantity(level), 0) : 0;
}

Tower2001BonusStat TowerUpgradeData::GetTotalBonusStat2001(int level) const { return Total(bonusStat2001, level); }
Tower2002BonusStat TowerUpgradeData::GetTotalBonusStat2002(int level) const { return Total(bonusStat2002, level); }
Tower2003BonusStat TowerUpgradeData::GetTotalBonusStat2003(int level) const { return Total(bonusStat2003, level); }
Tower2004BonusStat TowerUpgradeData::GetTotalBonusStat2004(int level) const { return Total(bonusStat2004, level); }
Tower2005BonusStat TowerUpgradeData::GetTotalBonusStat2005(int level) const { return Total(bonusStat2005, level); }
Tower2006BonusStat TowerUpgradeData::GetTotalBonusStat2006(int level) const { return Total(bonusStat2006, level); }
Tower2007BonusStat TowerUpgradeData::GetTotalBonusStat2007(int level) const { return Total(bonusStat2007, level); }
Tower2008BonusStat TowerUpgradeData::GetTotalBonusStat2008(int level) const { return Total(bonusStat2008, level); }

}  // namespace Drevan
