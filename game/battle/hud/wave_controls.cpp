#include "game/battle/hud/wave_controls.h"

#include "engine/widgets/camera.h"
#include "game/battle/flow/end_point_controller.h"
#include "game/battle/flow/map_controller.h"
#include "game/battle/hud/stands_on_map.h"
#include "game/core/assets/resource_utils.h"

namespace Drevan {

using namespace Engine;

template <class T>
static T* Make(std::string_view name, SceneObject& parent) {
  SceneObject* made = ResourceUtils::GetUnitOther(name, &parent);
  return made ? made->Get<T>() : nullptr;
}

void StartWaveButtonController::InitButtonCallWave(const std::vector<Map::PointCallSpawn*>& points, SceneObject& onMap,
                                                   SceneObject& overMap) {
  marks = onMap;
  waveInfo = Make<WaveInfoController>("tool_tip_info_wave", overMap);
  if (waveInfo) waveInfo->HideInfoWave();
  listWaveButton.clear();
  for (const Map::PointCallSpawn* point : points) {
    auto* button = Make<StartWaveButton>("button_start_wave", onMap);
    if (!button) continue;
    button->onStartButtonConfirmed.Add(this, [this](StartWaveButton& opened) {
      if (waveInfo) waveInfo->ShowWaveInfo(*opened.Get<Widget>(), opened.EnemyInLane());
    });
    button->onStartButtonUnconfirmed.Add(this, [this](StartWaveButton&) {
      if (waveInfo) waveInfo->HideInfoWave();
    });
    button->InitButton(*point);
    listWaveButton.push_back(*button);
  }
}

void StartWaveButtonController::ShowButtonCallWave() {
  for (const Ref<StartWaveButton>& button : listWaveButton)
    if (button) button->ShowNextWave();
}

void StartWaveButtonController::HideButtonCallWave() {
  for (const Ref<StartWaveButton>& button : listWaveButton)
    if (button) button->HideButton();
}

void StartWaveButtonController::ShowWaveBegins() {
  for (const Ref<StartWaveButton>& button : listWaveButton)
    if (button && button->Object().IsActive())
      ResourceUtils::GetVfx("Battle", "wave_call", button->Object().LocalPosition(), 0, marks.Get());
}

void StartWaveButtonController::SwitchAll(bool on) {
  for (const Ref<StartWaveButton>& button : listWaveButton)
    if (button) button->Object().SetActive(on);
}

StartWaveButton* StartWaveButtonController::GetFirstBtnCallWave() const {
  return listWaveButton.empty() ? nullptr : listWaveButton.front().Get();
}

// Each exit keeps its mark.
void StartWaveButtonController::ShowExitMark(const EndPointController& exit, bool shown) {
  if (!marks) return;
  const std::string name = "mark_" + exit.Object().GetName();
  SceneObject* mark = marks->Child(name);
  if (!mark && shown) {
    auto* made = Make<WarningEndPointController>("warning_end_point", *marks);
    if (!made) return;
    mark = &made->Object();
    mark->SetName(name);
    constexpr float turns[] = {90, -90, 180, 0};  // out of the map, by its Location
    made->pointer->SetLocalRotation(turns[int(exit.location)]);
    const bool isAtSide = exit.location == Map::Location::Left || exit.location == Map::Location::Right;
    Vec2 place = exit.Position().Flat();
    constexpr float beside = 1.9f;  // towards the middle, so that one sees who gets through
    float& along = isAtSide ? place.y : place.x;
    along += along > 0 ? -beside : beside;
    constexpr float edge = 70, spells = 230;
    const bool isBesideSpells = Camera::Main()->ToScreen(place).y > Glass::Size().y * 0.42f;
    StandsOnMap::Put(*mark, place, {edge, StandsOnMap::topRow, isBesideSpells ? spells : edge, edge});
  }
  if (!mark) return;
  mark->SetActive(shown);
  if (shown) ResourceUtils::GetVfx("Battle", "lost_life", mark->LocalPosition(), 0, marks.Get());
}

}  // namespace Drevan
