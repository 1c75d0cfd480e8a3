#pragma once

#include "game/battle/units/status/status_over_time.h"

namespace Engine {
class SceneObject;
}

namespace Drevan {

// A set of kinds of statuses.
using StatusTypes = std::uint32_t;
constexpr StatusTypes Only(StatusType type) { return 1u << int(type); }

// The statuses of one unit, and one effect for each kind of them.
class StatusOverTimeController {
 public:
  explicit StatusOverTimeController(Unit& owner) : owner(owner) {}
  StatusOverTimeController(const StatusOverTimeController&) = delete;
  StatusOverTimeController& operator=(const StatusOverTimeController&) = delete;

  // Nothing happens to a unit that is immune, or when the chance says no.
  void AddStatus(std::shared_ptr<StatusOverTime> status);
  template <class Status, class... Args>
  void Add(const Args&... args) {
    AddStatus(std::make_shared<Status>(args...));
  }
  void RemoveStatus(StatusType type);
  // For a unit that dies, leaves or begins a new phase: its state is no longer locked either.
  void RemoveAll();

  bool ExistStatus(StatusType type) const { return running & Only(type); }
  bool CanUseSkill() const {
    return !(running & (Only(StatusType::Freeze) | Only(StatusType::Taunt) | Only(StatusType::Silent)));
  }
  // Whether anything takes control from the unit, if only its skills.
  bool IsExistCC() const { return running & (hardControls | Only(StatusType::Silent)); }
  static bool IsHardCC(StatusType type) { return hardControls & Only(type); }
  // Whether something holds the unit that goes before a control of this type. One that came while it was held by
  // another never took hold, and doesn't count.
  bool IsHeldAbove(StatusType type) const { return Holding() & (Only(type) - 1); }

  // Hides the effects with their unit.
  void ShowEffects(bool shown);

 private:
  friend class StatusOverTime;
  static constexpr StatusTypes hardControls =
      Only(StatusType::Stun) | Only(StatusType::Freeze) | Only(StatusType::Taunt) | Only(StatusType::Terrify);

  StatusTypes Holding() const;
  void Forget(const StatusOverTime& status);
  void AfterEnd(const StatusOverTime& status, StatusOverTime::End how);
  void AddFx(StatusType type);
  void RemoveFx(StatusType type);

  Unit& owner;
  std::vector<std::shared_ptr<StatusOverTime>> statuses;  // in the order of adding
  StatusTypes running = 0;
  struct Fx {
    StatusType type;
    Engine::LifeRef<Engine::SceneObject> object;
  };
  std::vector<Fx> effects;
};

}  // namespace Drevan
