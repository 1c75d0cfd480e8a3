#include "game/battle/units/hero_base.h"

#include "engine/events/events.h"
#include "game/battle/units/bars.h"
#include "game/battle/units/effects.h"
#include "game/battle/units/hero_slot.h"
#include "game/battle/units/stat_rows.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/events/game_play_event.h"
#include "game/data/game_container.h"
#include "game/data/heroes.h"

namespace Drevan {

using namespace Engine;

void HeroBase::SetInfo(int heroId) {
  SetId(heroId);
  heroData = GameContainer::Instance().GetHeroData(heroId);
  if (!heroData) throw std::invalid_argument("There is no hero " + std::to_string(heroId));
  loadout = Port<BattleField>::Get().LoadoutOf(heroId);
  level = loadout.level;
  tracking = {};
  const HeroStatBase& row = GetHeroStatBase();
  damageType = row.damageType;
  ConfigureStats(Stats(), row);
  Stats().SetEquipment(loadout.equipment);
  BindHealth();
  regenHp.perSecond = Stats().Value(RPGStatType::HpRegeneration);
  regenHp.delay = row.timeTriggerRegeneration;
  SearchTarget().SetTargetType(row.searchTarget);
  SearchTarget().SetRangeBlock(row.detectBlock);
  SearchTarget().SetBlockNumber(row.blockEnemy);
  posDefault = Place();
  if (!loadout.skin.empty()) Spine().SetSkinSpine(loadout.skin);
}

const HeroStatBase& HeroBase::GetHeroStatBase() const { return heroData->GetDataBaseByLevel(level); }

void HeroBase::InitAction() {
  attackMelee = std::make_unique<Attack>(*this, Motion::AttackMelee, GetHeroStatBase().detectMeleeAttack);
}

void HeroBase::OnEnable() {
  Fighter::OnEnable();
  InitAction();
  skillController.InitSkill(loadout.levelSkills);
}

void HeroBase::OnDisable() {
  skillController.StopAllSkill();
  Fighter::OnDisable();
}

// --- orders

void HeroBase::TouchMove(Vec2 target) {
  if (!CanControl() || Distance(Place(), target) <= 0.05f) return;
  posDefault = target;
  tracking.move++;
  GoTo(target);
}

void HeroBase::UseSkillActive() {
  regenHp.Stop();
  tracking.skills++;
}

float HeroBase::GetCoolDownTime() const {
  return Stats().Value(RPGStatType::SkillActiveCooldown) * (1 - Stats().Value(RPGStatType::CooldownReduction));
}

void HeroBase::ActiveSkillToTarget(Vec2, std::function<void()>) {}

bool HeroBase::CastActive(std::function<void()> done) {
  if (!CanControl() || !State().CanUseSkill()) return false;
  Mover().Stop();
  skillController.RunActiveSkill();
  const bool plays = Act(*this, Motion::SkillAttack, [this, done = std::move(done)] {
    State().SetLockState(false);
    if (done) done();
    CheckActionCallback();
  });
  State().SetLockState(plays);
  if (!plays) CheckActionCallback();
  HeroBase::UseSkillActive();
  return true;
}

void HeroBase::CheckActionCallback() {
  State().Set(ActionState::None);
  SearchTarget().Restart();
}

void HeroBase::SetSilent(bool silent) {
  Fighter::SetSilent(silent);
  if (slot) slot->SetSilentSkill(silent);
}

// --- health

void HeroBase::AddVirtualHealthBar(float hp) {
  virtualHp.SetStatBaseValue(hp);
  virtualHp.SetCurrentValueToMax();
  if (StatusBar()) StatusBar()->ShowVirtualHp(virtualHp);
}

float HeroBase::CalculateHealthPoint(const DamageInfo& damageInfo) {
  if (virtualHp.CurrentValue() <= 0) return Fighter::CalculateHealthPoint(damageInfo);
  const float damage = TakeDamage(damageInfo);
  virtualHp.TakeDamage(damage);
  return damage;
}

// A rune gives him a share of what his blows do.
void HeroBase::OnDamageDealt(Dummy&, const DamageInfo& hit, float damage) {
  const float share = Stats().Value(RPGStatType::LifeSteal);
  if (share <= 0 || hit.damageDetectType != DamageDetectType::NormalAttack || !IsAlive()) return;
  HealthPoint& health = *Stats().GetHealth();
  health.SetCurrentValue(health.CurrentValue() + damage * share);
}

void HeroBase::ResetStats() {
  Stats().SetEquipment(loadout.equipment);
  Stats().GetHealth()->SetCurrentValueToMax();
}

// --- death and return

void HeroBase::Remove() {
  StopAll();
  Stats().ClearStatModifiers({RPGStatType::TimeRevive});
  if (!Act(*this, Motion::Die, [this] { OnDie(); })) OnDie();
}

void HeroBase::OnDie() {
  iconRevive = ResourceUtils::GetUnitOther("icon_revive", nullptr);
  if (iconRevive) iconRevive->SetPosition(Position());
  Object().SetActive(false);
  if (slot) slot->Deactive();
}

void HeroBase::Revive() {
  static const EffectLink rebirth("Effects/fx_common_hero_rebirth");
  ResetStats();
  if (iconRevive) Pool::Despawn(*iconRevive);
  rebirth.Show(Place());
  tracking.revive++;
  Object().SetActive(true);
  Events::Emit(GamePlayEvent::onHeroRevive, Ref<HeroBase>(this));
}

}  // namespace Drevan
