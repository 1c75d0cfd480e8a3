#pragma once

#include "engine/contacts/collider.h"
#include "game/battle/units/status/status_over_time.h"

namespace Drevan {

class Dummy;

// A circle that gives a status to those inside, and takes back exactly what it gave: from who leaves, and from all when
// it closes, by whatever cause.
class Aura : public Engine::Component {
 public:
  struct Rule {
    std::function<std::shared_ptr<StatusOverTime>(Dummy& inside)> give;  // none: not for this one
    // Who doesn't suit at the moment has it taken back, and gets it again once he does. None: whoever comes in has it
    // until he leaves.
    std::function<bool(const Dummy& inside)> suits{};
  };

  // On the ground, or around its parent. It closes when its object is despawned or switched off.
  static Aura& Open(UnitType whom, float radius, Rule rule, Engine::Vec2 place, Engine::SceneObject* parent = nullptr);

  void OnPhysicsStep() override;
  void OnContactEnter(Engine::Collider& own, Engine::Collider& other) override;
  void OnContactLeave(Engine::Collider& own, Engine::Collider& other) override;
  void OnDisable() override;

 private:
  struct Inside {
    Engine::LifeRef<Dummy> unit;
    std::weak_ptr<StatusOverTime> status;
  };
  void Give(Inside& one) const;
  static void TakeBack(const Inside& one);

  Rule rule;
  std::vector<Inside> inside;
};

}  // namespace Drevan
