#pragma once

#include "engine/contacts/collider.h"

namespace Drevan {

class Dummy;

// Where a unit is hit. Projectiles, blows and areas look for it on what they touch.
class BodyCollider final : public Engine::Component {
 public:
  Dummy* Owner() const { return owner; }
  // The owner, if it lives and may be chosen. None for a collider that is no body.
  static Dummy* Find(const Engine::Collider& touched);

  void OnCreate() override;

 private:
  Dummy* owner = nullptr;  // the nearest unit further up
};
COMPONENT(BodyCollider)

}  // namespace Drevan
