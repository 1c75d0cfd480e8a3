/*
 * Checks how a stat's value comes from its base and modifiers, and how pools of health and damage
 * keep within it. A modifier may push out an earlier one on the same stat, and the id it gets on
 * being added is what removes it later. Health follows its stat when the maximum changes, and
 * equipment is swapped as one set beside the loose modifiers.
 */
#include "game/battle/units/stats.h"

namespace Drevan {
namespace {

using enum ModifierType;

TEST(Stats, ModifiersCountInTheirOrder) {
  RPGStat stat;
  stat.SetStatBaseValue(100);
  int changes = 0;
  stat.changed.Add([&] { changes++; });
  stat.AddModifier({.order = BaseAdd, .value = 20});
  stat.AddModifier({.order = BasePercent, .value = 0.25f, .stacks = true});
  ModifierId second = stat.AddModifier({.order = BasePercent, .value = 0.25f, .stacks = true});
  stat.AddModifier({.order = TotalAdd, .value = 10});
  ModifierId last = stat.AddModifier({.order = TotalPercent, .value = -0.2f});
  // Both base kinds work on the bare 100: 100 + 20 + 50 = 170. The total percentage comes next,
  // although it was added last: 170 * 0.8 = 136, and then 10 more make 146.
  EXPECT_FLOAT_EQ(stat.StatValue(), 146);
  EXPECT_EQ(changes, 5);
  stat.RemoveModifier(last);
  stat.RemoveModifier(second);
  // Removing the same id again must change nothing: 100 + 20 + 25 + 10 = 155.
  stat.RemoveModifier(second);
  EXPECT_FLOAT_EQ(stat.StatValue(), 155);
}

// The newcomer decides: by default it drops those of its order, with stacks it drops none, and
// with clearSameModifyStat off only those of its own status. An earlier modifier with stays set
// remains in any case.
TEST(Stats, WhoTakesWhosePlace) {
  const RPGStatModifier slow{.order = TotalPercent, .value = -0.1f, .status = StatusType::Slow};
  struct Case {
    const char* what;
    RPGStatModifier before, after;
    int left;
  };
  const Case cases[] = {
      {"one of its order", {.order = TotalPercent}, {.order = TotalPercent}, 1},
      {"another order", {.order = TotalAdd}, {.order = TotalPercent}, 2},
      {"a stacking one", slow, {.order = TotalPercent, .stacks = true}, 2},
      {"all", slow, {.order = TotalPercent}, 1},
      {"not that of another status",
       slow,
       {.order = TotalPercent, .clearSameModifyStat = false, .status = StatusType::Cold},
       2},
      {"that of its own status",
       slow,
       {.order = TotalPercent, .clearSameModifyStat = false, .status = StatusType::Slow},
       1},
      {"not what stays", {.order = TotalPercent, .stays = true}, {.order = TotalPercent}, 2},
  };
  for (const Case& c : cases) {
    RPGStat stat;
    stat.AddModifier(c.before);
    stat.AddModifier(c.after);
    EXPECT_EQ(stat.ModifierCount(), c.left) << c.what;
  }
}

TEST(Stats, HealthIsNeverMoreThanThereCanBe) {
  RPGStatCollection stats;
  stats.SetBase(RPGStatType::Health, 100);
  HealthPoint& health = *stats.GetHealth();
  EXPECT_TRUE(health.IsFull());
  ModifierId weak = stats.AddStatModifier(RPGStatType::Health, {.order = TotalPercent, .value = -0.5f});
  EXPECT_TRUE(health.IsFull());
  // The maximum is 50 here, so 60 would lead to -10; the value stops at 0.
  health.TakeDamage(60);
  EXPECT_EQ(health.CurrentValue(), 0);
  stats.RemoveStatModifier(RPGStatType::Health, weak);
  health.SetCurrentValue(500);
  EXPECT_EQ(health.CurrentValue(), 100);
}

TEST(Stats, EquipmentChangesAsAWholeAndCountsOnce) {
  RPGStatCollection stats;
  stats.SetBase(RPGStatType::Health, 100);
  stats.SetBase(RPGStatType::Damage, 10);
  stats.GetHealth()->SetCurrentValue(50);
  const StatChange runes[] = {{RPGStatType::Damage, TotalAdd, 3},
                              {RPGStatType::Damage, TotalAdd, 4},
                              {RPGStatType::Health, BasePercent, 1},
                              {RPGStatType::LifeSteal, TotalAdd, 1}};
  // Setting the same runes twice must replace the first set and not add to it.
  for (int i = 0; i < 2; i++) stats.SetEquipment(runes);
  stats.AddStatModifier(RPGStatType::Damage, {.order = TotalAdd, .value = 1});
  // 10 + 3 + 4 from the runes, and 1 from the loose modifier, which must not push them out. Health
  // doubles to 200 and keeps its share: 50 of 100 becomes 100 of 200.
  EXPECT_EQ(stats.Value(RPGStatType::Damage), 18);
  EXPECT_EQ(stats.GetHealth()->CurrentValue(), 100);
  // An empty set takes the runes off and leaves the loose modifier: 10 + 1 = 11.
  stats.SetEquipment({});
  EXPECT_EQ(stats.Value(RPGStatType::Damage), 11);
  EXPECT_EQ(stats.GetHealth()->CurrentValue(), 50);
}

TEST(Stats, APoolFillsUpToItsLimit) {
  RPGStatCollection stats;
  stats.CreateOrGetStat(RPGStatType::PoolDamage).SetStatBaseValue(100);
  PoolDamage& pool = *stats.GetPoolDamage();
  pool.AddPoolDamage(90);
  EXPECT_FALSE(pool.IsFull());
  pool.AddPoolDamage(30);
  // 90 + 30 would be 120; what exceeds the limit is lost.
  EXPECT_EQ(pool.CurrentValue(), 100);
  pool.SetStatBaseValue(0);
  // A pool whose limit is 0 does not count as full, although it can hold nothing.
  EXPECT_FALSE(pool.IsFull());
}

}  // namespace
}  // namespace Drevan
