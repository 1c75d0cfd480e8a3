#include "engine/base/random.h"
#include "engine/sound/sound.h"
#include "game/battle/towers/barracks_tower.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/base/text_format.h"
#include "game/data/rows.h"

namespace Drevan {

using namespace Engine;

// A footman. He may learn to strike back at all around him, and to fight on for a while after his death.
class Soldier2004 final : public RallySoldier {
 public:
  Ref<DamageBox> passiveAttackBox;  // for the counter attack
  float ghostExistTime = 0;         // seconds
  TowerData2004::Skill1 dataSkillCounter;
  bool IsGhost() const { return isGhost; }

  void OnCreate() override {
    RallySoldier::OnCreate();
    static const SpineKind kind{.names = {{Motion::AttackMelee,
                                           {"attack_melee_1", "attack_melee_1", "attack_melee_2"},
                                           SpineKind::Pick::InTurn},
                                          {Motion::SkillAttack, {"skill_active_1"}}},
                                .events = {{"attack_melee", Motion::AttackMelee, &Does<&Soldier2004::Swing>},
                                           {"skill_active", Motion::SkillAttack, &Does<&Soldier2004::StrikeAround>}}};
    Spine().Use(kind);
  }

  void OnDespawn() override {
    dataSkillCounter = {};
    isGhost = activeSkillCounter = false;
    RallySoldier::OnDespawn();
  }

  // To be called when his row or his tower's skills have changed.
  void Prepare() {
    attackMelee->onComplete = [this] { CheckCounterAttack(); };
    SetSkinSoldier();
  }

  void GetHurt(const DamageInfo& damageInfo) override {
    if (isGhost) return;
    if (damageInfo.attackType == AttackType::Melee && dataSkillCounter.level > 0)
      activeSkillCounter = Random::Game().Chance(dataSkillCounter.chance);
    RallySoldier::GetHurt(damageInfo);
  }

  void Remove() override {
    if (isGhost || ghostExistTime <= 0) return Die();
    isGhost = true;
    SetSkinSoldier();
    Stats().GetHealth()->SetCurrentValue(1);
    Run(Vanish(), Scope::Active);
  }

 protected:
  void OnReborn() override {
    isGhost = activeSkillCounter = false;
    SetSkinSoldier();
  }

 private:
  void SetSkinSoldier() { Spine().SetSkinSpine(Format(isGhost ? "2004_lv_0{0}_ghost" : "2004_lv_0{0}", level)); }

  void Die() {
    Suicide();
    activeSkillCounter = false;
    RallySoldier::Remove();
  }

  Routine Vanish() {
    co_await Wait(ghostExistTime);
    Die();
  }

  void PlaySound(const std::string& name) const { Sound::Play(ResourceSoundManager::GetSoundTower(Id(), name)); }

  void Swing() {
    PlaySound(Format(SoundConstant::Tower2004Cast, Random::Game().Int(1, 6)));
    Strike();
  }

  void CheckCounterAttack() {
    if (!CanControl() || !std::exchange(activeSkillCounter, false) || !CurrentTarget()) return;
    Mover().Stop();
    attackMelee->ResetTime();
    Flip(CurrentTarget()->Place().x);
    regenHp.Stop();
    Act(*this, Motion::SkillAttack, [this] { State().Set(ActionState::AttackMelee); });
  }

  void StrikeAround() {
    PlaySound(SoundConstant::Tower2004CastSkill);
    if (!passiveAttackBox) return;
    passiveAttackBox->hit = {
        .isAoe = true, .reach = Row().searchTarget, .damage = dataSkillCounter.damage, .showVfxNormalAtk = false};
    passiveAttackBox->Trigger();
  }

  bool isGhost = false, activeSkillCounter = false;
};
COMPONENT(Soldier2004, mySize, normalAttackBox, pointSpawnBullet, passiveAttackBox)

// Sends footmen.
class Tower2004 final : public BarracksTower {
 private:
  void LoadData(const TowerData& tables) override {
    data = &static_cast<const TowerData2004&>(tables);
    bonus = data->BonusStat();
  }
  std::span<const SkillSet::Make> SkillKinds() const override;
  int SoldierNumber() const override {
    return RowOfLevel(data->statBaseBarracks, Level()).soldierNumber + bonus.troopNumber;
  }
  const char* SoldierName(int) const override { return "soldier_2004"; }
  const SoldierData& SoldierRow(int) const override { return RowOfLevel(data->dataSoldiers, Level()); }
  void ApplyUpgrades(std::span<const StatChange> upgrades) override {
    std::vector<StatChange> all(upgrades.begin(), upgrades.end());
    if (const int level = GetSkillLevel(BranchType::Skill2)) {
      const TowerData2004::Skill2& row = RowOfLevel(data->skill2, level);
      const auto& learned = bonus.level5Stat;
      all.push_back({RPGStatType::Armor, row.modifierTypeArmor, row.armorBonus + learned.skill2Armor});
      all.push_back(
          {RPGStatType::Resistance, row.modifierTypeMagicRes, row.magicResBonus + learned.skill2MagicResistance});
    }
    BarracksTower::ApplyUpgrades(all);
  }

  void OnLevelChange() override {
    if (Level() > 2) PlaySound(SoundConstant::Tower2004UpgradeLvl3);
    BarracksTower::OnLevelChange();
  }

  void OnRaised(RallySoldier& soldier) override {
    auto& footman = static_cast<Soldier2004&>(soldier);
    if (const int level = GetSkillLevel(BranchType::Skill1)) footman.dataSkillCounter = RowOfLevel(data->skill1, level);
    footman.ghostExistTime = bonus.ghostExistTime;
    footman.Prepare();
  }

  const TowerData2004* data = nullptr;
  Tower2004BonusStat bonus;
};
COMPONENT(Tower2004)

// Its footmen strike back.
class Tower2004Skill1 final : public SkillOfTower<Tower2004> {
  void Init() override { Owner().Teach(); }
};

// They wear better armour.
class Tower2004Skill2 final : public SkillOfTower<Tower2004> {
  void Init() override {
    Owner().UpdateUpgrades();
    Owner().Teach();
  }
};

std::span<const SkillSet::Make> Tower2004::SkillKinds() const {
  static constexpr SkillSet::Make kinds[] = {Skill::Make<Tower2004Skill1>, Skill::Make<Tower2004Skill2>};
  return kinds;
}

}  // namespace Drevan
