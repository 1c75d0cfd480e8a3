#pragma once

namespace Engine::Gallery {

// Makes the scene "gallery" known: every widget in its states, and a popup and a toast to open.
void Install();

}  // namespace Engine::Gallery
