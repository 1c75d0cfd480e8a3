#include "game/battle/towers/building.h"

#include "engine/assets/assets.h"
#include "engine/base/random.h"
#include "engine/contacts/collider.h"
#include "engine/object/pool.h"
#include "engine/sound/sound.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/base/text_format.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

using namespace Engine;

std::vector<int> TowersOf(int worldId) {
  std::vector<int> towers =
      GameContainer::Instance().Get<UnitDataBase>().Get<TowerWorldData>().GetTowerWorld(worldId).towers;
  std::erase_if(towers,
                [](int id) { return !TemplateLink(Format("Art/Prefabs/GamePlays/Units/tower_{0}", id)).Find(); });
  return towers;
}

Building& Building::SpawnTower(int towerId, Vec2 place) {
  const Template& tower = Assets::GetTemplate(Format("Art/Prefabs/GamePlays/Units/tower_{0}", towerId));
  return *Pool::Spawn(tower, place).Get<Building>();
}

const TowerData& BaseTowerSkill::Table() const { return static_cast<const Building&>(Owner()).Table(); }

void Building::OnCreate() {
  Unit::OnCreate();
  unitType = UnitType::Tower;
}

// --- its life

void Building::Begin(int towerId, Vec2 rally) {
  table = GameContainer::Instance().GetTowerData(towerId);
  if (!table) throw std::invalid_argument("There is no tower " + std::to_string(towerId));
  raiseCost = &GameContainer::Instance().GetTowerCost(towerId);
  SetId(towerId);
  pointRally = rally;
  LoadData(*table);
  level = 1;
  OnLevelChange();
}

void Building::ShowPreview(int towerId, Vec2 rally) {
  if (auto* ground = Get<Collider>()) ground->SetEnabled(false);
  Begin(towerId, rally);
  if (GetTowerType() == TowerType::None) InitSoldier();
}

void Building::InitTower(int towerId, Vec2 rally) {
  Begin(towerId, rally);
  Skills().Set(SkillKinds());
  for (BranchType branch : {BranchType::Skill1, BranchType::Skill2}) {
    GetSkill(branch)->branchType = branch;
    GetSkill(branch)->MaxLevel = branch == BranchType::Skill1 ? 3 : 1;
  }
  InitSoldier();
  if (auto* ground = Get<Collider>()) ground->SetEnabled(true);
  OnBuilt();
}

void Building::Remove() {
  RemoveSoldiers();
  Pool::Despawn(Object());
}

void Building::OnDespawn() {
  Skills().Tell([](Skill& one) { one.OnDead(); });
  Skills().Set({});
  buffs.Reset();
  Unit::OnDespawn();
}

Routine Building::Stun(float seconds) {
  State().Set(ActionState::Stun);
  State().SetLockState(true);
  co_await Wait(seconds);
  State().SetLockState(false);
  State().Set(ActionState::None);
  TowerWakeup();
}

void Building::SetStunInSecond(float seconds) { Run(Stun(seconds), Scope::Active); }

// --- levels and skills

void Building::OnLevelChange() {
  Spine().SetSkinSpine(Format("{0}_tower_lv_0{1}", Id(), level));
  UpdateUpgrades();
}

void Building::OnRaiseLevel() {
  if (CheckUpgradeMaxLevel()) return;
  level++;
  OnLevelChange();
}

bool Building::OnRaiseSkill(BranchType branch) {
  BaseTowerSkill* skill = GetSkill(branch);
  if (!skill || skill->CheckMaxLevelSkill()) return false;
  Skills().Learn(std::size_t(branch), skill->Level() + 1);
  return true;
}

int Building::GetSellCost() const {
  return raiseCost->GetSellCost(level, GetSkillLevel(BranchType::Skill1), GetSkillLevel(BranchType::Skill2));
}

bool Building::IsLock(int branch) const {
  const int reached = Port<TowerProgress>::Get().GetHighestPlayedStage();
  for (const TowerUnlock& row : GameContainer::Instance().GetTowerUnlocks()) {
    if (row.branch != branch || row.stage < reached) continue;
    if (branch != 0) return row.stage > reached && GetSkill(BranchType(branch - 1));
    if (row.stage > reached) return row.type == TowerUnlock::LevelType::Level && level >= row.level;
  }
  return false;
}

// --- what makes it stronger

std::vector<StatChange> Building::AllUpgrades() const {
  std::vector<StatChange> all = table->LearnedStats();
  buffs.AppendTo(all);
  return all;
}

void Building::UpdateUpgrades() { ApplyUpgrades(AllUpgrades()); }

// --- what is heard

void Building::PlaySound(std::string_view name, int recordings) const {
  Sound::Play(ResourceSoundManager::GetSoundTower(Id(), Format(name, Random::Game().Int(1, recordings + 1))));
}

}  // namespace Drevan
