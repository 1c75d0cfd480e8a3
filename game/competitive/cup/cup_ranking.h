#pragma once

#include <optional>

#include "engine/widgets/list_view.h"
#include "game/competitive/ranking.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/ui/tabs.h"

namespace Drevan {

int CupMedal(int rank, std::int64_t rating);  // of a place, or of a rating below all places; -1: none
Engine::Picture CupTower(std::size_t place);  // of those that are built there

struct LeaderboardArenaWindowProperties {
  using Row = CorvelTournamentMode::RankingTournament;
  std::vector<Row> listSeason, listTopPlayer;
  std::optional<Row> myRankSeason, myRankTopPlayer;
};
SCREEN(popup_leaderboard_top_player, LeaderboardArenaWindowProperties)

// A Keeper of the ranking. A tap folds out the towers.
class ItemRankingTournament final : public Engine::Component {
 public:
  using Row = CorvelTournamentMode::RankingTournament;
  static constexpr float height = 145, openHeight = 275;

  Engine::Ref<Engine::Widget> background;
  Engine::Ref<Engine::Label> txtRank, txtName, txtWaves, txtScore;
  Engine::Ref<Engine::Image> iconMedal, avatar, arrow;
  std::vector<Engine::Ref<HeroBarCellTopPlayerView>> heroes;
  std::vector<Engine::Ref<Engine::SceneObject>> towers;
  Engine::Ref<Engine::SceneObject> towerGroup;
  Engine::Ref<Engine::Button> btnRow;

  void SetData(const Row& row, int rank, bool isOpen, std::function<void()> onClick);
};
COMPONENT(ItemRankingTournament, background, txtRank, txtName, txtWaves, txtScore, iconMedal, avatar, arrow, heroes,
          towers, towerGroup, btnRow)

// This season's ranking, and the best of all seasons.
class LeaderboardTournamentWindow final : public AWindowController<LeaderboardArenaWindowProperties>,
                                          public IUpdateTabBarChanged,
                                          public Engine::ListSource {
 public:
  Engine::Ref<Engine::Label> txtTitle, txtNobody;
  Engine::Ref<TabsManager> tabsManager;
  Engine::Ref<Engine::ListView> scroller;
  Engine::Ref<ItemRankingTournament> myRank;

  void OnTabBarChanged(int indexActive) override;

  int CellCount(Engine::ListView& list) override;
  float CellSize(Engine::ListView& list, int index) override;
  Engine::SceneObject& GetCell(Engine::ListView& list, int index) override;

 protected:
  void OnPropertiesSet() override;

 private:
  using Row = ItemRankingTournament::Row;
  const std::vector<Row>& Rows() const;
  const std::optional<Row>& Own() const;
  int RankOf(const Row& row) const { return tab == 1 ? row.RankTopPlayer : row.RankSeason; }
  void ShowOwn();

  int tab = 0, opened = -1;
  bool isOwnOpen = false;
};
COMPONENT(LeaderboardTournamentWindow, txtTitle, txtNobody, tabsManager, scroller, myRank)

}  // namespace Drevan
