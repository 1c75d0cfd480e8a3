#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/status/control_statuses.h"
#include "tests/game/battle/heroes/hero_test.h"

namespace Drevan {
namespace {

using namespace Engine;

// Stunned, silenced or beaten at any moment of his skill, each comes back as he was.
TEST_F(HeroTest, EachSurvivesWhateverBreaksOffHisSkill) {
  for (int id : HeroKind::All()) {
    HeroBase& hero = Spawn(id, {0, 0}, {3, 3, 3, 3});
    std::vector<float> before;
    for (int stat = 0; stat <= int(RPGStatType::Damage); stat++)
      before.push_back(hero.Stats().Value(RPGStatType(stat)));
    for (int tenth = 0; tenth < 10; tenth++) {
      SCOPED_TRACE(std::to_string(id) + " after " + std::to_string(tenth) + " tenths");
      hero.slot->ClearCoolDown();
      EXPECT_TRUE(hero.slot->UseSkill({tenth % 2 ? 1.5f : -1.5f, 0}));
      Seconds(0.15f * float(tenth));
      const StatusOverTimeConfig control{.creator = hero, .lifeTime = 0.3f};
      hero.StatusController().Add<StunStatus>(control);
      hero.StatusController().Add<SilentStatus>(control);
      Frames(2);
      Beat(hero, hero);
      EXPECT_FALSE(hero.IsAlive());
      Seconds(hero.GetReviveTime() + 3.5f);
      EXPECT_TRUE(hero.CanControl());
      EXPECT_TRUE(hero.GetBodyCollider()->Object().IsActive());
    }
    if (id == 1007) Seconds(30);  // until his copies have gone, and the applause for them
    for (int stat = 0; stat < int(before.size()); stat++)
      EXPECT_NEAR(hero.Stats().Value(RPGStatType(stat)), before[std::size_t(stat)], 0.01f) << id << " stat " << stat;
    Pool::Despawn(hero.Object());
    Seconds(1);
  }
}

}  // namespace
}  // namespace Drevan
