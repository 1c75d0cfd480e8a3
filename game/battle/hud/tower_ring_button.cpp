#include "game/battle/hud/tower_ring_button.h"

#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"

namespace Drevan {

using namespace Engine;

void TowerOptionButton::Init(const Offer& shown) {
  offer = shown;
  isConfirm = false;
  ShowIcon();
  lbPrice->SetText(std::to_string(offer.price));
  UpdateUI();
  Object().SetActive(true);
}

void TowerOptionButton::SetConfirm(bool confirms) {
  if (std::exchange(isConfirm, confirms) != confirms) UpdateUI();
}

void TowerOptionButton::UpdateUI() {
  const bool canPay = CheckEnoughMoney(), isLight = canPay && !offer.IsLocked();
  goBgLight->SetActive(isLight);
  goBgDark->SetActive(!isLight);
  goConfirm->SetActive(isConfirm);
  Get<Button>()->SetSound(offer.IsDone() ? "" : isLight ? "sfx_ui_click" : "sfx_refused");
  goIcon->SetActive(!isConfirm && !offer.IsLocked());
  lockIcon->Object().SetActive(offer.IsLocked());
  txtDisable->Object().SetActive(offer.IsLocked());
  lbPrice->Object().Parent()->SetActive(offer.price > 0 && !offer.IsLocked());
  const char* style = canPay ? "price" : "too_dear";
  if (lbPrice->StyleName() != style) lbPrice->SetStyle(style);
}

void TowerOptionButton::ShowIcon() {
  auto& icon = *goIcon->Get<Image>();
  switch (offer.action) {
    case Action::Raise:
      return icon.SetPicture("icons/menu/arrow_up");
    case Action::Sell:
      return icon.SetPicture("icons/sell");
    case Action::Rally:
      return icon.SetPicture("icons/rally");
    default:
      icon.SetPicture(ResourceUtils::GetSpriteAtlas("GamePlay", Format("icon_{0}_building", offer.id)));
  }
}

void SkillOptionButton::ShowIcon() {
  const int branch = offer.action == Action::RaiseSkill1 ? 1 : 2;
  imageIcon->SetPicture(ResourceUtils::GetSpriteAtlas("tower", Format("skill_{0}_{1}", offer.id, branch)));
  for (int i = 0; i < int(imageSkills.size()); i++) {
    Image& star = *imageSkills[std::size_t(i)];
    star.Object().SetActive(i < offer.levels);
    star.SetPicture(i < offer.learned ? "icons/star_full" : "icons/star_empty");
  }
}

}  // namespace Drevan
