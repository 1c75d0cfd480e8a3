#include "game/battle/units/text_impact.h"

#include "game/battle/units/unit.h"
#include "game/core/assets/resource_utils.h"

namespace Drevan {

void TextImpactController::Generate(TextImpactType type, const Unit& owner) {
  if (type != TextImpactType::KO) return;
  const Engine::Vec2 head = owner.Object().ToWorld(owner.BarAnchor());
  ResourceUtils::GetVfx("TextImpact", "text_impact_ko", {head.x, head.y + 0.2f});
}

}  // namespace Drevan
