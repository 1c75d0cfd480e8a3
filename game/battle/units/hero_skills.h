#pragma once

#include <array>
#include <memory>
#include <vector>

namespace Drevan {

class HeroBase;

// One of a hero's four skills. Level 0 isn't learned: such a skill reads none of its rows.
class UnitSkill {
 public:
  explicit UnitSkill(HeroBase& owner) : owner(owner) {}
  virtual ~UnitSkill() = default;

  int Level() const { return level; }
  virtual void Init() {}     // whenever its hero appears, with its level
  virtual void Execute() {}  // the active one when it is cast, the others when they begin to run
  virtual void Remove() {}   // the hero has gone, or died

 protected:
  HeroBase& owner;

 private:
  friend class HeroSkillController;
  int level = 0;
};

class HeroSkillController {
 public:
  void SetSkillActive(std::unique_ptr<UnitSkill> skill) { skillActive = std::move(skill); }
  void AddSkillPassive(std::unique_ptr<UnitSkill> skill) { skillPassives.push_back(std::move(skill)); }
  UnitSkill* SkillActive() const { return skillActive.get(); }
  UnitSkill& GetSkillPassive(int index) const { return *skillPassives.at(std::size_t(index)); }  // 0 for passive 1

  void InitSkill(const std::array<int, 4>& levels);
  void RunActiveSkill();
  void RunPassiveSkill();
  void StopAllSkill();

 private:
  std::unique_ptr<UnitSkill> skillActive;
  std::vector<std::unique_ptr<UnitSkill>> skillPassives;
};

}  // namespace Drevan
