#include "engine/sound/sound.h"
#include "game/battle/enemies/skills.h"
#include "game/core/assets/sound_constant.h"

namespace Drevan {

using namespace Engine;

namespace {

// Once in its life, when it is badly hurt, it strikes faster and harder for a while. As long as it is that badly hurt
// it knows one more blow.
template <class Data>
class Rages final : public SkillEnemy {
  void Init() override {
    hasRaged = false;
    calmAt = 0;
    SetHeavyBlow(false);
    Enemy().Spine().SetSkinSpine("normal");
  }

  void OnHurt(const DamageInfo&) override {
    if (hasRaged || !IsBadlyHurt() || !Enemy().IsAlive() || !Enemy().StatusController().CanUseSkill()) return;
    const EnemyRage& row = Row();
    hasRaged = true;
    calmAt = Time::Now() + row.secondApply;
    Sound::Play(SoundConstant::ENEMY_3005_RAGE_ACTIVATE);
    Enemy().Spine().SetSkinSpine("rage");
    Enemy().AddStatModifierFor(row.secondApply, RPGStatType::AttackSpeed,
                               {.order = row.modifierTypeAttackSpeed, .value = row.percentIncreaseAttackSpeed});
    Enemy().AddStatModifierFor(row.secondApply, RPGStatType::Damage,
                               {.order = row.modifierTypeDamage, .value = row.percentIncreaseDamage});
  }

  void Update(float) override {
    if (IsBadlyHurt() != knowsHeavyBlow) SetHeavyBlow(!knowsHeavyBlow);
    if (calmAt > 0 && Time::Now() >= calmAt) calmAt = 0, Enemy().Spine().SetSkinSpine("normal");
  }

  const EnemyRage& Row() const { return TableOf<Data>(Enemy()).GetSkill1(Enemy().level); }
  bool IsBadlyHurt() const { return Enemy().Stats().GetHealth()->CalculateCurrentPercent() < Row().percentHp; }
  void SetHeavyBlow(bool known) {
    std::vector<Name> blows{"attack_melee_1", "attack_melee_2"};
    if (known) blows.push_back("attack_melee_3");
    knowsHeavyBlow = known;
    Enemy().Spine().SetNames(Motion::AttackMelee, std::move(blows));
  }

  bool hasRaged = false, knowsHeavyBlow = false;
  double calmAt = 0;
};

}  // namespace

EnemySkill Rages3005() { return std::make_unique<Rages<EnemyData3005>>(); }
EnemySkill Rages3023() { return std::make_unique<Rages<EnemyData3023>>(); }

}  // namespace Drevan
