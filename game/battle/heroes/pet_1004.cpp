#include "game/battle/heroes/pet_1004.h"

#include "engine/motion/skeleton.h"
#include "engine/object/pool.h"
#include "engine/time/frame.h"

namespace Drevan {

using namespace Engine;

// --- the rider

void Human1004::OnEnable() {
  Object().SetLocalPosition({seat, 0.01f});
  Figure().Set(0, "idle", true);
}

void Human1004::Play(Name animation) {
  Figure().Set(0, animation, false);
  Figure().Add(0, "idle", true);
}

void Human1004::Follow(Motion motion) {
  switch (motion) {
    case Motion::Stun:
      Figure().Set(0, "stun", true);
      return;
    case Motion::AttackRange:
      throwsOverhead = !throwsOverhead;
      return Play(throwsOverhead ? "attack_range_1" : "attack_range_2");
    case Motion::SkillAttack:
    case Motion::SkillPassive3:
      return Play("skill_active_1");
    case Motion::Turn:
      return Play("turn");
    default:
      if (Figure().CurrentName() != Name("idle")) Figure().Set(0, "idle", true);
  }
}

void Human1004::FallOff() {
  static const EffectLink sleep("Battle/hero_rests");
  Figure().Set(0, "die", false);
  Figure().Add(0, "die_loop", true);
  rests = sleep.Show({}, &Object());
}

void Human1004::GetUp() {
  if (rests) Pool::Despawn(*rests);
  Play("die_to_idle");
}

// --- the creature

class PetSpine final : public UnitSpine {
 public:
  using UnitSpine::UnitSpine;

