#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/core/ui/small_widgets.h"
#include "game/data/ads.h"
#include "game/kit/reward_cells.h"

namespace Drevan {

struct UserAdData;

// Shows on the way to the free gifts while one is left today.
class AdRewardPrompt : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> icon;

  static bool CheckNotice();
  void Notice();
  void OnCreate() override;
  void OnEnable() override;
};
COMPONENT(AdRewardPrompt, icon)

// One of the day's four gifts. Each opens when the one before it was claimed.
class AdTabUI : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> rewardContainer, claimedText;
  Engine::Ref<Engine::Label> adQuantityText, adProgressText;
  Engine::Ref<Engine::Button> playAdButton;

  void Repaint(const AdEntity& adEntity, const UserAdData& userAdData, bool available);
  void OnCreate() override { gridReward.emplace(*rewardContainer); }
  void ReturnPool() { gridReward->ReturnPool(); }

 private:
  std::optional<GridReward> gridReward;
};
COMPONENT(AdTabUI, rewardContainer, adQuantityText, adProgressText, playAdButton, claimedText)

class RewardedAdsWindowController : public AWindowController<> {
 public:
  std::vector<Engine::Ref<AdTabUI>> tabUis;
  Engine::Ref<TimeRemainUi> timer;
  Engine::Ref<Engine::Button> closeButton;

  void OnCreate() override;

 protected:
  void OnPropertiesSet() override { Repaint(); }

 private:
  void Repaint();
  void Play(const AdEntity& ad);
  void RewardedAdSystem(const AdEntity& ad);
};
COMPONENT(RewardedAdsWindowController, tabUis, timer, closeButton)

SCREEN(rewarded_ads)

}  // namespace Drevan
