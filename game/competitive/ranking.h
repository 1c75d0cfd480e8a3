#pragma once

#include "engine/widgets/widget.h"
#include "wire/models.h"

namespace Drevan {

// A hero of somebody's team in a ranking.
class HeroBarCellTopPlayerView final : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> iconHero;
  Engine::Ref<Engine::Label> txtLevel;
};
COMPONENT(HeroBarCellTopPlayerView, iconHero, txtLevel)

// What rankings share. Their rows come from strangers.
struct Ranking {
  using Heroes = std::vector<CorvelRankingDefendMode::HeroUseDefend>;

  static constexpr std::size_t longest = 200;    // list that is shown
  static int RowOf(int rank, std::size_t rows);  // where it opens: at one's own place, counted from 1, or the nearest

  static std::string NameOf(const std::string& written);  // without markup, and no longer than its place
  static std::string NumberOf(std::int64_t value);
  // Heroes whom this game doesn't know are left out.
  static void ShowTeam(const std::vector<Engine::Ref<HeroBarCellTopPlayerView>>& cells, const Heroes& heroes);
  static Heroes OwnTeam();  // the campaign's
};

}  // namespace Drevan
