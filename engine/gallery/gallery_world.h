#pragma once

namespace Engine::Gallery {

// The scene "gallery_world": figures that walk through ranges, whose contacts are drawn as circles.
void InstallWorld();

}  // namespace Engine::Gallery
