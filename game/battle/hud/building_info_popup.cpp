#include "game/battle/hud/building_info_popup.h"

#include "engine/widgets/canvas.h"
#include "game/data/towers.h"

namespace Drevan {

using namespace Engine;

void BuildingInfoPopup::SetInfo(const BuildingInfoContent& info) {
  txtTitle->SetText(info.title);
  txtContent->SetText(info.content);
  txtDamage->SetText(info.damage);
  txtAtkSpeed->SetText(info.atkSpeed);
  txtAtkType->SetText(info.atkType);
  UpdatePosition();
  Object().SetActive(true);
}

void BuildingInfoPopup::UpdatePosition() {
  constexpr float defaultPos = 545;
  auto& widget = *Get<Widget>();
  const Canvas& canvas = *Object().GetInParents<Canvas>();
  const Vec2 ring = canvas.GetCamera()->ToScreen(Object().Parent()->Position());
  const float rightEnd = ring.x / canvas.PixelsPerUnit() + defaultPos + widget.GetBox().size.x / 2;
  Box box = widget.GetBox();
  box.move.x = rightEnd < canvas.Size().x ? defaultPos : -defaultPos;
  widget.SetBox(box);
}

}  // namespace Drevan
