#pragma once

#include "engine/widgets/controls.h"
#include "game/battle/orders.h"

namespace Drevan {

// One choice of the tower ring. What costs or brings gold wants a second tap on it.
class TowerOptionButton : public Engine::Component {
 public:
  using Offer = TowerOffer;
  using Action = Offer::Action;

  Engine::Ref<Engine::SceneObject> goBgLight, goBgDark, goConfirm, goIcon;
  Engine::Ref<Engine::Label> lbPrice, txtDisable;
  Engine::Ref<Engine::Image> lockIcon, currencyIcon;

  void Init(const Offer& shown);  // not confirmed, and switched on
  const Offer& GetOffer() const { return offer; }
  bool IsConfirm() const { return isConfirm; }
  void SetConfirm(bool confirms);
  void UpdateUI();  // the battle's gold may have changed
  bool CheckEnoughMoney() const { return offer.CanPay(); }

 protected:
  virtual void ShowIcon();

  Offer offer;

 private:
  bool isConfirm = false;
};
COMPONENT(TowerOptionButton, goBgLight, goBgDark, goConfirm, goIcon, lbPrice, txtDisable, lockIcon, currencyIcon)

// A skill of a full-grown tower, with a star for each of its levels.
class SkillOptionButton final : public TowerOptionButton {
 public:
  Engine::Ref<Engine::Image> imageIcon;
  std::vector<Engine::Ref<Engine::Image>> imageSkills;

 protected:
  void ShowIcon() override;
};
COMPONENT_OF(SkillOptionButton, TowerOptionButton, imageIcon, imageSkills)

}  // namespace Drevan
