#pragma once

#include "engine/widgets/controls.h"
#include "game/core/game_config.h"
#include "game/data/reward.h"

namespace Drevan {

// How much the player has of one currency, or of one kind of spell scraps. Its layout says which.
class GameCurrencyData : public Engine::Component {
 public:
  static constexpr int StarsOfWorld = GameConfig::NUMBER_STAGE_WORLD_1 * GameConfig::MaxNumberStarNormal;  // in a mode

  Engine::Ref<Engine::Image> iconCurrency;
  Engine::Ref<Engine::Label> lbQuantity;
  Engine::Ref<Engine::Button> infoButton, buttonPlus;
  Reward data;
  bool compareWithTotal = false;  // "24/30", where there is a most

  void ShowCurrencyQuantity();
  void UpdateCurrencyQuantity() { ShowCurrencyQuantity(); }
  static int GetCollectedStars(int modeId);  // in the current world

  void OnCreate() override;
  void OnEnable() override { ShowCurrencyQuantity(); }

 private:
  void ButtonPlusOnClick();
  void ShowInfoPopup();
};
COMPONENT(GameCurrencyData, iconCurrency, lbQuantity, infoButton, buttonPlus, data, compareWithTotal)

}  // namespace Drevan
