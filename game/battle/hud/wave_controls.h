#pragma once

#include "game/battle/hud/wave_button.h"
#include "game/battle/hud/wave_info.h"
#include "game/core/services/singleton.h"

namespace Drevan {

class EndPointController;

// The buttons that call the next wave, one for each lane, and the marks of exits where enemies get through. The
// battle's object has it.
class StartWaveButtonController final : public Singleton<StartWaveButtonController> {
 public:
  static constexpr bool isBuiltElsewhere = true;  // none outside of a battle

  void InitButtonCallWave(const std::vector<Map::PointCallSpawn*>& points, Engine::SceneObject& onMap,
                          Engine::SceneObject& overMap);
  void ShowButtonCallWave();
  void HideButtonCallWave();
  void ShowWaveBegins();                             // a horn, where they will come
  void ShowAllButtonCallWave() { SwitchAll(true); }  // as they are
  void HideAllButtonCallWave() { SwitchAll(false); }
  StartWaveButton* GetFirstBtnCallWave() const;

  void ShowExitMark(const EndPointController& exit, bool shown);

 private:
  void SwitchAll(bool on);
  std::vector<Engine::Ref<StartWaveButton>> listWaveButton;
  Engine::Ref<WaveInfoController> waveInfo;
  Engine::Ref<Engine::SceneObject> marks;
};

// At the edge of the screen: enemies get through over there.
class WarningEndPointController final : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> pointer;
};
COMPONENT(WarningEndPointController, pointer)

}  // namespace Drevan
