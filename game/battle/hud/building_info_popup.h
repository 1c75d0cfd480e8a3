#pragma once

#include "engine/widgets/controls.h"

namespace Drevan {

struct BuildingInfoContent;

// What the tapped choice of the tower ring does. It stands beside the ring, where there is room.
class BuildingInfoPopup final : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtTitle, txtContent, txtDamage, txtAtkSpeed, txtAtkType;

  void SetInfo(const BuildingInfoContent& info);  // and shows it
  void UpdatePosition();
};
COMPONENT(BuildingInfoPopup, txtTitle, txtContent, txtDamage, txtAtkSpeed, txtAtkType)

}  // namespace Drevan
