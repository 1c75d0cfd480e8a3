/*
 * Gives the check a kind with one good and one missing animation name, and one good and one
 * missing event.
 */
#include "game/battle/units/spine_check.h"
#include "game/battle/units/unit_spine.h"
#include "game/core/assets/content_check.h"
#include "tests/game/core/game_world.h"

namespace Drevan {

TEST_F(GameTest, AKindThatWaitsForWhatItsSkeletonLacksIsNamed) {
  const SpineKind::Event comes{"attack_melee", Motion::AttackMelee, nullptr}, never{"bark", Motion::count, nullptr};
  const SpineKind kind{.names = {{Motion::AttackMelee, {"attack_melee_1", "purr"}}}, .events = {comes, never}};
  ContentCheck check;
  CheckSpine(check, "3005", kind);
  // Exactly two, so the good names raise no fault. The missing animation is reported before the
  // missing event.
  ASSERT_EQ(check.Faults().size(), 2u);
  EXPECT_NE(check.Faults()[0].find("3005.json, purr"), std::string::npos);
  EXPECT_NE(check.Faults()[1].find("3005.json, bark"), std::string::npos);
}

}  // namespace Drevan
