#pragma once

#include "game/competitive/lamp/lamp_choice.h"
#include "game/competitive/lamp/lamp_ranking.h"
#include "game/competitive/team_picker.h"
#include "game/core/ui/screen.h"
#include "game/core/ui/small_widgets.h"
#include "game/data/reward_properties.h"
#include "game/menu/stage/hero_slots.h"

namespace Drevan {

struct AdRequest;

// The season: its clock, the best night so far, and the medal for it.
class InfoSeasonDefenseModeController final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> rankIcon, timeProgress;
  Engine::Ref<Engine::Label> txtBestScore;
  Engine::Ref<TimeRemainUi> timeCountdown;

  void SetData(int rank, int bestScore);  // ranks count from 0; -1: none

 private:
  void HandleEndSeason();
};
COMPONENT(InfoSeasonDefenseModeController, rankIcon, timeProgress, txtBestScore, timeCountdown)

// The next wave that brings something, and a look at all that it takes to get there.
class PreviewRewardController final : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtTitle;
  Engine::Ref<Engine::Button> btnView;

  void SetData(int currWaveCleared);
  void OnCreate() override;

 private:
  std::vector<Reward> rewards;
};
COMPONENT(PreviewRewardController, txtTitle, btnView)

class PreviewRewardDefendModeWindow final : public AWindowController<MultiRewardWindowProperties> {
 public:
  Engine::Ref<Engine::SceneObject> grid;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  std::optional<GridReward> gridReward;
};
COMPONENT(PreviewRewardDefendModeWindow, grid)

// A place beside the lamp.
class ItemHeroSelectedDefense final : public CampaignInfo::HeroSelect::HeroSelectedView {
 public:
  Engine::Ref<Engine::Button> itemButton;
};
COMPONENT_OF(ItemHeroSelectedDefense, CampaignInfo::HeroSelect::HeroSelectedView, itemButton)

// The five who guard it.
class HeroSelectedDefenseModeController final : public Engine::Component {
 public:
  static constexpr int places = 5;
  std::vector<Engine::Ref<ItemHeroSelectedDefense>> uiList;

  static std::vector<HeroSelectedData> Saved();  // the campaign's team stands in for none
  void SetInfo(const std::vector<HeroSelectedData>& team);

  void OnCreate() override;
};
COMPONENT(HeroSelectedDefenseModeController, uiList)

class SelectHeroDefendModeWindow final : public AWindowController<> {
 public:
  Engine::Ref<Engine::Label> txtTip;
  Engine::Ref<Engine::Button> btnAppy, btnAppyDisable;
  Engine::Ref<Engine::ListView> heroBar;
  Engine::Ref<HeroSelectedDefenseModeController> heroSelectedBar;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void Show();
  void ApplyFormation();
  TeamPicker picker{HeroSelectedDefenseModeController::places, TeamPicker::Gap::Closes};
};
COMPONENT(SelectHeroDefendModeWindow, txtTip, btnAppy, btnAppyDisable, heroBar, heroSelectedBar)

// Where, which lamp, who: and then through the night.
class LobbyContainer final : public TabPage {
 public:
  Engine::Ref<Engine::Button> startButton, watchAdsButton;
  Engine::Ref<Engine::Label> txtNameMap, txtTicketRemain, txtTurnWatchAds;
  Engine::Ref<Engine::Image> mapCover;
  Engine::Ref<TimeRemainUi> timeRemainReset;
  Engine::Ref<InfoSeasonDefenseModeController> infoSeason;
  Engine::Ref<HeroSelectedDefenseModeController> heroSelected;
  Engine::Ref<DefensivePointSelectedController> defensivePointSelected;
  Engine::Ref<PreviewRewardController> previewReward;

  // None before the server has answered.
  void SetUserDataServer(const CorvelRankingDefendMode::RankingDefenseOutbound* answer);
  void ShowContainer() override;

  void OnCreate() override;

 private:
  void ShowUi();
  void ShowUiBottom();
  bool HasTeam() const;  // or says what is missing
  void StartClick();
  void WatchAdsClick();
  void GoToGamePlay();

  int rank = -1, best = 0;
};
COMPONENT(LobbyContainer, startButton, watchAdsButton, txtNameMap, txtTicketRemain, txtTurnWatchAds, mapCover,
          timeRemainReset, infoSeason, heroSelected, defensivePointSelected, previewReward)

// Keep the Lamp On, before a battle: the lobby, what waves bring, and the season's ranking. Each opening asks the
// server for that anew.
class HeroDefendModeScene final : public AWindowController<>, public IUpdateTabBarChanged {
 public:
  Engine::Ref<Engine::Label> titleDefendMode;
  Engine::Ref<Engine::Button> buttonClose, helpButton;
  Engine::Ref<TabsManager> tabsManager;
  std::vector<Engine::Ref<TabContainer>> tabContainers;

  void OnTabBarChanged(int indexActive) override;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void GetDataServer();

  std::optional<ServerClient> server;
  std::optional<CorvelRankingDefendMode::RankingDefenseOutbound> ranking;
};
COMPONENT(HeroDefendModeScene, titleDefendMode, buttonClose, helpButton, tabsManager, tabContainers)

SCREEN(hero_defend_select_hero)

SCREEN(popup_preview_reward_defense_mode, MultiRewardWindowProperties)

}  // namespace Drevan
