#include "engine/base/random.h"
#include "engine/sound/sound.h"
#include "game/battle/spells/spell_unit.h"
#include "game/battle/units/contact/damage_box.h"
#include "game/core/assets/sound_constant.h"

namespace Drevan::Spell {

using namespace Engine;

struct Spell4003PassiveData {
  int level = 0;
  float explosionRatio = 0, damage = 0, radius = 0;
};
RECORD(Spell4003PassiveData, level, explosionRatio, damage, radius)

struct Spell4003Data : SpellData {
  Spell4003Data() : SpellData("spellStats.damage", "passive.explosionRatio% passive.damage") {}
  std::vector<Spell4003PassiveData> passive;
};
RECORD_OF(Spell4003Data, SpellData, passive)

// Something hot falls from the sky. Who hits its hero may find that he answers with a blast.
class Spell4003 final : public SpellUnitBase {
  void Cast(Vec2 target) override {
    static const EffectLink blast("Spells/4003_blast_spirit");
    ShowAt(blast, target, Row().range);
    AreaHit{.radius = Radius(), .time = 0.25f, .delayTime = 0.55f}.Strike(
        *this, target, {.isAoe = true, .damage = Power(Row().damage)});
    Run(PlaySoundDelay());
  }

  static Routine PlaySoundDelay() {
    co_await Wait(0.35f);
    Sound::Play(SoundConstant::SPIRIT_EXPLOSION);
  }

  void OnHeroHurt(const DamageInfo& hit) override {
    if (!Random::Game().Chance(RowOf(&Spell4003Data::passive).explosionRatio)) return;
    Run(Answer());
    if (Unit* attacker = hit.creator.Get()) OnSkillPassive(*this, *attacker);
  }

  // It goes with him until it bursts.
  Routine Answer() {
    static const EffectLink blast("Spells/4003_blast_spirit_passive");
    blast.Show({}, &Hero()->Object());
    Sound::Play(SoundConstant::HERO_1001_PASSIVE_1);
    co_await Wait(0.2f);
    const Spell4003PassiveData& row = RowOf(&Spell4003Data::passive);
    if (Hero())
      AreaHit{.radius = row.radius, .time = 0.25f}.Strike(*this, Hero()->Place(),
                                                          {.isAoe = true, .damage = Power(row.damage)});
  }
};
COMPONENT(Spell4003)

}  // namespace Drevan::Spell
