#pragma once

// What the program tells the sounds, and nobody else.
namespace Engine::Sound {

// While the game's time stands still, the loops of a battle are silent; then they go on.
void StopTime(bool stands);
// All that is heard waits for as long as nobody sees the game, and blows that fall meanwhile are never heard.
void SetPaused(bool paused);

}  // namespace Engine::Sound
