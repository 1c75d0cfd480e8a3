#pragma once

#include "engine/widgets/controls.h"
#include "game/data/towers.h"

namespace Drevan {

// What the tapped choice of the tower ring does. It stands beside the ring, where there is room.
class BuildingInfoPopup final : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtTitle, txtContent, txtDamage, txtAtkSpeed, txtAtkType;
  Engine::Ref<Engine::Image> iconDamage;

  // And shows it, beside a ring that reaches so many units to each side.
  void SetInfo(const BuildingInfoContent& info, float ringReach);

 private:
  void UpdatePosition(float ringReach);
};
COMPONENT(BuildingInfoPopup, txtTitle, txtContent, txtDamage, txtAtkSpeed, txtAtkType, iconDamage)

// What the tower ring says of its choices. Levels count from 1; 0 is an empty place.
namespace TowerTexts {

// What the next level brings, beside what the present one has.
BuildingInfoContent Raise(int towerId, int level);
// The next level of a skill, 0 or 1.
BuildingInfoContent Skill(int towerId, int skillId, int learned);
// When the player may have it. The branch is 0 for the tower's level, 1 and 2 for its skills.
BuildingInfoContent Lock(int towerId, int level, int branch);

}  // namespace TowerTexts

}  // namespace Drevan
