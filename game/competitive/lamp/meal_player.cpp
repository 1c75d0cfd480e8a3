#include "game/competitive/lamp/meal_player.h"

#include "game/competitive/lamp/kitchen.h"

namespace Drevan {

void MealPlayer::OnUpdate() {
  if (!plan.empty() && DefensiveBuffManager::OfBattle().Buy(plan[next % plan.size()])) next++;
}

}  // namespace Drevan
