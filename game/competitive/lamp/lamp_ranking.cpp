#include "game/competitive/lamp/lamp_ranking.h"

#include "game/competitive/lamp/lamp_choice.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/data/competitive.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"
#include "game/profile/account_data.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_defense_data.h"

namespace Drevan {

using namespace Engine;

void RewardsContainer::ShowContainer() {
  Object().SetActive(true);
  const auto& rows = GameContainer::Instance().Get<DefendModeDataBase>().Get<DefendModeReward>().defendModeRewardDatas;
  rewardDefense->Show(rows, [&rows](ItemRewardDefenseMode& cell, const DefendModeReward::DefendModeRewardData& row) {
    const bool isLast = row.wave == rows.back().wave;
    cell.txtTitle->SetText(std::to_string(row.wave) + (isLast ? "+" : ""));
    cell.gifts->ReturnPool();
    cell.gifts->SetData(row.rewards);
  });
}

// --- the ranking

void ItemRankingHeroDefense::SetData(const Row& row) { Show(row, true); }

void ItemRankingHeroDefense::SetOwn(const Row* row) {
  if (row) return Show(*row, true);
  const AccountData& account = *User().accountData;
  Row own;
  own.Avatar = account.avatarId;
  own.Name = account.userName;
  own.DefensivePoint = UserLamp().defensePointId;
  own.ListOfHeroes = Ranking::OwnTeam();
  Show(own, false);
}

void ItemRankingHeroDefense::Show(const Row& row, bool hasPlace) {
  const bool isLeader = hasPlace && row.Rank >= 0 && row.Rank < 3;
  txtRank->Object().SetActive(!isLeader);
  txtRank->SetText(hasPlace && row.Rank >= 0 ? Ranking::NumberOf(std::int64_t(row.Rank) + 1) : "--");
  imgLeaderRank->Object().SetActive(isLeader);
  if (isLeader)
    imgLeaderRank->SetPicture(ResourceUtils::GetSpriteAtlas("icon_rank_dfp", Format("icon_medals_{0}", row.Rank)));
  imgAvatarBorder->SetPicture(isLeader
                                  ? ResourceUtils::GetSpriteAtlas("icon_rank_dfp", Format("icon_rank_{0}", row.Rank))
                                  : ResourceUtils::GetSpriteAtlas("avatar", "avatar_border"));
  txtName->SetText(Ranking::NameOf(row.Name));
  txtWave->SetText(Ranking::NumberOf(row.WaveCleared));
  const bool hasLamp = GameContainer::Instance().Get<UnitDataBase>().GetDefensivePointData(row.DefensivePoint);
  imgDefensivePoint->SetPicture(LampLook::Icon(hasLamp ? row.DefensivePoint : 8001));
  imgAvatar->SetPicture(ResourceUtils::GetSpriteAvatar(row.Avatar));
  Ranking::ShowTeam(fomations, row.ListOfHeroes);
}

// At the player's own place.
void LeaderboardContainer::ShowContainer() {
  Object().SetActive(true);
  if (own && rows > 0) leaderboard->JumpTo(Ranking::RowOf(*own + 1, rows), 0.5f);
}

void LeaderboardContainer::SetData(const CorvelRankingDefendMode::RankingDefenseOutbound* answer) {
  std::vector<ItemRankingHeroDefense::Row> list;
  if (answer) list = answer->ListRankingData;
  if (list.size() > Ranking::longest) list.resize(Ranking::longest);
  rows = list.size();
  own = answer && answer->RankingData ? std::optional(answer->RankingData->Rank) : std::nullopt;
  leaderboard->Show(list,
                    [](ItemRankingHeroDefense& cell, const ItemRankingHeroDefense::Row& row) { cell.SetData(row); });
  txtNobody->Object().SetActive(list.empty());
  currentRanking->SetOwn(answer && answer->RankingData ? &*answer->RankingData : nullptr);
}

}  // namespace Drevan
