#include "game/battle/hud/building_info_popup.h"

#include "engine/widgets/canvas.h"
#include "game/battle/hud/stands_on_map.h"
#include "game/data/towers.h"

namespace Drevan {

using namespace Engine;

void BuildingInfoPopup::SetInfo(const BuildingInfoContent& info, float ringReach) {
  txtTitle->SetText(info.title);
  txtContent->SetText(info.content);
  txtDamage->SetText(info.damage);
  txtAtkSpeed->SetText(info.atkSpeed);
  txtAtkType->SetText(info.atkType);
  Object().SetActive(true);
  UpdatePosition(ringReach);
}

// To the right, if there is room for it, and beside what stands in the screen's corners.
void BuildingInfoPopup::UpdatePosition(float ringReach) {
  constexpr float defaultPos = 545, gap = 8;
  Canvas& canvas = *Object().GetInParents<Canvas>();
  canvas.Refresh();  // so that its height is known
  auto& widget = *Get<Widget>();
  const Vec2 size = widget.Size(), screen = canvas.Size();
  const Vec2 ring = canvas.GetCamera()->ToScreen(Object().Parent()->Position()) / canvas.PixelsPerUnit();
  const float roomRight = screen.x - gap - size.x / 2 - ring.x;
  Box box = widget.GetBox();
  box.move.x = roomRight >= ringReach + gap + size.x / 2 ? std::min(defaultPos, roomRight) : -defaultPos;
  const Vec2 corner = ring + Vec2{box.move.x, 0} - size / 2;
  box.move.y = StandsOnMap::OutOfCorners({corner.x, corner.y, size.x, size.y}, screen);
  widget.SetBox(box);
}

}  // namespace Drevan
