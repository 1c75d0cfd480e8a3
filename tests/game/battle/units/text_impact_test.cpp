#include "game/battle/units/text_impact.h"

#include "engine/effects/effect.h"
#include "game/battle/units/hero_base.h"
#include "tests/game/battle/hud/hud_test.h"

namespace Drevan {

using namespace Engine;

class TextImpact : public HudTest {};

TEST_F(TextImpact, StaysAboveThePlaceOfWhoIsGone) {
  StartBattle();
  HeroBase& hero = *Battle().GetHeroes()[0];
  TextImpactController::Generate(TextImpactType::KO, hero);
  const SceneObject* text = Scenes::FindObject("text_impact_ko");
  ASSERT_TRUE(text);
  EXPECT_GT(text->Position().y, hero.Place().y + 0.5f);
  hero.Object().SetActive(false);
  Frames(40);
  EXPECT_TRUE(text->IsActive());
  Frames(15);
  EXPECT_FALSE(text->IsActive());
}

}  // namespace Drevan
