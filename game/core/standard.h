#pragma once

// Compiled once for all rooms of the game, which want hardly less. Headers of engine/base, object and record only: of
// these CMakeLists.txt knows when they change.
#include "engine/base/standard.h"
#include "engine/object/scene_object.h"
#include "engine/record/record.h"
