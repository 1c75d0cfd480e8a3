#pragma once

#include "engine/widgets/scroll_view.h"
#include "game/battle/flow/hero_cache_data.h"
#include "game/kit/stat_rows.h"

namespace Drevan {

// The hero in person with his figures. What has changed since they were last shown rises above them.
class HeroStatsInfoController : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> heroAvatar, iconSpellActive, iconSpellPassive, iconShowStat;
  Engine::Ref<Engine::SceneObject> heroAvatarSpecial, groupMoreInfo, groupLessInfo;
  Engine::Ref<Engine::Label> txtLabelShowStat;
  Engine::Ref<Engine::Button> btnShowInfo;
  Engine::Ref<Engine::Widget> panel, panelEffectStatChange;
  Engine::Ref<Engine::ScrollView> scrollRect;

  void ShowInfoHero(const HeroCacheData& hero);

  void OnCreate() override;
  void OnDisable() override;

 private:
  using Changes = std::vector<std::pair<RPGStatType, float>>;

  void ShowPortrait(const HeroItem& hero);
  void ShowLayout();
  Changes FillRows(const HeroCacheData& hero);
  Engine::Routine ShowChanges(Changes changes);

  HeroCacheData heroStatCache;  // as they were last shown
  float shortHeight = 0;
};
COMPONENT(HeroStatsInfoController, heroAvatar, iconSpellActive, iconSpellPassive, iconShowStat, heroAvatarSpecial,
          groupMoreInfo, groupLessInfo, txtLabelShowStat, btnShowInfo, panel, panelEffectStatChange, scrollRect)

}  // namespace Drevan
