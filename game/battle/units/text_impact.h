#pragma once

namespace Drevan {

class Unit;

enum class TextImpactType { KO = 1 };

// A short word that pops up above a unit, and stays for its second whatever becomes of him.
struct TextImpactController {
  static void Generate(TextImpactType type, const Unit& owner);
};

}  // namespace Drevan
