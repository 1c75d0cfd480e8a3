#pragma once

#include <optional>

#include "engine/widgets/controls.h"
#include "game/battle/hud/battle_window.h"
#include "game/battle/hud/hero_end_battle.h"
#include "game/core/ui/back_key.h"
#include "game/core/ui/screen.h"
#include "game/kit/reward_cells.h"

namespace Drevan {

// The window of a battle for a lamp: its health, and how many waves it has burned. A sign at the lamp tells when a meal
// can be bought there.
class DefenseModeGamePlayWindow final : public GamePlayWindowCommon {
 public:
  void OnUpdate() override;

 protected:
  void OnPropertiesSet() override;
  std::string WaveText(const CallWave& waves) const override;

 private:
  Engine::Ref<Engine::SceneObject> sign;
  std::int64_t gold = -1;
};
COMPONENT_OF(DefenseModeGamePlayWindow, GamePlayWindowCommon)

// A lamp has fallen. What it brought has been paid already.
struct HeroDefenseResultWindowProperties {
  int mapId = 0, modeId = 0, wave = 0;
  std::vector<Reward> rewards;
  Engine::Dict<int, GamePlayControllerBase::HeroExp> infoAddHeroExp;
};
SCREEN(hero_defense_result, HeroDefenseResultWindowProperties)

class HeroDefenseResultWindowController final : public AWindowController<HeroDefenseResultWindowProperties>,
                                                public Corvel::UIFramework::AnswersBackKey {
 public:
  Engine::Ref<Engine::SceneObject> grid;
  Engine::Ref<Engine::Image> imgLamp;  // that they guarded
  Engine::Ref<Engine::Button> backToLobbyBtn;
  Engine::Ref<Engine::Label> highestScoreTxt, newRecordTxt, currentScoreTxt, rewardTxt, tipTxt;
  std::vector<Engine::Ref<HeroEndBattle>> heroesEndBattle;

  void OnBackKey() override { backToLobbyBtn->Click(); }

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  std::string Tip() const;  // what to try next
  void PlayAnimation();
  void TellOutOfTrials();

  std::optional<GridReward> gridReward;
};
COMPONENT(HeroDefenseResultWindowController, grid, imgLamp, backToLobbyBtn, highestScoreTxt, newRecordTxt,
          currentScoreTxt, rewardTxt, tipTxt, heroesEndBattle)

struct DefensiveBuffWindowProperties {};

// A meal of the kitchen.
class DefensiveBuffItemUI final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> buffIcon;
  Engine::Ref<Engine::Label> countText, descriptionText, priceText, buffNameText;
  Engine::Ref<Engine::Button> buyButton;
};
SCREEN(popup_buff_dsp, DefensiveBuffWindowProperties)
COMPONENT(DefensiveBuffItemUI, buffIcon, countText, descriptionText, priceText, buffNameText, buyButton)

// The kitchen is open: the battle waits.
class DefensiveBuffWindowController final : public AWindowController<DefensiveBuffWindowProperties> {
 public:
  Engine::Ref<Engine::SceneObject> container;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  void OnPropertiesSet() override { Refresh(); }

 private:
  void Refresh();
};
COMPONENT(DefensiveBuffWindowController, container)

}  // namespace Drevan
