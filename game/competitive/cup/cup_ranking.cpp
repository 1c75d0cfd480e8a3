#include "game/competitive/cup/cup_ranking.h"

#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/competitive.h"
#include "game/data/game_container.h"
#include "game/data/table_texts.h"
#include "game/localization_catalogue/playable_mode.h"
#include "game/profile/account_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

using namespace Engine;

int CupMedal(int rank, std::int64_t rating) {
  const int medal = Ultilities::GetRankTournamentId(rank);
  return medal >= 0 ? medal : Ultilities::GetRankingTournamentByElo(rating);
}

Picture CupTower(std::size_t place) {
  const std::vector<int> towers = GameContainer::Instance().GetTournamentData().GetTowerIds();
  if (place >= towers.size()) return {};
  return ResourceUtils::GetSpriteAtlas("avatar_tower", Format("tower_{0}", towers[place]));
}

// --- a row

void ItemRankingTournament::SetData(const Row& row, int rank, bool isOpen, std::function<void()> onClick) {
  txtRank->SetText(rank < 1 ? "--" : Ranking::NumberOf(rank));
  txtName->SetText(Ranking::NameOf(row.Name));
  txtWaves->SetText(Ranking::NumberOf(row.WaveCleared));
  txtScore->SetText(Ranking::NumberOf(row.CreepCleared));
  avatar->SetPicture(ResourceUtils::GetSpriteAvatar(row.Avatar));
  const int medal = CupMedal(rank, row.CreepCleared);
  iconMedal->Object().SetActive(medal >= 0);
  if (medal >= 0) iconMedal->SetPicture(ResourceUtils::GetRankIconSmallTournament(medal));
  Ranking::ShowTeam(heroes, row.ListOfHeroes);
  for (std::size_t i = 0; i < towers.size(); i++) towers[i]->Child("icon")->Get<Image>()->SetPicture(CupTower(i));
  towerGroup->SetActive(isOpen);
  arrow->Object().SetLocalRotation(isOpen ? 180 : 0);
  const float now = isOpen ? openHeight : height;
  Get<Widget>()->SetSize({Get<Widget>()->Size().x, now});
  background->SetSize({background->Size().x, now - 8});
  btnRow->onClick.Set(this, std::move(onClick));
}

// --- the lists

void LeaderboardTournamentWindow::OnPropertiesSet() { tabsManager->InitTabManager(this, 0); }

const std::vector<ItemRankingTournament::Row>& LeaderboardTournamentWindow::Rows() const {
  return tab == 1 ? Properties().listTopPlayer : Properties().listSeason;
}

void LeaderboardTournamentWindow::OnTabBarChanged(int indexActive) {
  tab = indexActive, opened = -1, isOwnOpen = false;
  txtTitle->SetText(tab == 1 ? L::playable_mode::hall_of_fame_txt() : L::playable_mode::season_rank_txt());
  txtNobody->Object().SetActive(Rows().empty());
  scroller->GetSource() ? scroller->Reload() : scroller->SetSource(this);
  if (const auto& own = Own(); own && !Rows().empty())
    scroller->JumpTo(Ranking::RowOf(RankOf(*own), Rows().size()), 0.5f);
  ShowOwn();
}

const std::optional<ItemRankingTournament::Row>& LeaderboardTournamentWindow::Own() const {
  return tab == 1 ? Properties().myRankTopPlayer : Properties().myRankSeason;
}

void LeaderboardTournamentWindow::ShowOwn() {
  const auto& own = Own();
  Row row = own.value_or(Row());
  if (!own) {
    const AccountData& account = *User().accountData;
    row.Avatar = account.avatarId;
    row.Name = account.userName;
    row.ListOfHeroes = Ranking::OwnTeam();
    row.RankSeason = row.RankTopPlayer = -1;
  }
  myRank->SetData(row, RankOf(row), isOwnOpen, [this] {
    isOwnOpen = !isOwnOpen;
    ShowOwn();
  });
}

int LeaderboardTournamentWindow::CellCount(ListView&) { return int(std::min(Rows().size(), Ranking::longest)); }

float LeaderboardTournamentWindow::CellSize(ListView&, int index) {
  return index == opened ? ItemRankingTournament::openHeight : ItemRankingTournament::height;
}

SceneObject& LeaderboardTournamentWindow::GetCell(ListView& list, int index) {
  auto& cell = list.Take<ItemRankingTournament>();
  const Row& row = Rows()[std::size_t(index)];
  cell.SetData(row, RankOf(row), index == opened, [this, index] {
    opened = opened == index ? -1 : index;
    scroller->Reload();
    scroller->JumpTo(index);
  });
  return cell.Object();
}

}  // namespace Drevan
