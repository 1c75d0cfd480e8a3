#pragma once

namespace Drevan::Spell {

// What the player's progress has opened.
struct UnlockFeatureUtilities {
  static constexpr int SPELL_AVAILABLE_AT_STAGE_ID = 5, RUNE_AVAILABLE_AT_STAGE_ID = 7;  // stages won before

  static bool IsSpellAvailable();
  static bool IsRuneAvailable();
  static bool IsCanClaimHero1003Free();
};

}  // namespace Drevan::Spell
