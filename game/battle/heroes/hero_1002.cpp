#include "game/battle/heroes/hero_1002.h"

#include "engine/base/random.h"
#include "engine/sound/sound.h"
#include "game/battle/units/contact/projectile.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/status/effect_statuses.h"
#include "game/core/assets/sound_constant.h"
#include "game/data/heroes.h"

namespace Drevan {

using namespace Engine;

namespace {

using Data = HeroData1002;

class Hero1002ActiveSkill final : public RowSkill<Hero1002, Data::ActiveSkill> {
 public:
  using RowSkill::RowSkill;
};

class Hero1002PassiveSkill1 final : public RowSkill<Hero1002, Data::PassiveSkill1> {
 public:
  using RowSkill::RowSkill;
  void Init() override { isActive = false; }
  void Execute() override { isActive = false; }
  bool CheckActivePassive() {
    isActive = isActive || (IsLearned() && Random::Game().Chance(SkillData().chance));
    return isActive;
  }

 private:
  bool isActive = false;
};

class Hero1002PassiveSkill2 final : public RowSkill<Hero1002, Data::PassiveSkill2> {
 public:
  using RowSkill::RowSkill;
  void Init() override {
    if (IsLearned()) hero.SearchTarget().ScaleRangeDetect(1 + SkillData().detectRangeBonus);
  }
};

class Hero1002PassiveSkill3 final : public RowSkill<Hero1002, Data::PassiveSkill3> {
 public:
  using RowSkill::RowSkill;
  void Init() override {
    isReady = false;
    if (IsLearned()) Charge();
  }
  void Remove() override { charging.Stop(); }
  bool IsReady() const { return isReady; }
  // It was shot: his eyes are as good as anybody's until the next one is ready.
  void CooldownPassive() {
    isReady = false;
    hero.SearchTarget().SetRangeAttack(hero.GetHeroStatBase().detectRangeAttack);
    Charge();
  }

 private:
  void Charge() {
    charging.Stop();
    charging = hero.Run(SetReady());
  }
  Routine SetReady() {
    co_await Wait(SkillData().cooldown);
    isReady = true;
    hero.SearchTarget().ScaleRangeDetect(SkillData().regionDetect);
  }

