#pragma once

#include <span>

namespace Drevan {

class Dummy;

// Takes a living unit off the map at one gulp. It ends in its usual death, once: a hero comes back after his time, a
// soldier when his tower lets him. An enemy has left the battle, and nobody is paid for it.
void Swallow(Dummy& victim);

// Whom something hungry takes of those who are there: any hero, else a soldier who holds a road for his tower, each
// tower's with the same chance. None when there are neither.
Dummy* ChoosePrey(std::span<Dummy* const> there);

}  // namespace Drevan
