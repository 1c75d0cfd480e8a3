#include "engine/base/random.h"
#include "engine/sound/sound.h"
#include "game/battle/spells/spell_unit.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/core/assets/sound_constant.h"

namespace Drevan::Spell {

using namespace Engine;

struct Spell4001PassiveData {
  int level = 0;
  float freezeRatio = 0, slowDownPercent = 0, duration = 0;
};
RECORD(Spell4001PassiveData, level, freezeRatio, slowDownPercent, duration)

struct Spell4001ActiveData {
  float coolDuration = 0, slowDownPercent = 0;
};
RECORD(Spell4001ActiveData, coolDuration, slowDownPercent)

struct Spell4001Data : SpellData {
  Spell4001Data() : SpellData("spellStats.duration active.coolDuration", "passive.freezeRatio%") {}
  std::vector<Spell4001PassiveData> passive;
  std::vector<Spell4001ActiveData> active;
};
RECORD_OF(Spell4001Data, SpellData, passive, active)

// A snow globe: freezes who stands on the ground, and leaves them chilled. Hits on those whom its hero fights may chill
// his target.
class Spell4001 final : public SpellUnitBase {
  void Cast(Vec2 target) override {
    static const EffectLink blizzard("Spells/4001_blizzard");
    ShowAt(blizzard, target, Row().range / 3);
    Sound::Play(SoundConstant::SPELL_4001_APPEAR);
    Touch(target, Radius(), 0.3f, [this](EnemyBase& enemy) { Freeze(enemy); });
  }

  void Freeze(EnemyBase& enemy) {
    if (enemy.GetMoveType() == MoveType::Fly) return;
    auto freeze =
        std::make_shared<EnemyFreezeOverTime>(StatusOverTimeConfig{.creator = *this, .lifeTime = Row().duration});
    freeze->onCompleted = [this, frozen = LifeRef<EnemyBase>(enemy)] {
      const Spell4001ActiveData& row = RowOf(&Spell4001Data::active);
      if (frozen && frozen->IsAlive()) Chill(*frozen, row.coolDuration, row.slowDownPercent);
    };
    enemy.StatusController().AddStatus(std::move(freeze));
  }

  void Chill(Dummy& enemy, float seconds, float slowDownPercent) {
    enemy.StatusController().Add<EnemyColdOverTime>(StatusOverTimeConfig{.creator = *this, .lifeTime = seconds},
                                                    slowDownPercent);
  }

  void OnTargetHurt(const DamageInfo&) override {
    const Spell4001PassiveData& row = RowOf(&Spell4001Data::passive);
    Dummy* target = Hero()->CurrentTarget();
    if (!Random::Game().Chance(row.freezeRatio) || !target || target->mySize >= UnitSize::MiniBoss) return;
    Chill(*target, row.duration, row.slowDownPercent);
  }
};
COMPONENT(Spell4001)

}  // namespace Drevan::Spell