  bool isReady = false;
  RoutineHandle charging;
};

template <class Skill>
Skill& Passive(Hero1002& hero, int index) {
  return static_cast<Skill&>(hero.SkillController().GetSkillPassive(index));
}

const Data::ActiveSkill& ActiveRow(Hero1002& hero) {
  return static_cast<const Hero1002ActiveSkill&>(*hero.SkillController().SkillActive()).SkillData();
}

}  // namespace

void Hero1002::OnCreate() {
  HeroBase::OnCreate();
  static const SpineKind kind{.names = {{Motion::AttackMelee, {"attack_melee_1"}},
                                        {Motion::AttackRange, {"attack_range_1"}},
                                        {Motion::SkillAttack, {"skill_active_1"}},
                                        {Motion::SkillPassive3, {"skill_passive_3"}}},
                              .events = {{"attack_melee", Motion::AttackMelee, &Does<&Hero1002::StrikeNormal>},
                                         {"attack_range_1", Motion::AttackRange, &Does<&Hero1002::ShootNormal>},
                                         {"skill_active_1", Motion::SkillAttack, &Does<&Hero1002::ShootVolley>},
                                         {"skill_passive_3", Motion::SkillPassive3, &Does<&Hero1002::ShootCharged>}}};
  Spine().Use(kind);
  SetInfo(1002);
  arrowImpact = EffectOf(*this, "archer_impact");
  manyArrowsImpact = EffectOf(*this, "skill_passive_1_impact");
  volley = EffectOf(*this, "skill_active_impact_main");
  chargedImpact = EffectOf(*this, "skill_3_impact");
  const auto& data = dynamic_cast<const Data&>(GetHeroData());
  SkillController().SetSkillActive(std::make_unique<Hero1002ActiveSkill>(*this, data.active));
  SkillController().AddSkillPassive(std::make_unique<Hero1002PassiveSkill1>(*this, data.passive1));
  SkillController().AddSkillPassive(std::make_unique<Hero1002PassiveSkill2>(*this, data.passive2));
  SkillController().AddSkillPassive(std::make_unique<Hero1002PassiveSkill3>(*this, data.passive3));
}

void Hero1002::InitAction() {
  HeroBase::InitAction();
  attackRange = std::make_unique<Drevan::AttackRange>(*this);
  attackRange->onComplete = [this] { CheckActivePassive(); };
  SearchTarget().SetRangeAttack(GetHeroStatBase().detectRangeAttack);
}

void Hero1002::OnEnable() {
  HeroBase::OnEnable();
  Stats().SetBase(RPGStatType::SkillActiveCooldown, ActiveRow(*this).cooldown);
}

void Hero1002::OnUpdate(float deltaTime) {
  if (!CanControl()) return;
  const ActionState state = State().Current();
  if (SearchTarget().TargetAttackType() == AttackType::Range) {
    const Dummy* target = CurrentTarget();
    if (state == ActionState::AttackRange && Passive<Hero1002PassiveSkill3>(*this, 2).IsReady() &&
        State().CanUseSkill()) {
      if (!target) return;
      Mover().Stop();
      Flip(target->Place().x);
      Act(*this, Motion::SkillPassive3, [this] { CheckActionCallback(); });
      return;
    }
    if (state == ActionState::SkillPassive1) {
      if (!target) return;
      Flip(target->Place().x);
      attackRange->Execute(deltaTime);
      return;
    }
  }
  if (state != ActionState::SkillPassive3) HeroBase::OnUpdate(deltaTime);
}

void Hero1002::TouchMove(Vec2 target) {
  if (State().Current() != ActionState::SkillPassive3) HeroBase::TouchMove(target);
}

// --- several arrows at a time

void Hero1002::CheckActivePassive() {
  if (!CanControl() || !State().CanUseSkill()) return;
  if (!Passive<Hero1002PassiveSkill1>(*this, 0).CheckActivePassive()) return;
  State().Set(ActionState::SkillPassive1);
  attackRange->onComplete = [this] { Passive1Complete(); };
}

void Hero1002::Passive1Complete() {
  Passive<Hero1002PassiveSkill1>(*this, 0).Execute();
  attackRange->onComplete = [this] { CheckActivePassive(); };
  attackRange->ResetTime();
  CheckActionCallback();
}

// --- the volley

void Hero1002::ActiveSkillToTarget(Vec2 target, std::function<void()> cast) {
  if (!CanControl() || !State().CanUseSkill()) return;
  Mover().Stop();
  State().Set(ActionState::None);
  targetActiveSkill = target;
  Flip(target.x);
  Sound::Play(SoundConstant::HERO_1002_SHOOT);
  UseSkillActive();
  if (cast) cast();
}

// Five arrows, one after the other. Where they land in the effect is where they hurt; the first one hurts most.
void Hero1002::ShootVolley() {
  constexpr float apart = 0.18f, mainRadius = 1.2f, subRadius = 0.6f;
  static constexpr Vec2 places[] = {{}, {-0.9f, 0.38f}, {0.85f, 0.51f}, {-0.64f, -0.66f}, {0.92f, -0.53f}};
  const Data::ActiveSkill& row = ActiveRow(*this);
  const float damage = Stats().Value(RPGStatType::Damage) * row.damageBaseOnAtk;
  const StatusOverTimeConfig burn{.creator = *this,
                                  .lifeTime = row.time,
                                  .intervalTime = row.timeEachDealDamage,
                                  .delayTime = row.timeEachDealDamage,
                                  .baseValue = row.damageBurning};
  volley.Show(targetActiveSkill);
  Sound::Play(SoundConstant::HERO_1002_EXPLODE);
  for (std::size_t i = 0; i < std::size(places); i++) {
    const HitSpec hit{.isAoe = true,
                      .damage = damage * (i ? row.ratioDamageSubImpact : 1),
                      .attackType = AttackType::Range,
                      .onHit = [burn](Dummy& victim) { victim.StatusController().Add<DamageOverTime>(burn); }};
    AreaHit{.radius = i ? subRadius : mainRadius, .delayTime = apart * float(i + 1)}.Strike(
        *this, targetActiveSkill + places[i], hit);
  }
}

// --- shots and blows

void Hero1002::ShootAt(Dummy& target, const EffectLink& impact, DamageDetectType detectType) {
  static const TemplateLink arrow("Art/Prefabs/GamePlays/Units/bullet_1002");
  BaseBullet* shot = SpawnBullet(arrow, Muzzle());
  if (!shot) return;
  shot->Launch(*this, target, 0.45f, [impact](Dummy* hit) {
    if (hit) impact.Show(hit->Place() + Vec2{0, 0.2f + hit->Hover()});
  });
  shot->damageInfo.damageDetectType = detectType;
}

void Hero1002::ShootNormal() {
  Sound::Play(SoundConstant::Hero1002NormalAttack());
  if (State().Current() != ActionState::SkillPassive1) {
    if (Dummy* target = CurrentTarget()) ShootAt(*target, arrowImpact, DamageDetectType::NormalAttack);
    return;
  }
  // Who has fewer enemies before her sends the rest of the arrows to the last one.
  const int arrows = Passive<Hero1002PassiveSkill1>(*this, 0).SkillData().numberArrows;
  const std::vector<EnemyBase*> targets = SearchTarget().SelectTargets(arrows);
  for (int i = 0; i < arrows && !targets.empty(); i++)
    ShootAt(*targets[std::min(std::size_t(i), targets.size() - 1)], manyArrowsImpact, DamageDetectType::None);
}

void Hero1002::ShootCharged() {
  static const TemplateLink arrow("Art/Prefabs/GamePlays/Units/bullet_1002_charged");
  constexpr float radius = 1.1f;
  const Dummy* target = CurrentTarget();
  if (!target) return;  // it stays ready
  auto& skill = Passive<Hero1002PassiveSkill3>(*this, 2);
  const float ratio = skill.SkillData().damageBaseOnAtk;
  const Vec2 place = target->Place();
  skill.CooldownPassive();
  Sound::Play(SoundConstant::HERO_1002_SHOOT);
  BaseBullet* shot = SpawnBullet(arrow, pointSpawnBulletPassive3->Position().Flat());
  if (!shot) return;
  shot->Launch(*this, place, 0.5f, [self = LifeRef<Hero1002>(this), place, ratio](Dummy*) {
    if (!self) return;
    self->chargedImpact.Show(place);
    Sound::Play(SoundConstant::HERO_1002_EXPLODE);
    AreaHit{.radius = radius}.Strike(
        *self, place,
        {.isAoe = true, .damage = self->Stats().Value(RPGStatType::Damage) * ratio, .attackType = AttackType::Range});
  });
}

void Hero1002::StrikeNormal() {
  Strike();
  Sound::Play(SoundConstant::Hero1002NormalAttack());
}

// --- death and return

void Hero1002::Remove() {
  Sound::Play(SoundConstant::Hero1002Die());
  HeroBase::Remove();
}

void Hero1002::Revive() {
  HeroBase::Revive();
  Sound::Play(SoundConstant::HERO_REVIVE);
}

}  // namespace Drevan
