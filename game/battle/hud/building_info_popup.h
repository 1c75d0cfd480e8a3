#pragma once

#include "engine/widgets/controls.h"

namespace Drevan {

struct BuildingInfoContent;

// What the tapped choice of the tower ring does. It stands beside the ring, where there is room.
class BuildingInfoPopup final : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtTitle, txtContent, txtDamage, txtAtkSpeed, txtAtkType;

  // And shows it, beside a ring that reaches so many units to each side.
  void SetInfo(const BuildingInfoContent& info, float ringReach);

 private:
  void UpdatePosition(float ringReach);
};
COMPONENT(BuildingInfoPopup, txtTitle, txtContent, txtDamage, txtAtkSpeed, txtAtkType)

}  // namespace Drevan
