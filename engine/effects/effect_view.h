#pragma once

#include "engine/draw/draw_list.h"
#include "engine/effects/running.h"

namespace Engine::Effects {

// Draws what an effect has in this plane; Around never comes, those copies are behind or in front. `place` leads from
// the pixels of the world to those of the window.
void Draw(const Running& effect, Plane plane, DrawList& list, const Affine& place, const Engine::Look& look = {});

// How a unit looks on which an effect sits.
Engine::Look Flashed(const Engine::Look& look, const Flash& flash);

}  // namespace Engine::Effects
