#pragma once

#include "engine/sound/synth.h"

namespace Engine::Synth {

// Reads a recipe; tools/sound/README.md explains the format. Throws a FileError that says what is wrong where.
Recipe ReadRecipe(const std::string& file);

}  // namespace Engine::Synth
