#pragma once

#include "engine/widgets/controls.h"
#include "game/battle/units/unit_enums.h"

// How a figure of a unit is shown, wherever it is.
namespace Drevan {

// One figure, with its gain at the next level. Parts that the layout lacks are skipped.
class ItemStatInfo : public Engine::Component {
 public:
  RPGStatType type = RPGStatType::None;
  Engine::Ref<Engine::Image> iconStat;
  Engine::Ref<Engine::Label> statValue, statDesc, statLvlUp;

  static bool IsPercent(RPGStatType type);
  void ShowInfoStat(float value, float gain, bool isPercent);
};
COMPONENT(ItemStatInfo, type, iconStat, statValue, statDesc, statLvlUp)

// A figure before and after.
class EnhanceStatInfo : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtTitleStat, txtStatCurr, txtStatNext;
  void SetData(const std::string& title, const std::string& statCurr, const std::string& statNext);
};
COMPONENT(EnhanceStatInfo, txtTitleStat, txtStatCurr, txtStatNext)

// Rises where a figure has just changed, and is gone after its second.
class EffectStatChangeController : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtNameStat, txtValueStat;
  Engine::Ref<Engine::SceneObject> goContent;
  void ShowEffect(RPGStatType type, float change);
};
COMPONENT(EffectStatChangeController, txtNameStat, txtValueStat, goContent)

}  // namespace Drevan
