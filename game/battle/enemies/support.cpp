#include "engine/sound/sound.h"
#include "game/battle/enemies/skills.h"
#include "game/battle/units/contact/target_collection.h"
#include "game/battle/units/effects.h"
#include "game/battle/units/status/effect_statuses.h"
#include "game/core/assets/sound_constant.h"

namespace Drevan {

using namespace Engine;

namespace {

// Something for those of the enemy's side that are around it and not of its own kind.
class Supports : public SkillEnemy {
 protected:
  template <class Test>
  std::vector<EnemyBase*> Neighbours(Test test) const {
    std::vector<EnemyBase*> found;
    const auto* around = Enemy().Object().GetInChildren<AllyTargetCollection>(Search::All);
    for (EnemyBase* one : around->Targets())
      if (one->IsAlive() && one->Id() != Enemy().Id() && test(*one)) found.push_back(one);
    return found;
  }
};

class Hastens final : public Supports {
  void Init() override { timeCooldown = Row().cooldown; }

  void CastSkill() override {
    static const EffectLink drum("Enemy/3006_skill_1");
    SkillEnemy::CastSkill();
    drum.Show({}, &Enemy().Object());
    const EnemyData3006Skill1& row = Row();
    for (EnemyBase* one : Neighbours([](const EnemyBase&) { return true; }))
      one->AddStatModifierFor(
          row.secondApply, RPGStatType::MoveSpeed,
          {.order = row.modifierType, .value = row.percentIncreaseMoveSpeed, .status = StatusType::BuffMoveSpeed});
  }

  const EnemyData3006Skill1& Row() const { return TableOf<EnemyData3006>(Enemy()).GetSkill1(Enemy().level); }
};

// It stands still while it ladles.
class Heals final : public Supports {
  static constexpr float castTime = 1.067f, ladleTime = 0.49f;

  void Init() override {
    timeCooldown = Row().cooldown;
    ladlesAt = walksAt = 0;
    Enemy().Object().GetInChildren<AllyTargetCollection>(Search::All)->Get<CircleCollider>()->radius =
        float(Row().region);
  }

  bool CanCastSkill() const override { return SkillEnemy::CanCastSkill() && !Wounded().empty(); }

  void CastSkill() override {
    SkillEnemy::CastSkill();
    if (!Act(Enemy(), Motion::SkillAttack)) return;
    ladlesAt = Time::Now() + ladleTime;
    walksAt = Time::Now() + castTime;
    Sound::Play(SoundConstant::ENEMY_3007_BUFF_HEAL);
  }

  void Update(float deltaTime) override {
    const bool isCasting = Enemy().State().Current() == ActionState::UseSkill;
    if (ladlesAt > 0 && Time::Now() >= ladlesAt) {
      ladlesAt = 0;
      if (isCasting) Ladle();
    }
    if (isCasting && Time::Now() >= walksAt) Act(Enemy(), Motion::Move);
    if (!isCasting) Supports::Update(deltaTime);
  }

  void Ladle() {
    std::vector<EnemyBase*> wounded = Wounded();
    wounded.resize(std::min(wounded.size(), std::size_t(Row().maxUnit)));
    for (EnemyBase* one : wounded)
      one->StatusController().Add<HealOverTime>(StatusOverTimeConfig{.lifeTime = 1, .baseValue = float(Row().valueHp)});
  }

  std::vector<EnemyBase*> Wounded() const {
    return Neighbours([](const EnemyBase& one) { return !one.Stats().GetHealth()->IsFull(); });
  }
  const EnemyData3007Skill1& Row() const { return TableOf<EnemyData3007>(Enemy()).GetSkill1(Enemy().level); }

  double ladlesAt = 0, walksAt = 0;
};

}  // namespace

EnemySkill Hastens3006() { return std::make_unique<Hastens>(); }
EnemySkill Heals3007() { return std::make_unique<Heals>(); }

}  // namespace Drevan
