#include "game/battle/hud/flying_gold.h"

#include "engine/effects/effect.h"
#include "engine/object/scenes.h"
#include "engine/widgets/widget.h"
#include "game/core/assets/resource_utils.h"

namespace Drevan {

using namespace Engine;

void ShowFlyingGold(Vec2 from) {
  static Ref<SceneObject> icon;
  if (!icon || !icon->IsActive()) icon = Scenes::FindObject("IconGold");
  const Camera* battle = Camera::Main();
  if (!icon || !battle) return;
  const Vec2 counter = battle->ToWorld(icon->Get<Widget>()->OnScreen().Middle()).Flat();
  if (SceneObject* coins = ResourceUtils::GetVfx("Battle", "coin_fly", from))
    coins->Get<Effect>()->targetPlace = counter;
}

}  // namespace Drevan
