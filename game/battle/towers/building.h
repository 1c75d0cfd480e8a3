#pragma once

#include "game/battle/flow/tower_report.h"
#include "game/battle/towers/tower_buffs.h"
#include "game/battle/towers/tower_skill.h"
#include "game/battle/units/unit.h"
#include "game/data/towers.h"

namespace Drevan {

enum class TowerType { None, Barrack };

// What can be built in a world, in the order of the ring.
std::vector<int> TowersOf(int worldId);

// A tower. The ring on its spot shows, builds, raises and sells it; the rest it does by itself.
class Building : public Unit, public TowerReport {
 public:
  // From the pool, neither shown nor built yet. Fails for an id without a tower.
  static Building& SpawnTower(int towerId, Engine::Vec2 place);

  // --- for the ring
  // As it will stand there. Remove() takes it away again.
  void ShowPreview(int towerId, Engine::Vec2 pointRally);
  // From now on it fights, with or without a preview before. Neither this nor a raise costs anything here: Orders takes
  // the gold.
  void InitTower(int towerId, Engine::Vec2 pointRally);
  void OnRaiseLevel();                   // up to the last one
  bool OnRaiseSkill(BranchType branch);  // false when it is there already
  void Remove() override;                // sold, or given up

  int Level() const { return level; }
  // None before it is built.
  BaseTowerSkill* GetSkill(BranchType branch) const {
    return static_cast<BaseTowerSkill*>(Skills().At(std::size_t(branch)));
  }
  int GetSkillLevel(BranchType branch) const { return GetSkill(branch) ? GetSkill(branch)->Level() : 0; }
  Levels GetLevels() const override {
    return {level, GetSkillLevel(BranchType::Skill1), GetSkillLevel(BranchType::Skill2)};
  }
  bool CheckUpgradeMaxLevel() const { return level >= int(raiseCost->raiseLevelCost.size()); }  // then come its skills
  bool CheckUpgradeMaxLevelSkill(BranchType branch) { return GetSkill(branch)->CheckMaxLevelSkill(); }
  int GetPriceRaise() const { return raiseCost->GetLevelCost(level + 1); }
  int GetPriceRaiseSkill(BranchType branch) const { return raiseCost->GetSkillCost(branch, GetSkillLevel(branch)); }
  int GetSellCost() const;
  // Whether the player must get further in the campaign before it is raised: its level (0), or a skill (1, 2).
  bool IsLock(int branch) const;

  virtual TowerType GetTowerType() const { return TowerType::None; }
  // Where its soldiers gather, or a skill of it takes place.
  virtual bool CanRally() const { return false; }
  virtual void Rally(Engine::Vec2 point) { pointRally = point; }
  Engine::Vec2 RallyPoint() const { return pointRally; }

  bool CanBeStunned() const override { return GetTowerType() != TowerType::Barrack; }
  void SetStunInSecond(float seconds) override;

  TowerBuffManager& Buffs() { return buffs; }
  void UpdateUpgrades();  // what was learned for good and what auras add has changed

  // --- for its skills
  const TowerData& Table() const { return *table; }
  // Of this tower. Where the name holds {0} there are so many recordings of it.
  void PlaySound(std::string_view name, int recordings = 1) const;

  void OnCreate() override;
  void OnUpdate(float /*deltaTime*/) override {}
  void OnDespawn() override;

 protected:
  virtual void LoadData(const TowerData& data) = 0;                // its tables
  virtual std::span<const SkillSet::Make> SkillKinds() const = 0;  // of its branches
  virtual void InitSoldier() {}
  virtual void OnBuilt() {}
  virtual void OnLevelChange();  // also at first
  virtual void RemoveSoldiers() {}
  virtual void TowerWakeup() {}

  // What was learned and what auras add, for its own stats or for those of its soldiers.
  std::vector<StatChange> AllUpgrades() const;
  virtual void ApplyUpgrades(std::span<const StatChange> upgrades) { Stats().SetEquipment(upgrades); }

 private:
  void Begin(int towerId, Engine::Vec2 rally);
  Engine::Routine Stun(float seconds);

  int level = 1;
  const TowerData* table = nullptr;
  const TowerRaiseCost* raiseCost = nullptr;
  Engine::Vec2 pointRally;
  TowerBuffManager buffs{*this};
};

}  // namespace Drevan
