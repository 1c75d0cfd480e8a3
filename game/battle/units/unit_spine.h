#pragma once

#include "engine/motion/skeleton.h"
#include "game/battle/units/unit_enums.h"

namespace Drevan {

class Unit;

// What a unit can be seen doing.
enum class Motion {
  Idle,
  Move,
  Stun,
  Die,
  Reborn,
  AttackMelee,
  AttackRange,
  SkillAttack,
  SkillPassive1,
  SkillPassive2,
  SkillPassive3,
  SkillPassive4,
  Appear,
  Turn,
  GetHurt,
  count
};

// The animations of a kind of unit, and what happens at their events. Those of a skill's own animation come to it by
// themselves. A kind says only where it differs from the usual:
//
//   const SpineKind spine{.names = {{Motion::AttackMelee, {"attack_melee_1", "attack_melee_2"}}},
//                         .events = {{"attack_range", Motion::AttackRange, &Does<&Enemy3002::SpawnBullet>}}};
struct SpineKind {
  enum class Pick { Random, InTurn };  // among several animations of one motion
  struct Names {
    Motion motion;
    std::vector<Engine::Name> names;  // none: nothing is played
    Pick pick = Pick::Random;
  };
  struct Event {
    Engine::Name event;
    Motion during;  // count: whatever plays
    void (*act)(Unit& unit);
  };
  std::vector<Names> names{};
  std::vector<Event> events{};
};

// Plays the animations of a unit. A kind may have one of its own.
class UnitSpine {
 public:
  using Entry = Engine::TrackEntryRef;

  explicit UnitSpine(Unit& owner);  // with the usual animations
  virtual ~UnitSpine() = default;
  UnitSpine(const UnitSpine&) = delete;
  UnitSpine& operator=(const UnitSpine&) = delete;

  // Adds to what it knows already; of the same event the last one counts. The kind must stay.
  void Use(const SpineKind& kind);
  void SetNames(Motion motion, std::vector<Engine::Name> names, SpineKind::Pick pick = SpineKind::Pick::Random);

  // On track 0. Answers none when the unit has no such animation, is dead, or walks already. `done` is called when it
  // completes, and never when something else is played before.
  Entry Play(Motion motion, std::function<void()> done = nullptr);
  Entry SetAnimation(int track, Engine::Name animation, bool loop, std::function<void()> done = nullptr);
  void Forget(const Entry& entry);  // its `done` won't be called
  void Complete();                  // `done` comes now, however much of it is left

  Engine::Skeleton* GetSkeleton() const { return skeleton.Get(); }
  Engine::Name NameOf(Motion motion) const;  // the one that was played last, or will be
  float LengthOf(Motion motion) const;       // seconds at normal speed
  bool IsPlayingAnimation(Engine::Name animation) const;
  bool IsPlaying(Motion motion) const { return IsPlayingAnimation(NameOf(motion)); }

  void KeepPace();  // legs go as fast as the unit walks
  void SetSkinSpine(Engine::Name skin);
  void SetFrozen(bool frozen);

 protected:
  virtual Engine::Name Choose(Motion motion);  // one of its names
  virtual void HandleEvent(Engine::TrackEntry& entry, Engine::Name event);

  Unit& owner;

 private:
  struct Animations {
    std::vector<Engine::Name> names;
    SpineKind::Pick pick = SpineKind::Pick::Random;
    std::size_t next = 0;
    Engine::Name last;
  };
  void HandleComplete(Engine::TrackEntry& entry);

  Engine::Ref<Engine::Skeleton> skeleton;
  std::array<Animations, std::size_t(Motion::count)> motions;
  std::vector<const SpineKind*> kinds;
  Entry awaited;  // whose completion `done` waits for
  std::function<void()> done;
};

// Calls an operation of the unit's own class.
template <auto operation>
void Does(Unit& unit);

}  // namespace Drevan
