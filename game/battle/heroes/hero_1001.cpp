#include "game/battle/heroes/hero_1001.h"

#include "engine/object/pool.h"
#include "engine/paths/walkable_ground.h"
#include "engine/sound/sound.h"
#include "game/battle/units/bars.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/battle/units/status/shield_point.h"
#include "game/core/assets/sound_constant.h"
#include "game/data/heroes.h"

namespace Drevan {

using namespace Engine;

namespace {

using Data = HeroData1001;

class Hero1001ActiveSkill final : public RowSkill<Hero1001, Data::ActiveSkill> {
 public:
  using RowSkill::RowSkill;
  void Init() override {
    HitSpec& hit = hero.activeSkill->hit;
    hit.reach = hero.GetHeroStatBase().searchTarget;
    hit.damage = SkillData().baseDamage;
    hit.onHit = [this](Dummy& victim) {
      victim.StatusController().Add<StunStatus>(
          StatusOverTimeConfig{.creator = hero, .lifeTime = SkillData().lifeTime});
    };
  }
};

class Hero1001AttackMelee final : public AttackMelee {
 public:
  Hero1001AttackMelee(Hero1001& owner, int basicAttackCountEffect)
      : AttackMelee(owner, 0.6f), basicAttackCountEffect(basicAttackCountEffect) {}

 private:
  Motion NextMotion() override {
    if (++countNumberAttack < basicAttackCountEffect) return Motion::AttackMelee;
    countNumberAttack = 0;
    return Motion::SkillPassive1;
  }
  int basicAttackCountEffect, countNumberAttack = 0;
};

class Hero1001PassiveSkill1 final : public RowSkill<Hero1001, Data::PassiveSkill1> {
 public:
  using RowSkill::RowSkill;
  void Init() override {
    if (!IsLearned()) return;
    hero.SetAttackMelee(std::make_unique<Hero1001AttackMelee>(hero, SkillData().basicAttackCountEffect));
    hero.passiveSkill1->hit.reach = hero.GetHeroStatBase().searchTarget;
  }
  float GetDamage() const { return SkillData().damageBaseOnAtk * hero.Stats().Value(RPGStatType::Damage); }
};

class Hero1001TakeDamageCalculation final : public TakeDamageCalculation {
 public:
  Hero1001TakeDamageCalculation(Dummy& owner, float reduceDamage)
      : TakeDamageCalculation(owner), reduceDamage(reduceDamage) {}
  float Calculate(const DamageInfo& info) const override {
    const float damage = TakeDamageCalculation::Calculate(info);
    return info.damageType == DamageType::Physical ? damage * (1 - reduceDamage) : damage;
  }

 private:
  float reduceDamage;
};

class Hero1001PassiveSkill2 final : public RowSkill<Hero1001, Data::PassiveSkill2> {
 public:
  using RowSkill::RowSkill;
  void Init() override {
    if (!IsLearned()) return;
    hero.SetTakeDamageCalculation(
        std::make_unique<Hero1001TakeDamageCalculation>(hero, SkillData().reducePhysicDamage));
  }
};

class Hero1001ShieldPoint final : public ShieldPoint {
 public:
  Hero1001ShieldPoint(const StatusOverTimeConfig& config, const EffectLink& look) : ShieldPoint(config), look(look) {}

 private:
  void Begin() override {
    ShieldPoint::Begin();
    shieldVfx = look.Show({}, &Owner().Object());
  }
  void Finish(End how) override {
    if (shieldVfx) Pool::Despawn(*shieldVfx);
    ShieldPoint::Finish(how);
  }
  EffectLink look;
  LifeRef<SceneObject> shieldVfx;
};

class Hero1001PassiveSkill3 final : public RowSkill<Hero1001, Data::PassiveSkill3>, IUpdateSystem {
 public:
  using RowSkill::RowSkill;
  void Init() override {
    shield = EffectOf(hero, "skill_passive_3_shield");
    hero.passiveSkill3->onTouch = [this](Dummy& ally) { Protect(ally); };
  }
  void Execute() override { GlobalUpdateSystem::Join(*this); }
  void Remove() override { GlobalUpdateSystem::Leave(*this); }

 private:
  // Once it is due he waits for a quiet moment.
  void OnUpdate(float deltaTime) override {
    if (!hero.IsAlive() || !IsLearned()) return;
    countTime += deltaTime;
    if (countTime < SkillData().cooldown) return;
    if (hero.State().Current() != ActionState::Idle || !hero.State().CanUseSkill()) return;
    hero.UseSkillPassive3(SkillData().region);
    countTime = 0;
  }
  void Protect(Dummy& ally) const {
    const Data::PassiveSkill3& row = SkillData();
    const StatusOverTimeConfig config{.creator = hero, .lifeTime = row.time, .baseValue = row.valueShield};
    ally.StatusController().Add<Hero1001ShieldPoint>(config, shield);
    ally.AddStatModifierFor(row.time, RPGStatType::Armor, {.order = row.modifierType, .value = row.bonusPhysicArmor});
  }

