#pragma once

#include "game/core/ui/badge_ui.h"
#include "game/core/ui/screen_controller.h"
#include "game/events/common/reward_road.h"

// The Milestone Road: eleven stops that stay for ever. Gifts come on foot, and more of them by carriage.
namespace Drevan {

RewardRoad& MilestoneRoad();
void AddMilestoneRoadProducts();  // the pass does more than its rewards say

class GloryRoadRewardItem : public RoadGift {
 public:
  Engine::Ref<Engine::SceneObject> heroEffect;

  void Repaint(const RewardRoad& road, int stop, bool isPaid) override;
};
COMPONENT_OF(GloryRoadRewardItem, RoadGift, heroEffect)

namespace GloryRoad {

class GloryRoadTierItemUI : public RoadStop {
 public:
  Engine::Ref<Engine::SceneObject> disableTierBg, enableTierBg;

  void Repaint(const RewardRoad& road, int stop) override;
};
COMPONENT_OF(GloryRoadTierItemUI, RoadStop, disableTierBg, enableTierBg)

}  // namespace GloryRoad

class GloryRoadTitleUI : public RoadHead {
 public:
  Engine::Ref<Engine::Button> getMoreButton, claimAllButton;  // in one place

  void Repaint(const RewardRoad& road) override;
};
COMPONENT_OF(GloryRoadTitleUI, RoadHead, getMoreButton, claimAllButton)

class GloryRoadContainer : public RoadPage {
 public:
  void OnCreate() override;

 protected:
  RewardRoad& Road() const override { return MilestoneRoad(); }
  const EventName& RepaintEvent() const override { return GamePlayEvent::OnRepaintGloryRoad; }
  std::string Rules() const override;
  void BuyPass() override;
  void TapLocked() override;
  void AfterGifts() override;
};
COMPONENT_OF(GloryRoadContainer, RoadPage)

// Something waits on the road.
class GloryRoadPrompt : public BadgeUI {
 protected:
  BadgeLook Look() override { return {.dot = MilestoneRoad().CanClaimAny()}; }
};
COMPONENT_OF(GloryRoadPrompt, BadgeUI)

struct GetMoreProperties {
  Engine::Ref<TabsManager> heroAcademyTab;
};
SCREEN(glory_road_getmore, GetMoreProperties)

// Three ways to more milestones.
class GloryRoadGetMoreWindowController : public AWindowController<GetMoreProperties> {
 public:
  Engine::Ref<Engine::Button> dailyGiftButton, heroChallengeButton, buyNowButton;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override;

 private:
  void GoTo(int tab);
};
COMPONENT(GloryRoadGetMoreWindowController, dailyGiftButton, heroChallengeButton, buyNowButton)

}  // namespace Drevan
