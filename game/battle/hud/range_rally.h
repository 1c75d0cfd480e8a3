#pragma once

#include "game/battle/hud/map_marks.h"
#include "game/battle/hud/touch_ui.h"
#include "game/battle/towers/building.h"

namespace Drevan {

// The circle in which a tower's soldiers may gather, or its skill may take place. The next tap in it says where. The
// battle has one, for one tower after the other.
class RangeRallyController final : public UIGameplay {
 public:
  // None when the app package lacks it.
  static RangeRallyController* Instance();
  static void ShowRangeRally(Building& tower);

  Building* BuildingTarget() const { return buildingTarget.Get(); }

  void Open() override;
  void Close() override;
  UI_STATE GetUIType() const override { return UI_STATE::Rally; }
  Reach GetReach() const override;
  void OnUpdate() override;

 private:
  void OnRallyDone();

  Engine::LifeRef<Building> buildingTarget;
  std::vector<std::unique_ptr<SeenOnMap>> auras;  // under its soldiers
};
COMPONENT(RangeRallyController)

}  // namespace Drevan
