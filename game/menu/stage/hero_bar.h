#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/list_view.h"
#include "game/menu/stage/team.h"

namespace Drevan::CampaignInfo::HeroSelect {

// A hero in a bar: his level, a tick when he is chosen, a lock when he isn't with the player.
class HeroBarCellView : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> levelBadge, iconTick, iconLock, iconAvatar, iconGray;
  Engine::Ref<Engine::Label> txtLevel;
  Engine::Ref<Engine::Image> iconHero;
  Engine::Ref<Engine::Button> buttonHero;
  std::function<void(HeroBarCellView&)> selected;

  const HeroBarData& Data() const { return data; }
  void SetData(const HeroBarData& heroBarData);

  void OnCreate() override;

 protected:
  virtual void GoToUnlockHero();

 private:
  void OnSelected();
  HeroBarData data;
};
COMPONENT(HeroBarCellView, levelBadge, iconTick, iconLock, iconAvatar, iconGray, txtLevel, iconHero, buttonHero)

}  // namespace Drevan::CampaignInfo::HeroSelect

namespace Drevan {

// The cell of the campaign's bar, where a hero may also be rented or a guest.
class HeroBarCellAdvanceView : public CampaignInfo::HeroSelect::HeroBarCellView {
 public:
  Engine::Ref<Engine::SceneObject> tagHeroTrial, tagHeroRent;
  Engine::Ref<Engine::Label> txtTrial;

  void SetData(const CampaignInfo::HeroSelect::HeroBarData& heroBarData, int campaignId);

 protected:
  void GoToUnlockHero() override;
};
COMPONENT_OF(HeroBarCellAdvanceView, CampaignInfo::HeroSelect::HeroBarCellView, tagHeroTrial, tagHeroRent, txtTrial)

}  // namespace Drevan

namespace Drevan::CampaignInfo::HeroSelect {

// All heroes. A tap puts one into the team or takes him out.
class HeroBarController : public Engine::Component {
 public:
  Engine::Ref<Engine::ListView> hScroller;

  void SetInfo();  // begins at the first hero
  void Refresh();  // stays where the player has moved it

 private:
  void OnClickHeroAvatar(const HeroBarData& hero);
};
COMPONENT(HeroBarController, hScroller)

}  // namespace Drevan::CampaignInfo::HeroSelect
