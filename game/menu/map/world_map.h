#pragma once

#include "engine/widgets/controls.h"
#include "engine/widgets/scroll_view.h"

namespace Drevan {

// A stage on the world map, with the stars won there. A tap opens its window.
class ButtonStageController : public Engine::Component {
 public:
  static constexpr const char* HtmlColorStrokeNormal = "#14315D";
  static constexpr const char* HtmlColorStrokeCurrent = "#450000";

  Engine::Ref<Engine::Image> iconStage;
  Engine::Ref<Engine::Label> lbLevel;
  Engine::Ref<Engine::SceneObject> starFlag;
  std::vector<Engine::Ref<Engine::Image>> stars;
  int currLevel = 0, mapId = 0;  // the same stage, counted from 1 and from 0
  int numberStar = 0;            // of both modes together

  Engine::Button& Button() const { return *Get<Engine::Button>(); }
  void InitStage(int id);
  void OnClick() const;

  void OnCreate() override;

 private:
  void SetIcon();
  void SetUiStar();
};
COMPONENT(ButtonStageController, iconStage, lbLevel, starFlag, stars)

// The map of one world: the stages that are open, and a mark on the one where the player goes on.
class CampaignWindowController : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> groupStage;  // its children are the stages, in order
  Engine::Ref<Engine::Widget> fxCurrentStage, fxGlowStage, indicator;
  Engine::Ref<Engine::ScrollView> worldMapScrollRect;
  std::vector<Engine::Ref<Engine::Label>> titleZones;

  Engine::SceneObject* GetStage(int stage) const;                    // counted from 1; none beyond the last
  ButtonStageController* GetButtonStageController(int index) const;  // counted from 0
  // The stage with a world's mark: the newest one without a star, then, as long as the next world waits, the last one,
  // then the first that was never tried at Midnight. Of those that can still be done better, and at last of all, it is
  // another one after each battle: nobody is kept where he can't.
  static int MarkedStage(int world);

  void OnEnable() override;
  void OnStart() override;  // brings that stage to the middle

 private:
  void SetDataMap();
  void SetTitleZone();
  static void Mark(const Engine::Ref<Engine::Widget>& mark, const Engine::Widget& stage, float above);
};
COMPONENT(CampaignWindowController, groupStage, fxCurrentStage, fxGlowStage, indicator, worldMapScrollRect, titleZones)

}  // namespace Drevan
