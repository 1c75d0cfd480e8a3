#pragma once

#include "game/battle/flow/hero_cache_data.h"
#include "game/events/common/event_window.h"
#include "game/kit/stat_rows.h"
#include "game/screens/events.h"

// Mail from the Desert: Saffi will come soon. Her window, and the page that introduces her.
namespace Drevan {

class UpcomingHeroWindowController : public EventWindowWith<UpcomingHeroWindowProperties> {
 public:
  std::int64_t SecondsLeft() const override;
  void ChangeTab(int indexActive) { tabsManager->OnTabClicked(indexActive); }
};
COMPONENT_OF(UpcomingHeroWindowController, EventWindow)

struct ButtonSkillNewHeroTrialUi : Engine::Component {
  Engine::Ref<Engine::Image> iconSkill;
  Engine::Ref<Engine::SceneObject> focus;
  Engine::Ref<Engine::Label> txtLevel;
};
COMPONENT(ButtonSkillNewHeroTrialUi, iconSkill, focus, txtLevel)

// Who she is, what she can do, and a day together for a show.
class TrialNewHeroContainer : public TabPage {
 public:
  Engine::Ref<Engine::SceneObject> groupStats;
  Engine::Ref<Engine::Widget> groupHeroClasses;
  Engine::Ref<Engine::Label> txtHeroTag, txtHeroName, txtTitleDesc, txtDesc, txtLvlSkill;
  std::vector<Engine::Ref<ButtonSkillNewHeroTrialUi>> buttonSkillNewHeroTrial;
  Engine::Ref<Engine::Button> btnWatchAds, btnWatchAdsDisable;

  void OnCreate() override;
  void ShowContainer() override;

 private:
  void OnSkillSelect(int skill);
  void ShowButtonWatchAds();
  void Rent();
};
COMPONENT(TrialNewHeroContainer, groupStats, groupHeroClasses, txtHeroTag, txtHeroName, txtTitleDesc, txtDesc,
          txtLvlSkill, buttonSkillNewHeroTrial, btnWatchAds, btnWatchAdsDisable)

}  // namespace Drevan
