#pragma once

#include "engine/motion/cutout.h"

namespace Engine::Cutout {

// The motions of an archetype, with those of the archetype that it is like. Throws a FileError.
Motions ReadMotions(const std::string& folder, std::string_view archetype);

}  // namespace Engine::Cutout
