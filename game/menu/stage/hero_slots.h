#pragma once

#include "engine/widgets/controls.h"
#include "game/core/ui/small_widgets.h"
#include "game/menu/stage/team.h"

namespace Drevan::CampaignInfo::HeroSelect {

Engine::Picture FigureOf(int heroId);  // as he stands there, in the outfit that he wears

// One place in the team, with the hero who stands there.
class HeroSelectedView : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> avatar, bannerHeroRent;
  Engine::Ref<Engine::Image> iconAvatar, notifyIcon;
  Engine::Ref<TimeRemainUi> txtTimeRent;
  Engine::Ref<Engine::Label> lbRent;

  const HeroSelectedData& Hero() const { return hero; }
  void SetInfo(const HeroSelectedData& data);
  void Notify(bool enable) { notifyIcon->Object().SetActive(enable); }

 private:
  void HandleTimeOut() const;
  HeroSelectedData hero;
};
COMPONENT(HeroSelectedView, avatar, bannerHeroRent, iconAvatar, notifyIcon, txtTimeRent, lbRent)

// The team. A guest may be tied to its first place.
class HeroSelectedController : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> root, lockTrialHero, iconLock, lockBehindTrialHero;
  Engine::Ref<Engine::Label> txtTrialHero;
  Engine::Ref<Engine::Button> buttonLockHero;

  // `isPassed`: the guest may be sent away.
  void SetInfo(const std::vector<HeroSelectedData>& selectedList, bool isTrial, bool isPassed);
  void AddHero(const HeroSelectedData& data) { Refresh(slots.Add(data)); }
  void RemoveHero(int heroId) { Refresh(slots.Remove(heroId)); }
  bool CanAddHero() const { return slots.HasRoom(); }
  std::vector<int> GetHeroList() const { return slots.Heroes(); }

  void OnCreate() override;
  void OnEnable() override;

 private:
  void Refresh(int slot);
  void ShowNotify();
  void ShowLock(bool shows);
  void ButtonLockHeroClick();

  TeamSlots slots;
  std::vector<HeroSelectedView*> uiList;
};
COMPONENT(HeroSelectedController, root, lockTrialHero, iconLock, lockBehindTrialHero, txtTrialHero, buttonLockHero)

}  // namespace Drevan::CampaignInfo::HeroSelect
