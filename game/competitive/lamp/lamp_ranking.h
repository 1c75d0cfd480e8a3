#pragma once

#include <optional>

#include "engine/widgets/list_view.h"
#include "game/competitive/ranking.h"
#include "game/core/ui/tabs.h"
#include "game/kit/reward_cells.h"
#include "game/online/server_client.h"

namespace Drevan {

// A wave and its gifts.
class ItemRewardDefenseMode final : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> txtTitle;
  Engine::Ref<Engine::SceneObject> panelReward;
  std::optional<GridReward> gifts;
  void OnCreate() override { gifts.emplace(*panelReward); }
};
COMPONENT(ItemRewardDefenseMode, txtTitle, panelReward)

class RewardsContainer final : public TabPage {
 public:
  Engine::Ref<Engine::ListView> rewardDefense;

  void ShowContainer() override;
};
COMPONENT(RewardsContainer, rewardDefense)

// Somebody who kept the lamp on.
class ItemRankingHeroDefense final : public Engine::Component {
 public:
  using Row = CorvelRankingDefendMode::RankingDefense;

  Engine::Ref<Engine::Label> txtRank, txtName, txtWave;
  Engine::Ref<Engine::Image> imgAvatar, imgAvatarBorder, imgDefensivePoint, imgLeaderRank;
  std::vector<Engine::Ref<HeroBarCellTopPlayerView>> fomations;

  void SetData(const Row& row);
  void SetOwn(const Row* row);  // none: the player has no place yet

 private:
  void Show(const Row& row, bool hasPlace);
};
COMPONENT(ItemRankingHeroDefense, txtRank, txtName, txtWave, imgAvatar, imgAvatarBorder, imgDefensivePoint,
          imgLeaderRank, fomations)

class LeaderboardContainer final : public TabPage {
 public:
  Engine::Ref<Engine::ListView> leaderboard;
  Engine::Ref<Engine::Label> txtNobody;
  Engine::Ref<ItemRankingHeroDefense> currentRanking;

  // None before the server has answered.
  void SetData(const CorvelRankingDefendMode::RankingDefenseOutbound* answer);
  void ShowContainer() override;

 private:
  std::size_t rows = 0;
  std::optional<int> own;  // the player's rank, from 0
};
COMPONENT(LeaderboardContainer, leaderboard, txtNobody, currentRanking)

}  // namespace Drevan