 protected:
  Name Choose(Motion motion) override {
    const auto& pet = static_cast<const Pet1004&>(owner);
    if (motion == Motion::Move && pet.IsTurning()) return {};  // then
    if (pet.human && pet.IsAlive()) pet.human->Follow(motion);
    return UnitSpine::Choose(motion);
  }
};

std::unique_ptr<UnitSpine> Pet1004::MakeSpine() { return std::make_unique<PetSpine>(*this); }

void Pet1004::OnCreate() {
  Stats().CreateOrGetStat(RPGStatType::PoolDamage);
  HeroBase::OnCreate();
  Pool().changed.Add(this, [this] { ShowPool(); });
}

void Pet1004::OnEnable() {
  turning = 0, halt = 0, restTime = 0;
  aim.reset();
  Stats().SetBase(RPGStatType::PoolDamage, 0);  // until a skill says more
  HeroBase::OnEnable();
  human->Figure().SetSkin(Spine().GetSkeleton()->SkinName());
  ShowPool();
}

void Pet1004::ShowPool() {
  const float share = Pool().StatValue() > 0 ? Pool().CalculateCurrentPercent() : 0;
  if (share > 0) {
    poolBar->Show(share);
  } else {
    poolBar->Hide();
  }
  fullPool->SetActive(Pool().IsFull());
}

void Pet1004::OnDamageDealt(Dummy& victim, const DamageInfo& hit, float damage) {
  HeroBase::OnDamageDealt(victim, hit, damage);
  if (IsAlive() && hit.damageDetectType != DamageDetectType::SkillPassive2) Pool().AddPoolDamage(damage);
}

// --- turning

void Pet1004::Flip(float positionX) {
  positionX = aim.value_or(positionX);
  const int side = positionX < Place().x ? -1 : 1;
  const int now = Object().LocalScale().x < 0 ? -1 : 1;
  wanted = side;
  if (side == now || IsTurning() || !IsAlive()) return;
  if (!Spine().Play(Motion::Turn)) return HeroBase::Flip(positionX);
  turning = side;
  turnEnds = Time::Now() + Spine().LengthOf(Motion::Turn);
  halt = Stats().AddStatModifier(RPGStatType::MoveSpeed,
                                 {.order = ModifierType::TotalPercent, .value = -1, .stacks = true, .stays = true});
  restTime = 0;
}

void Pet1004::Mirror() {
  if (IsTurning()) HeroBase::Flip(Place().x + float(turning));
}

void Pet1004::EndTurn() {
  if (!IsTurning()) return;
  turning = 0;
  Stats().RemoveStatModifier(RPGStatType::MoveSpeed, std::exchange(halt, 0));
  if (State().Current() == ActionState::Idle) Spine().Play(Motion::Idle);
  if (State().Current() != ActionState::Move) return;
  Spine().Play(Motion::Move);
  Flip(Place().x + float(wanted));  // it may have been sent back meanwhile
}

void Pet1004::HandleOnStun() {
  EndTurn();
  HeroBase::HandleOnStun();
}

void Pet1004::ActiveSkillToTarget(Vec2 target, std::function<void()> cast) {
  aim.reset();
  if (!CanControl() || !State().CanUseSkill()) return;
  Flip(target.x);
  if (!IsTurning()) return HeroBase::ActiveSkillToTarget(target, std::move(cast));
  aim = target.x;
  Mover().Stop();
  throwing.Stop();
  throwing = Component::Run(CastAfterTurn(target, std::move(cast)), Scope::Active);
}

Routine Pet1004::CastAfterTurn(Vec2 target, std::function<void()> cast) {
  const auto hasTurned = [this] { return !IsTurning(); };
  co_await Until(hasTurned);
  ActiveSkillToTarget(target, std::move(cast));
  if (!aim && CanControl()) CheckActionCallback();  // silenced meanwhile: it goes on to its place
}

void Pet1004::CancelActiveSkill() {
  if (!aim) return;
  throwing.Stop();
  aim.reset();
  CheckActionCallback();
}

// --- a life

void Pet1004::OnUpdate(float deltaTime) {
  const Skeleton& figure = *Spine().GetSkeleton();
  human->Figure().isShown = figure.isShown;
  human->Figure().alpha = figure.alpha;
  human->Figure().speed = figure.speed;
  if (!IsAlive()) return;
  const ActionState state = State().Current();
  const Dummy* target = CurrentTarget();
  if (target && (state == ActionState::AttackMelee || state == ActionState::AttackRange)) Flip(target->Place().x);
  if (IsTurning() && Time::Now() >= turnEnds) EndTurn();
  if (IsTurning()) return;
  HeroBase::OnUpdate(deltaTime);
  Rest(deltaTime);
}

void Pet1004::Rest(float deltaTime) {
  constexpr float patience = 9;
  restTime = State().Current() == ActionState::Idle ? restTime + deltaTime : 0;
  if (restTime < patience) return;
  restTime = 0;
  Spine().SetAnimation(0, "idle_relax", false, [this] {
    if (State().Current() == ActionState::Idle) Spine().Play(Motion::Idle);
  });
  human->Figure().Set(0, "idle_relax", false);
  human->Figure().Add(0, "idle", true);
}

constexpr float beyondMap = 15, runSpeed = 9;

void Pet1004::Remove() {
  EndTurn();
  Pool().ClearPoolBar();
  posDefault = Place();
  HeroBase::Remove();
  human->FallOff();
  Component::Run(RunOff(), Scope::Active);
}

// It waits on the other side.
Routine Pet1004::RunOff() {
  static const EffectLink dust("Hero/1004_pet_move_die");
  const float side = Object().LocalScale().x < 0 ? -1 : 1;
  const LifeRef<SceneObject> cloud = dust.Show({}, &Object());
  float height = Human1004::seat.y, fall = 0;
  for (Vec2 place = Place(); place.x * side < beyondMap;) {
    co_await NextFrame();
    const float time = Time::Delta();
    place.x += side * runSpeed * time;
    SetPlace(place);
    height = std::max(height - (fall += 9.8f * time) * time, 0.f);
    human->Object().SetPosition({posDefault + Vec2{0, height}, posDefault.y / 10});
  }
  if (cloud) Pool::Despawn(*cloud);
  SetPlace({-beyondMap * side, posDefault.y});
  human->Object().SetPosition({posDefault, posDefault.y / 10});
}

Routine Pet1004::GetUp() {
  static const EffectLink dust("Hero/1004_pet_move_die");
  const Vec2 home = posDefault;
  const float side = Place().x < home.x ? 1 : -1;
  SetBody(false);
  SearchTarget().SetSearching(false);
  State().Set(ActionState::Reborn);
  Spine().SetAnimation(0, "move_die", true);
  const LifeRef<SceneObject> cloud = dust.Show({}, &Object());
  human->GetUp();
  for (Vec2 place = Place(); (home.x - place.x) * side > 0;) {
    human->Object().SetPosition({home, home.y / 10});
    co_await NextFrame();
    place.x += side * runSpeed * Time::Delta();
    SetPlace(place);
  }
  SetPlace(home);
  human->Object().SetLocalPosition({Human1004::seat, 0.01f});
  if (cloud) Pool::Despawn(*cloud);
  SetBody(true);
  if (State().Current() == ActionState::Reborn) CheckActionCallback();
}

}  // namespace Drevan
