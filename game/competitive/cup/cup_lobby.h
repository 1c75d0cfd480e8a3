#pragma once

#include <optional>

#include "game/competitive/cup/cup_team.h"
#include "game/core/ui/back_key.h"
#include "game/core/ui/small_widgets.h"
#include "game/kit/small_widgets.h"
#include "game/online/server_client.h"

namespace Drevan {

// The Lantern Cup before a run: the own medal, the season's clock, the ways to all that belongs to it, and behind Get
// Ready the team. It asks the server for the season each time that it opens.
class TournamentLobbyWindow final : public AWindowController<>, public Corvel::UIFramework::AnswersBackKey {
 public:
  Engine::Ref<Engine::SceneObject> lobby1, lobby2, testTool;
  Engine::Ref<PanelBanBuffNerfInfo> panelInfo;
  Engine::Ref<TimeCountDownUi> timeSeason;
  Engine::Ref<TimeRemainUi> timeTicket;
  Engine::Ref<Engine::Image> iconMedal;
  Engine::Ref<Engine::Label> txtTitle, txtMedal, txtRank, txtUnrank;
  Engine::Ref<Engine::Button> btnClose, btnLeaderboard, btnReward, btnShop, btnHero, btnInfo, btnEnter;

  void OnBackKey() override;
  void OnUpdate() override;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  using Ranking = CorvelTournamentMode::RankingOutbound;

  void Ask();
  void OnLoadRankingResult(const Ranking& answer);
  void OnLoadRewardStatusResult(const CorvelTournamentMode::SeasonRewardState& state);
  void ShowUi();
  void ShowRank();
  void ShowTickets();
  void ShowRules() const;
  void HandleOnEnd();
  Engine::Routine LeaveSoon();
  void CloseClick();

  std::optional<ServerClient> server;
  std::optional<Ranking> currDataRanking;
};
COMPONENT(TournamentLobbyWindow, lobby1, lobby2, testTool, panelInfo, timeSeason, timeTicket, iconMedal, txtTitle,
          txtMedal, txtRank, txtUnrank, btnClose, btnLeaderboard, btnReward, btnShop, btnHero, btnInfo, btnEnter)

}  // namespace Drevan
