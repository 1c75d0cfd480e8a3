/*
 * Leads from a touched collider to the unit it belongs to, passing over the dead and those that
 * can't be chosen.
 */
#include "game/battle/units/contact/body_collider.h"

#include "game/battle/units/dummy.h"

namespace Drevan {

void BodyCollider::OnCreate() { owner = Object().GetInParents<Dummy>(); }

Dummy* BodyCollider::Find(const Engine::Collider& touched) {
  const auto* body = touched.Get<BodyCollider>();
  Dummy* found = body ? body->owner : nullptr;
  return found && found->canChooseIsTarget && found->IsAlive() ? found : nullptr;
}

}  // namespace Drevan
