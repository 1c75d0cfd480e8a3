#include "game/battle/hud/wave_info.h"

#include "engine/widgets/canvas.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/localization_catalogue/gameplay.h"

namespace Drevan {

using namespace Engine;

void ItemInfoWaveController::ShowInfo(int enemyId, int number) {
  enemyAvatar->SetPicture(ResourceUtils::GetSpriteAtlas("enemies_icons", Format("enemy_{0}", enemyId)));
  lbNumber->SetText(Format("X{0}", number));
}

// To the side where there is more room, and wholly on the screen: the arrow still points at the button.
void WaveInfoController::ShowWaveInfo(const Widget& button, const Dict<int, int>& dictEnemyInLane) {
  lbTitle->SetText(L::gameplay::incoming());
  lbTapToCall->SetText(L::gameplay::tap_to_call());
  goContent->Object().DestroyChildren();
  for (const auto& [id, amount] : dictEnemyInLane)
    goContent->AddCell().Get<ItemInfoWaveController>()->ShowInfo(id, amount);
  Object().SetActive(true);

  Canvas& canvas = *Object().GetInParents<Canvas>();
  canvas.Refresh();
  constexpr float distance = 280, margin = 16;
  const float unit = canvas.PixelsPerUnit(), height = Get<Widget>()->Size().y / 2;
  const Vec2 at = button.OnScreen().Middle() / unit;
  const bool isRight = at.x < canvas.Size().x / 2;
  const float y = std::clamp(at.y, height + margin, std::max(canvas.Size().y - height - margin, height + margin));
  Object().SetPosition(
      {canvas.GetCamera()->ToWorld(Vec2{at.x + (isRight ? distance : -distance), y} * unit).Flat(), Position().z});

  // It is drawn for the left side.
  auto& pointer = *arrow->Get<Widget>();
  const float side = (Get<Widget>()->Size().x + pointer.Size().x) / 2 - 8,
              off = std::clamp(y - at.y, -height + 40, height - 40);
  Box box = pointer.GetBox();
  box.left.reset();
  box.move = {isRight ? -side : side, -off};
  pointer.SetBox(box);
  arrow->SetLocalScale({isRight ? 1.f : -1.f, 1});
}

void WaveInfoController::HideInfoWave() { Object().SetActive(false); }

}  // namespace Drevan