  float countTime = 0;
  EffectLink shield;
};

}  // namespace

void Hero1001::OnCreate() {
  HeroBase::OnCreate();
  static const SpineKind kind{
      .names = {{Motion::AttackMelee, {"attack_melee_2", "attack_melee_1"}, SpineKind::Pick::InTurn},
                {Motion::SkillAttack, {"skill_active"}},
                {Motion::SkillPassive1, {"skill_passive_1"}},
                {Motion::SkillPassive3, {"skill_passive_3"}}},
      .events = {{"cancel_anim", Motion::AttackMelee, &Does<&Hero1001::StrikeNormal>},
                 {"dameged", Motion::SkillPassive1, &Does<&Hero1001::StrikeHard>},
                 {"start", Motion::SkillAttack, &Does<&Hero1001::StartTeleport>},
                 {"off", Motion::SkillAttack, &Does<&Hero1001::OnTeleport>},
                 {"skill_active", Motion::SkillAttack, &Does<&Hero1001::EndTeleport>}}};
  Spine().Use(kind);
  SetInfo(1001);
  impact = EffectOf(*this, "skill_active_impact");
  hardImpact = EffectOf(*this, "skill_passive_1_impact");
  const auto& data = dynamic_cast<const Data&>(GetHeroData());
  SkillController().SetSkillActive(std::make_unique<Hero1001ActiveSkill>(*this, data.active));
  SkillController().AddSkillPassive(std::make_unique<Hero1001PassiveSkill1>(*this, data.passive1));
  SkillController().AddSkillPassive(std::make_unique<Hero1001PassiveSkill2>(*this, data.passive2));
  SkillController().AddSkillPassive(std::make_unique<Hero1001PassiveSkill3>(*this, data.passive3));
}

void Hero1001::OnEnable() {
  HeroBase::OnEnable();
  SkillController().RunPassiveSkill();
  const auto& active = static_cast<const Hero1001ActiveSkill&>(*SkillController().SkillActive());
  Stats().SetBase(RPGStatType::SkillActiveCooldown, active.SkillData().cooldown);
}

// --- the leap

// He holds that place from now on, even if he can't leap there.
void Hero1001::ActiveSkillToTarget(Vec2 target, std::function<void()> cast) {
  posDefault = target;
  const WalkableGround* ground = Port<BattleField>::Get().Ground();
  if (!CanControl() || (ground && !ground->Contains(target))) return;
  landing = target;
  UseSkillActive();
  if (cast) cast();
}

void Hero1001::CancelActiveSkill() {
  if (State().Current() != ActionState::Move) return;
  Mover().Stop();
  State().Set(ActionState::None);
  SearchTarget().SetSearching(true);
}

void Hero1001::StartTeleport() {
  SearchTarget().SetSearching(false);
  if (HealthBar()) HealthBar()->Hide();
  Sound::Play(SoundConstant::HERO_1001_SKILL_JUMP);
}

void Hero1001::EndTeleport() {
  activeSkill->Trigger(0.5f);
  SearchTarget().SetSearching(true);
  const HealthPoint& health = *Stats().GetHealth();
  if (HealthBar() && !health.IsFull()) HealthBar()->Show(health.CalculateCurrentPercent());
  impact.Show(Place());
  Sound::Play(SoundConstant::HERO_1001_SKILL_IMPACT);
}

// --- blows

void Hero1001::StrikeNormal() {
  Strike();
  Sound::Play(SoundConstant::Hero1001Melee());
}

void Hero1001::StrikeHard() {
  const auto& skill = static_cast<const Hero1001PassiveSkill1&>(SkillController().GetSkillPassive(0));
  passiveSkill1->hit.damage = skill.GetDamage();
  passiveSkill1->Trigger();
  hardImpact.Show(passiveSkill1->Position().Flat());
  Sound::Play(SoundConstant::HERO_1001_PASSIVE_1);
}

void Hero1001::UseSkillPassive3(float region) {
  Act(*this, Motion::SkillPassive3, [this] { CheckActionCallback(); });
  passiveSkill3->Get<CircleCollider>()->radius = region;
  passiveSkill3->Trigger();
  Sound::Play(SoundConstant::HERO_1001_PASSIVE_3);
}

// --- death and return

void Hero1001::Remove() {
  Sound::Play(SoundConstant::ENEMY_1001_DIE);
  HeroBase::Remove();
}

void Hero1001::Revive() {
  HeroBase::Revive();
  Sound::Play(SoundConstant::HERO_REVIVE);
}

}  // namespace Drevan
