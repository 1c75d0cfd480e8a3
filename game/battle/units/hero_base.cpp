#include "game/battle/units/hero_base.h"

#include "engine/events/events.h"
#include "engine/paths/walkable_ground.h"
#include "game/battle/units/bars.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/effects.h"
#include "game/battle/units/hero_slot.h"
#include "game/battle/units/stat_rows.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/events/game_play_event.h"
#include "game/data/game_container.h"
#include "game/data/heroes.h"

namespace Drevan {

using namespace Engine;

void HeroBase::OnCreate() {
  Fighter::OnCreate();
  if (heroId) SetInfo(heroId);
}

void HeroBase::SetInfo(int id) {
  static constexpr Motion motions[] = {Motion::SkillAttack, Motion::SkillPassive1, Motion::SkillPassive2,
                                       Motion::SkillPassive3};
  SetId(id);
  heroData = GameContainer::Instance().GetHeroData(id);
  if (!heroData) throw std::invalid_argument("There is no hero " + std::to_string(id));
  kind = &HeroKind::Of(id);
  Spine().Use(kind->spine);
  Skills().Set(kind->skills);
  for (std::size_t i = 0; i < std::size(motions); i++)
    if (Skill* skill = Skills().At(i)) skill->motion = motions[i];
  loadout = Port<BattleField>::Get().LoadoutOf(id);
  level = loadout.level;
  tracking = {};
  const HeroStatBase& row = GetHeroStatBase();
  damageType = row.damageType;
  ConfigureStats(Stats(), row);
  Stats().SetEquipment(loadout.equipment);
  BindHealth();
  regenHp.delay = row.timeTriggerRegeneration;
  SearchTarget().SetTargetType(row.searchTarget);
  SearchTarget().SetRangeBlock(row.detectBlock);
  SearchTarget().SetBlockNumber(row.blockEnemy);
  posDefault = Place();
  if (!loadout.skin.empty()) Spine().SetSkinSpine(loadout.skin);
}

const HeroStatBase& HeroBase::GetHeroStatBase() const { return heroData->GetDataBaseByLevel(level); }

void HeroBase::InitAction() {
  const HeroStatBase& row = GetHeroStatBase();
  attackMelee = std::make_unique<Attack>(*this, Motion::AttackMelee, row.detectMeleeAttack);
  if (!kind->shoots) return;
  attackRange = std::make_unique<Attack>(*this, Motion::AttackRange);
  SearchTarget().SetRangeAttack(row.detectRangeAttack);
}

void HeroBase::OnEnable() {
  Fighter::OnEnable();
  InitAction();
  Skills().Learn(loadout.levelSkills);
  if (const Skill* active = SkillActive()) Stats().SetBase(RPGStatType::SkillActiveCooldown, active->CooldownTime());
}

void HeroBase::OnUpdate(float deltaTime) {
  if (!IsAlive()) return;
  FollowOrder();  // before a skill gets in its way
  Skills().Tell([=](Skill& one) { one.Update(deltaTime); });
  Fighter::OnUpdate(deltaTime);
}

// --- orders

// One at a place, so that each can be seen and tapped. Who has to go beside others stands as far from them as in a
// melee, and behind a tower only when there is no other place.
static Vec2 Beside(const HeroBase& self, Vec2 target) {
  constexpr float near = 0.9f, apart = 1.32f;
  BattleField& field = Port<BattleField>::Get();
  const WalkableGround* ground = field.Ground();
  const auto neighbour = [&](Vec2 place) -> const HeroBase* {
    for (const HeroBase* other : field.Heroes())
      if (other && other != &self && other->IsAlive() && Distance(other->Goal(), place) < near) return other;
    return nullptr;
  };
  const HeroBase* other = neighbour(target);
  if (!other) return target;
  constexpr float slant = 0.71f;
  const float side = self.Place().x < other->Goal().x ? -1.f : 1.f;
  std::optional<Vec2> hidden;
  for (const Vec2 way : {Vec2{side, 0}, Vec2{-side, 0}, Vec2{side, -1} * slant, Vec2{-side, -1} * slant,
                         Vec2{side, 1} * slant, Vec2{-side, 1} * slant, Vec2{0, -1}, Vec2{0, 1}}) {
    const Vec2 free = other->Goal() + way * apart;
    if (neighbour(free) || (ground && !ground->Contains(free))) continue;
    if (!field.IsBehindTower(free)) return free;
    if (!hidden) hidden = free;
  }
  return hidden.value_or(target);
}

void HeroBase::TouchMove(Vec2 target) {
  if (!IsAlive()) return;
  target = Beside(*this, target);
  const bool isThere = CanSetOut() && !HasOrder() && Distance(Place(), target) <= 0.05f;
  if (isThere) return;
  tracking.move++;
  GoTo(target);
}

float HeroBase::GetCoolDownTime() const {
  return Stats().Value(RPGStatType::SkillActiveCooldown) * (1 - Stats().Value(RPGStatType::CooldownReduction));
}

void HeroBase::ActiveSkillToTarget(Vec2 target, std::function<void()> cast) {
  UnitSkill* skill = SkillActive();
  if (!skill || !skill->Aim(target) || !CanControl() || !State().CanUseSkill()) return;
  skill->target = target;
  Flip(target.x);
  if (UseSkillActive() && cast) cast();
}

// He does nothing else until its animation ends.
bool HeroBase::UseSkillActive() {
  UnitSkill* skill = SkillActive();
  if (!skill || !CanControl() || !State().CanUseSkill()) return false;
  Mover().Stop();
  regenHp.Stop();
  tracking.skills++;
  skill->CastSkill();
  const bool plays = Act(*this, Motion::SkillAttack, [this] {
    State().SetLockState(false);
    CheckActionCallback();
  });
  State().SetLockState(plays);
  if (!plays) CheckActionCallback();
  return true;
}

void HeroBase::StrikeNormal() {
  Strike();
  kind->sounds.blow.Play();
}

void HeroBase::CheckActionCallback() { HandleAfterStun(); }

void HeroBase::SetSilent(bool silent) {
  Fighter::SetSilent(silent);
  if (slot) slot->SetSilentSkill(silent);
}

// --- health

void HeroBase::AddVirtualHealthBar(float hp) {
  virtualHp.SetStatBaseValue(hp);
  virtualHp.SetCurrentValueToMax();
  if (StatusBar()) StatusBar()->AddVirtualHpBar(virtualHp);
}

float HeroBase::CalculateHealthPoint(const DamageInfo& damageInfo) {
  if (virtualHp.CurrentValue() <= 0) return Fighter::CalculateHealthPoint(damageInfo);
  const float damage = TakeDamage(damageInfo);
  virtualHp.TakeDamage(damage);
  return damage;
}

void HeroBase::OnDamageDealt(Dummy&, const DamageInfo& hit, float damage) { StealLife(hit, damage); }

void HeroBase::StealLife(const DamageInfo& hit, float damage) {
  const float share = Stats().Value(RPGStatType::LifeSteal);
  if (share <= 0 || hit.damageDetectType != DamageDetectType::NormalAttack || !IsAlive()) return;
  Stats().GetHealth()->Heal(damage * share);
}

void HeroBase::ResetStats() {
  Stats().SetEquipment(loadout.equipment);
  Stats().GetHealth()->SetCurrentValueToMax();
}

// --- death and return

void HeroBase::Remove() {
  static const EffectLink falls("Battle/hero_falls");
  falls.Show(Place());
  kind->sounds.die.Play();
  StopAll();
  Skills().Tell([](Skill& one) { one.OnDead(); });
  Stats().ClearStatModifiers({RPGStatType::TimeRevive});
  if (!Act(*this, Motion::Die, [this] { OnDie(); })) OnDie();
}

void HeroBase::OnDie() {
  static const EffectLink rests("Battle/hero_rests");
  if (slot) slot->Deactive();
  if (kind->staysDown) {
    SetBody(false);
    if (HealthBar()) HealthBar()->Hide();
    Spine().SetAnimation(0, "die_loop", true);
    iconRevive = rests.Show({}, &Object());
    return;
  }
  iconRevive = ResourceUtils::GetUnitOther("icon_revive", nullptr);
  if (iconRevive) iconRevive->SetPosition(Position());
  Object().SetActive(false);
}

void HeroBase::SetBody(bool on) {
  if (GetBodyCollider()) GetBodyCollider()->Object().SetActive(on);
}

Routine HeroBase::GetUp() {
  SetBody(false);
  Act(*this, Motion::Reborn);
  co_await Wait(Spine().LengthOf(Motion::Reborn));
  SetBody(true);
  if (State().Current() == ActionState::Reborn) CheckActionCallback();
}

void HeroBase::Revive() {
  static const EffectLink rebirth("Effects/fx_common_hero_rebirth");
  ResetStats();
  if (iconRevive) Pool::Despawn(*iconRevive);
  rebirth.Show(Place());
  tracking.revive++;
  kind->sounds.revive.Play();
  Object().SetActive(false);  // also of one who lay there: all that he does begins anew
  Object().SetActive(true);
  if (kind->staysDown)
    Run(GetUp(), Scope::Active);
  else
    CheckActionCallback();
  Events::Emit(GamePlayEvent::onHeroRevive, Ref<HeroBase>(this));
}

}  // namespace Drevan
