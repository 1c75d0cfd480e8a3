#pragma once

#include "engine/effects/running.h"

namespace Engine::Effects {

// The effects of the app package, each read when it is first asked for.
class Recipes {
 public:
  static void Open(std::string folder);  // else assets/Effects

  // "Tower/2001_archer_impact". "Hero/1002_03_archer_impact" is the plain one in the colours of skin 3 of unit 1002.
  // None for an unknown one, logged once.
  static const Recipe* Find(std::string_view name);

  // Sprites name their pictures by their place in this list of addresses.
  static const std::vector<std::string>& Pictures();

  // For the content check: every effect's name; and what is wrong with them.
  static std::vector<std::string> Names();
  static std::vector<std::string> Check();
};

}  // namespace Engine::Effects
