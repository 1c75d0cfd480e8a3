#include "game/battle/units/dummy.h"

#include "engine/base/log.h"
#include "game/battle/units/bars.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/effects.h"
#include "game/battle/units/figure.h"
#include "game/battle/units/heard_at.h"
#include "game/core/base/text_format.h"

namespace Drevan {

using namespace Engine;

void Dummy::OnCreate() {
  Unit::OnCreate();
  healthBar = Object().GetInChildren<HealthBarController>(Search::All);
  statusBar = Object().GetInChildren<StatusBarController>(Search::All);
  bodyCollider = Object().GetInChildren<BodyCollider>(Search::All);
  static const SpineKind usual{.events = {{"attack_melee", Motion::AttackMelee, &Does<&Dummy::Strike>}}};
  Spine().Use(usual);
  if (normalAttackBox) normalAttackBox->hit.detectType = DamageDetectType::NormalAttack;
  Object().GetOrAdd<Figure>();
}

void Dummy::OnDespawn() {
  onDead.Clear();
  onGetHurt.Clear();
  canChooseIsTarget = true;
  Unit::OnDespawn();
}

float Dummy::TakeDamage(const DamageInfo& damageInfo) const {
  float damage = TakeDamageCalculation::Calculate(*this, damageInfo);
  Skills().Tell([&](const Skill& one) { damage = one.Soften(damageInfo, damage); });
  return damage;
}

void Dummy::BindHealth() {
  health = Stats().GetHealth();
  if (health && HealthBar()) HealthBar()->SetHealthBar(*health);
}

Vec2 Dummy::BarAnchor() const { return HealthBar() ? HealthBar()->Object().LocalPosition().Flat() : Vec2(); }

void Dummy::Flip(float positionX) {
  Unit::Flip(positionX);
  const float side = Object().LocalScale().x < 0 ? -1.f : 1.f;
  const auto keepReadable = [side](Component* bar) {
    if (!bar) return;
    const Vec2 scale = bar->Object().LocalScale();
    bar->Object().SetLocalScale({side * std::abs(scale.x), scale.y});
  };
  keepReadable(healthBar);
  keepReadable(statusBar);
}

void Dummy::GetHurt(const DamageInfo& damageInfo) {
  if (!IsAlive()) {
    if (Log::Shows(Log::Level::Debug)) Log::Debug(Format("Unit was died: {0}", NameForLog()));
    return;
  }
  const HeardAt here(Place());
  const float damage = CalculateHealthPoint(damageInfo);
  Unit* creator = damageInfo.creator.Get();
  if (Log::Shows(Log::Level::Debug))
    Log::Debug(
        Format("{0} => {1} Damage: {2}, HP: {3}", damageInfo.ToString(), NameForLog(), damage, health->CurrentValue()));
  if (damage > 0) Get<Figure>()->Recoil(damageInfo, damage / health->StatValue());
  if (creator) creator->OnDamageDealt(*this, damageInfo, damage);
  if (damageInfo.showVfxNormalAtk && IsAlive()) ShowEffectGetDamage(damageInfo.damageType);
  onGetHurt.Emit(damageInfo);
  Skills().Tell([&](Skill& one) { one.OnHurt(damageInfo); });
  if (IsAlive()) return;
  if (creator) onDead.Emit(*this, *creator);
  onDead.Clear();
  Remove();
}

float Dummy::CalculateHealthPoint(const DamageInfo& damageInfo) {
  const float damage = TakeDamage(damageInfo);
  health->TakeDamage(damage);
  return damage;
}

void Dummy::Strike() {
  if (normalAttackBox) normalAttackBox->Trigger();
}

void Dummy::ShowEffectGetDamage(DamageType type) {
  static const EffectLink physical("Effects/fx_common_physic_basic_attack");
  static const EffectLink magical("Effects/fx_common_magic_basic_attack");
  const Vec2 at = Place() + Get<Figure>()->Offset() + Vec2{0, Hover() + UnitSizeConstants::GetUnitPosEffect(mySize)};
  if (SceneObject* shown = (type == DamageType::Magical ? magical : physical).Show(at))
    shown->SetLocalScale(UnitSizeConstants::GetUnitSize(mySize));
}

}  // namespace Drevan
