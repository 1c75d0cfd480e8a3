#include "engine/object/pool.h"
#include "engine/sound/sound.h"
#include "game/battle/spells/spell_unit.h"
#include "game/battle/units/contact/damage_box.h"
#include "game/battle/units/rally_soldier.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"

namespace Drevan::Spell {

using namespace Engine;

struct Warrior4004Stat {
  float damage = 0;
  DamageType damageType = DamageType::Physical;
  float hp = 0, moveSpeed = 0, attackSpeed = 0, armor = 0, resistance = 0, critChance = 0, critDamage = 0;
  int blockEnemy = 0;
  MoveType searchTarget = MoveType::Ground;
  float detectMeleeAttack = 0, detectBlock = 0;
};
RECORD(Warrior4004Stat, damage, damageType, hp, moveSpeed, attackSpeed, armor, resistance, critChance, critDamage,
       blockEnemy, searchTarget, detectMeleeAttack, detectBlock)

struct Spell4004PassiveData {
  int level = 0;
  float virtualHp = 0, armorRatio = 0, magicResistantRatio = 0;
};
RECORD(Spell4004PassiveData, level, virtualHp, armorRatio, magicResistantRatio)

struct Spell4004Data : SpellData {
  Spell4004Data()
      : SpellData("spellStats.damage warriorStats.hp warriorStats.damage",
                  "passiveData.armorRatio% passiveData.magicResistantRatio%") {}
  std::vector<Warrior4004Stat> warriorStats;
  std::vector<Spell4004PassiveData> passiveData;
};
RECORD_OF(Spell4004Data, SpellData, warriorStats, passiveData)

// Who comes with the star. He fights where he landed, until he is beaten.
class Warrior4004 final : public RallySoldier {
 public:
  void OnCreate() override {
    RallySoldier::OnCreate();
    static const SpineKind kind{
        .names = {{Motion::AttackMelee, {"attack_melee_1", "attack_melee_2"}, SpineKind::Pick::InTurn}},
        .events = {{"attack_melee", Motion::AttackMelee, &Does<&Warrior4004::Blow>}}};
    Spine().Use(kind);
    comesBack = false;
  }

  void Appear(const Warrior4004Stat& row) {
    SoldierData soldier;
    soldier.level = 1;
    soldier.health = row.hp, soldier.armor = row.armor, soldier.resistance = row.resistance;
    soldier.damage = row.damage, soldier.damageType = row.damageType;
    soldier.critChance = row.critChance, soldier.critDamage = row.critDamage;
    soldier.moveSpeed = row.moveSpeed, soldier.attackSpeed = row.attackSpeed;
    soldier.blockEnemy = row.blockEnemy, soldier.searchTarget = row.searchTarget;
    SetRow(soldier);
    attackMelee->range = row.detectMeleeAttack;
    SearchTarget().SetRangeBlock(row.detectBlock);
    home = posDefault = Place();
    Act(*this, Motion::Appear, [this] { State().Set(ActionState::None); });
  }

 private:
  void Blow() {
    const bool isFirst = Spine().IsPlayingAnimation("attack_melee_1");
    Sound::Play(isFirst ? SoundConstant::SPELL_4004_MELEE_1 : SoundConstant::SPELL_4004_MELEE_2);
    Strike();
  }
};
COMPONENT_OF(Warrior4004, RallySoldier)

// A star falls, stuns who stands on the ground, and leaves a warrior. Its hero is shielded as long as one of them
// lives.
class Spell4004 final : public SpellUnitBase {
  void Cast(Vec2 target) override {
    static const EffectLink meteor("Spells/4004_star_guardian_meteor");
    ShowAt(meteor, target, Row().range / 3);
    Sound::Play(SoundConstant::SPELL_4004_APPEAR);
    HitSpec hit{.isAoe = true, .damage = Power(Row().damage)};
    hit.onHit = [this](Dummy& victim) {
      if (victim.GetMoveType() != MoveType::Fly)
        victim.StatusController().Add<StunStatus>(StatusOverTimeConfig{.creator = *this, .lifeTime = Row().duration});
    };
    AreaHit{.radius = Radius(), .time = 0.3f, .delayTime = fall}.Strike(*this, target, std::move(hit));
    Run(Land(target));
  }

  Routine Land(Vec2 place) {
    co_await Wait(fall);
    SceneObject* made = ResourceUtils::GetSpellUnit("4004_star_guardian", Vec3(place));
    if (!made) co_return;
    Warrior4004& warrior = *made->Get<Warrior4004>();
    warrior.Appear(RowOf(&Spell4004Data::warriorStats));
    if (!Hero()) co_return;
    warriors.push_back(warrior);
    Hero()->AddVirtualHealthBar(RowOf(&Spell4004Data::passiveData).virtualHp);
  }

  void Shield() {
    static const EffectLink look("Spells/4004_shield");
    const Spell4004PassiveData& row = RowOf(&Spell4004Data::passiveData);
    const auto add = [this](RPGStatType stat, float share) {
      return Hero()->Stats().AddStatModifier(
          stat, {.order = ModifierType::TotalPercent, .value = share, .stacks = true, .stays = true});
    };
    armor = add(RPGStatType::Armor, row.armorRatio);
    resistance = add(RPGStatType::Resistance, row.magicResistantRatio);
    if (SceneObject* shown = look.Show({}, &Hero()->Object())) shield = *shown;
  }

  void Unshield() {
    if (shield) Pool::Despawn(*shield);
    shield = nullptr;
    if (!Hero()) return;
    Hero()->Stats().RemoveStatModifier(RPGStatType::Armor, armor);
    Hero()->Stats().RemoveStatModifier(RPGStatType::Resistance, resistance);
  }

  // A fallen hero loses all that he was given. He is shielded again when he comes back.
  void OnUpdate(float deltaTime) override {
    SpellUnitBase::OnUpdate(deltaTime);
    std::erase_if(warriors, [](const LifeRef<Warrior4004>& one) { return !one || !one->IsAlive(); });
    const bool protects = !warriors.empty() && Hero() && Hero()->IsAlive();
    if (std::exchange(isShielded, protects) != protects) protects ? Shield() : Unshield();
  }

  static constexpr float fall = 0.7f;
  std::vector<LifeRef<Warrior4004>> warriors;  // alive
  bool isShielded = false;
  ModifierId armor = 0, resistance = 0;
  LifeRef<SceneObject> shield;
};
COMPONENT(Spell4004)

}  // namespace Drevan::Spell
