#pragma once

#include "engine/widgets/controls.h"

namespace Drevan::CampaignInfo::ModeSelect {

// Normal or nightmare: the stage's map and the stars won there, and a flag on the chosen mode.
class SelectModeController : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> buttonNormal, buttonHard;
  Engine::Ref<Engine::SceneObject> hardLock, hardUnlock;
  Engine::Ref<Engine::Label> txtNormal, txtHard;
  std::vector<Engine::Ref<Engine::Image>> stars, starsNormal, starsHard;
  Engine::Ref<Engine::Widget> flagSelected;
  Engine::Ref<Engine::Image> miniMap;

  void SetInfo(int worldId, int stageId, int modeId);

  void OnCreate() override;

 private:
  void OnClickHard() const;
  int worldId = -1, stageId = -1;
  float flagAbove = 0;  // the buttons
};
COMPONENT(SelectModeController, buttonNormal, buttonHard, hardLock, hardUnlock, txtNormal, txtHard, stars, starsNormal,
          starsHard, flagSelected, miniMap)

}  // namespace Drevan::CampaignInfo::ModeSelect
