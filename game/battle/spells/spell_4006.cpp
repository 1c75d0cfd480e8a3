#include "engine/base/random.h"
#include "engine/motion/skeleton.h"
#include "engine/object/pool.h"
#include "engine/sound/sound.h"
#include "game/battle/spells/spell_unit.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"

namespace Drevan::Spell {

using namespace Engine;

struct Spell4006PassiveData {
  float explosionRatio = 0, damage = 0, radius = 0, startDelay = 0;
};
RECORD(Spell4006PassiveData, explosionRatio, damage, radius, startDelay)

struct Spell4006Data : SpellData {
  Spell4006Data() : SpellData("spellStats.damage", "passiveData.explosionRatio% passiveData.damage") {}
  std::vector<Spell4006PassiveData> passiveData;
};
RECORD_OF(Spell4006Data, SpellData, passiveData)

// Lies on the road until somebody steps on it. Its collider is where it is stepped on.
class Bomb final : public Component {
 public:
  // It is armed after a while; `burst` comes once, and then it is gone.
  void Lay(float startDelay, std::function<void(Bomb& bomb)> burst) {
    onBurst = std::move(burst);
    Run(Arm(startDelay));
  }

  void OnEnable() override { Get<Collider>()->SetEnabled(false); }

  void OnContactEnter(Collider& own, Collider& other) override {
    const Dummy* walker = BodyCollider::Find(other);
    if (!onBurst || !walker || walker->GetMoveType() != MoveType::Ground) return;
    own.SetEnabled(false);
    std::exchange(onBurst, nullptr)(*this);
  }

 private:
  Routine Arm(float startDelay) {
    auto& figure = *Get<Skeleton>();
    figure.Set(0, "start", false);
    co_await Wait(startDelay);
    figure.Set(0, "appear", false);
    co_await Wait(figure.Length("appear"));
    figure.Set(0, "loop", true);
    Get<Collider>()->SetEnabled(true);
  }

  std::function<void(Bomb& bomb)> onBurst;
};
COMPONENT(Bomb)

// A present that nobody should open. Blows on those whom its hero fights may set off a small one under his target.
class Spell4006 final : public SpellUnitBase {
  void Cast(Vec2 target) override {
    SceneObject* made = ResourceUtils::GetSpellUnit("4006_bomb", Vec3(target));
    if (!made) return;
    made->Get<Bomb>()->Lay(RowOf(&Spell4006Data::passiveData).startDelay, [this](Bomb& bomb) { Run(Burst(bomb)); });
  }

  Routine Burst(LifeRef<Bomb> bomb) {
    static const EffectLink bang("Spells/4006_magical_landmine_impact"), crack("Spells/4006_magical_landmine_crack");
    const Vec2 place = bomb->Position().Flat();
    const float size = 2 * Row().range;
    ShowAt(bang, place, size);
    Sound::Play(SoundConstant::SPELL_4006_EXPLOSION);
    bomb->Get<Skeleton>()->Set(0, "bang", false);
    co_await Wait(0.2f);
    AreaHit{.radius = Radius(), .time = 0.25f}.Strike(*this, place, {.isAoe = true, .damage = Power(Row().damage)});
    co_await Wait(0.2f);
    ShowAt(crack, place, size);
    if (bomb) Pool::Despawn(bomb->Object());
  }

  void OnTargetHurt(const DamageInfo& hit) override {
    static const EffectLink blast("Spells/4006_magical_landmine_passive");
    const Spell4006PassiveData& row = RowOf(&Spell4006Data::passiveData);
    if (hit.damageType != DamageType::Physical || !Random::Game().Chance(row.explosionRatio)) return;
    Dummy* target = Hero()->CurrentTarget();
    if (!target) return;
    ShowAt(blast, target->Place(), 2 * row.radius);
    AreaHit{.radius = row.radius, .time = 0.01f, .delayTime = 0.3f}.Strike(
        *this, target->Place(), {.isAoe = true, .damage = Power(row.damage)});
    OnSkillPassive(*this, *target);
  }
};
COMPONENT(Spell4006)

}  // namespace Drevan::Spell
