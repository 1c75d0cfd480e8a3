#pragma once

#include <memory>
#include <span>

#include "game/battle/units/unit_spine.h"

namespace Drevan {

class Dummy;
struct DamageInfo;

// Game seconds until something may happen again.
class Cooldown {
 public:
  void Start(float seconds);
  void Clear() { readyAt = 0; }
  void Shorten(float seconds) { readyAt -= seconds; }
  bool IsReady() const { return Left() <= 0; }
  float Left() const;
  float Length() const { return length; }  // of the last one

 private:
  double readyAt = 0;
  float length = 0;
};

// What a unit can do beyond walking and fighting, be it an enemy, a hero or a tower. Each unit has its own objects; a
// kind overrides what it needs. Most derive from EnemySkill, HeroSkill or TowerSkill, which give it its row.
class Skill {
 public:
  Skill() = default;
  virtual ~Skill() = default;
  Skill(const Skill&) = delete;
  Skill& operator=(const Skill&) = delete;

  int Level() const { return level; }     // 0: not learned; then nothing below is called
  Motion motion = Motion::SkillPassive1;  // that it is cast with

  virtual void Init() {}                     // whenever its owner appears, or it was raised: forget the last life
  virtual void Update(float /*deltaTime*/);  // while its owner lives; casts it as soon as that can be
  virtual void OnDead() {}                   // its owner has fallen, or was sold

  // --- casting
  virtual float CooldownTime() const { return 0; }  // seconds; 0: it doesn't cast by itself
  // Its cooldown is over, and nothing keeps its owner from using skills.
  virtual bool CanCastSkill() const;
  virtual void CastSkill() { StartCooldown(); }
  virtual void OnMoment(Engine::Name /*event*/) {}  // in its animation
  void StartCooldown() { cooldown.Start(CooldownTime()); }

  virtual bool KeepsStill() const { return false; }  // its owner can't be sent away now

  // --- what happens to its owner
  virtual Motion NextBlow(Motion usual) { return usual; }  // how the one that begins looks
  virtual void OnHit(Dummy& /*victim*/) {}                 // right before a usual blow or shot hurts
  virtual void OnHurt(const DamageInfo& /*hit*/) {}        // and it may have died of it
  virtual float Soften(const DamageInfo& /*hit*/, float damage) const { return damage; }  // after all defences
  virtual void OnKilled(Dummy& /*victim*/) {}

  Cooldown cooldown;

  template <class Kind>
  static std::unique_ptr<Skill> Make() {
    return std::make_unique<Kind>();
  }

 protected:
  virtual void LoadRow() {}
  Unit& Owner() const { return *owner; }
  // Its owner does nothing else during its animation. `done` comes when nothing has broken it off.
  bool Play(std::function<void()> done = nullptr);
  bool IsPlaying() const;

 private:
  friend class SkillSet;
  Unit* owner = nullptr;
  int level = 0;
};

// One that reads its numbers in a table: the row of its level in the only list of such rows. The row's cooldown is its
// own.
template <class Family, class Row>
class RowSkill : public Family {
 public:
  const Row& Data() const { return *row; }
  float CooldownTime() const override {
    if constexpr (requires(const Row& any) { any.cooldown; }) return float(row->cooldown);
    return 0;
  }

 protected:
  using Base = RowSkill;  // for those who override something of it

 private:
  void LoadRow() override { row = &this->template FindRow<Row>(); }
  inline static const Row nothing{};
  const Row* row = &nothing;
};

// The skills of one unit, in the order of its kind.
class SkillSet {
 public:
  using Make = std::unique_ptr<Skill> (*)();

  explicit SkillSet(Unit& owner) : owner(owner) {}
  void Set(std::span<const Make> kinds);  // in place of the last ones; none of them is learned
  void Learn(std::size_t index, int level);
  void Learn(std::span<const int> levels);  // and its owner begins a new life

  int Count() const { return int(skills.size()); }
  Skill* At(std::size_t index) const { return index < skills.size() ? skills[index].get() : nullptr; }
  template <class Kind>
  Kind* Get() const {
    for (const auto& one : skills)
      if (auto* found = dynamic_cast<Kind*>(one.get())) return found;
    return nullptr;
  }
  // Calls it for each that is learned.
  template <class Act>
  void Tell(Act act) const {
    for (const auto& one : skills)
      if (one->level > 0) act(*one);
  }

 private:
  Unit& owner;
  std::vector<std::unique_ptr<Skill>> skills;
};

}  // namespace Drevan
