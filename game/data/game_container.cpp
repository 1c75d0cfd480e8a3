#include "game/data/game_container.h"

namespace Drevan {

GameContainer& GameContainer::Instance() {
  static GameContainer& instance = *new GameContainer;
  return instance;
}

}  // namespace Drevan
