#pragma once

#include <functional>
#include <string>

#include "engine/draw/pictures.h"

// The two ways to fight beside the campaign: hero defense and the tournament. A stage of the first world opens each.
namespace Drevan::Modes {

// Tells the player why not, if it can't be.
void OpenHeroDefense();
void OpenTournament();
void OpenTournamentShop();

// That there is something new, and the way there.
void Tell(const std::string& name, Engine::Picture icon, std::function<void()> go);
// Tells once of a mode that is open now; of one at a time. False: there is nothing new.
bool Announce(Engine::Picture heroDefenseIcon, Engine::Picture arenaIcon);

}  // namespace Drevan::Modes
