#include "game/battle/hud/flying_gold.h"

#include "engine/effects/effect.h"
#include "engine/object/scenes.h"
#include "engine/widgets/widget.h"
#include "game/core/assets/resource_utils.h"

namespace Drevan {

using namespace Engine;

void ShowFlyingGold(Vec2 from) {
  const SceneObject* icon = Scenes::FindObject("IconGold");
  const Camera* battle = Camera::Main();
  const Widget* widget = icon ? icon->Get<Widget>() : nullptr;
  if (!widget || !battle) return;
  const Vec2 counter = battle->ToWorld(widget->OnScreen().Middle()).Flat();
  if (SceneObject* coins = ResourceUtils::GetVfx("Battle", "coin_fly", from))
    coins->Get<Effect>()->targetPlace = counter;
}

}  // namespace Drevan
