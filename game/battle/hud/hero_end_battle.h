#pragma once

#include "engine/time/routine.h"
#include "engine/widgets/widget.h"
#include "game/battle/flow/game_play_controller_base.h"

namespace Drevan {

// What a hero has learned in a battle: his bar fills, and his level climbs. All of it in real time.
class HeroEndBattle : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> heroAvatar, expBar, runBar;  // the last shows where the bar is going
  Engine::Ref<Engine::Label> lbLevel;
  Engine::Ref<Engine::SceneObject> upArrow, badgeLevel, upEffect;

  // For a hero of the player's. `gained`: none when the battle taught him nothing.
  void Init(int heroId, const GamePlayControllerBase::HeroExp* gained);
  // A card for each of the battle's heroes that the player owns, at his place.
  static void ShowAll(const std::vector<Engine::Ref<HeroEndBattle>>& cards,
                      const Engine::Dict<int, GamePlayControllerBase::HeroExp>& gained);

 private:
  Engine::Routine Fill(GamePlayControllerBase::HeroExp gained, int level);
  Engine::RoutineHandle filling;
};
COMPONENT(HeroEndBattle, heroAvatar, expBar, runBar, lbLevel, upArrow, badgeLevel, upEffect)

}  // namespace Drevan
