#pragma once

#include "engine/base/ref.h"
#include "game/battle/flow/battle_spells.h"
#include "game/battle/spells/spell_unit.h"

namespace Drevan {

// The spells of the running battle: those of its heroes, in their order, and at last the one that an advert gave.
class SpellBook final : public BattleSpells {
 public:
  static SpellBook& Instance();
  std::vector<Spell::SpellUnitBase*> Spells() const;
  Spell::SpellUnitBase* Find(int spellId) const;  // none when nobody carries it

  void Bring() override;
  void Reset() override;

 private:
  void BringExtra();
  std::vector<Engine::Ref<Spell::SpellUnitBase>> spells;
};

}  // namespace Drevan
