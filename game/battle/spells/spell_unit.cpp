#include "game/battle/spells/spell_unit.h"

#include "engine/base/log.h"
#include "engine/object/pool.h"
#include "engine/object/template.h"
#include "game/battle/flow/map_object.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan::Spell {

using namespace Engine;

SpellUnitBase* SpellUnitBase::Spawn(int spellId, int level, HeroBase* hero) {
  const SpellData* data = GameContainer::Instance().Get<UnitDataBase>().GetSpellDataById(spellId);
  const std::string family = Format("spell_{0}", Ultilities::GetSpellIdFamily(spellId));
  SceneObject* made = data ? ResourceUtils::GetSpellUnit(family, Vec3()) : nullptr;
  if (!made) {
    Log::Warning(Format("There is no spell {0}", spellId));
    return nullptr;
  }
  SpellUnitBase& spell = *made->Get<SpellUnitBase>();
  spell.SetId(spellId);
  spell.data = data;
  spell.level = level;
  spell.damageType = spell.Row().damageType;
  spell.Stats().SetBase(RPGStatType::Damage, 1);
  spell.hero = hero;
  if (!hero) return &spell;
  spell.OnSkillPassive.Set([&spell](SpellUnitBase&, Unit& struck) {
    auto* victim = dynamic_cast<Dummy*>(&struck);
    if (victim && spell.Hero()) spell.Hero()->onSpellStruck(*victim);
  });
  hero->onGetHurt.Add(&spell, [&spell](const DamageInfo& hit) {
    if (hit.creator && !MapObject::Did(hit.creator.Get())) spell.OnHeroHurt(hit);
  });
  return &spell;
}

void SpellUnitBase::ActiveSkillToTarget(Vec2 target, const std::function<void()>& callback) {
  countTime = Row().cooldown;
  Cast(target);
  if (callback) callback();
}

// An enemy is listened to once in each of its lives, however often the hero turns to it.
void SpellUnitBase::OnUpdate(float deltaTime) {
  if (countTime > 0) countTime -= deltaTime;
  if (!hero || !hero->IsAlive()) return;
  Help(*hero, deltaTime);
  auto* target = dynamic_cast<EnemyBase*>(hero->CurrentTarget());
  if (!target || watched == target) return;
  watched = *target;
  target->onGetHurt.RemoveOwner(this);
  target->onGetHurt.Add(this, [this](const DamageInfo& hit) {
    if (hero) OnTargetHurt(hit);
  });
}

static const Template& Circle() {
  static const Template& circle = []() -> const Template& {
    auto& made = *new Template("spell_circle");
    made.Pattern().layer = "ally_damage_box";
    made.Pattern().Add<CircleCollider>().SetEnabled(false);
    made.Pattern().Add<ColliderTrigger>();
    return made;
  }();
  return circle;
}

void SpellUnitBase::Touch(Vec2 place, float radius, float time, std::function<void(EnemyBase& enemy)> touch) {
  SceneObject& made = Pool::Spawn(Circle(), place);
  made.Get<CircleCollider>()->radius = radius;
  ColliderTrigger& trigger = *made.Get<ColliderTrigger>();
  trigger.onTouch = [touch = std::move(touch)](Dummy& touched) {
    if (auto* enemy = dynamic_cast<EnemyBase*>(&touched)) touch(*enemy);
  };
  trigger.Trigger(time);
  Pool::Despawn(made, time + 2 * Time::step);
}

void SpellUnitBase::ShowAt(const EffectLink& effect, Vec2 place, float scale) {
  if (SceneObject* shown = effect.Show(place)) shown->SetLocalScale(scale);
}

}  // namespace Drevan::Spell
