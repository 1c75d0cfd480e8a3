#include "game/online/cup_season.h"

#include "engine/events/events.h"
#include "game/core/event_ids.h"
#include "game/core/events/game_play_event.h"
#include "game/core/time/time_manager.h"
#include "game/data/game_container.h"
#include "game/data/season_events.h"
#include "game/data/shop.h"
#include "game/data/tables.h"
#include "game/profile/user_data.h"
#include "game/profile/user_tournament_data.h"

namespace Drevan {

bool CupSeason::TakeRules(const CorvelTournamentMode::TournamentInfoOutbound& info, Goods renewed) {
  UserTournamentData& user = UserCup();
  const bool isNew = user.GetSeasonId() != info.Season;
  if (isNew) {
    std::vector<int> favoured;
    for (int hero : info.HeroBuffIds)
      if (GameContainer::Instance().GetHeroData(hero) && favoured.size() < 2) favoured.push_back(hero);
    user.SetTournamentMapId(info.MapId);
    user.SetListHeroBuff(favoured);
    user.buffStatId = info.StatBuffId;
    user.buffStatIdPrev = 0;
    user.tournamentScore = 0;  // each season has a map of its own
    if (renewed == Goods::EachSeason || user.heroShop != info.HeroShop) {
      user.heroShop = GameContainer::Instance().GetHeroData(info.HeroShop) ? info.HeroShop : 1004;
      user.shopUserData.CreateNewSeasonItems(ShopTable<ShopTournamentData>(), info.Season);
    }
    user.SetTournamentSeasonId(info.Season);
  }
  user.spellBanId = info.StatBanId;
  user.heroNerfId = info.HeroNerfId;
  user.nerfStatId = info.StatNerfId;
  user.towerBanId = info.TowerBanId;
  if (isNew) Engine::Events::Emit(GamePlayEvent::OnChangeHeroBuffTournament);
  return isNew;
}

void CupSeason::TakeTimes(const CorvelUtils::EventTimeOutbound& events) {
  if (!events.EventTimes) return;
  constexpr std::int64_t longest = 366 * 86400;
  const std::int64_t now = TimeManager::NowInSeconds();
  for (const CorvelUtils::EventTime& event : *events.EventTimes) {
    const std::int64_t start = event.StartTime / 1000, end = event.EndTime / 1000;
    if (event.EventType != EventIds::TOURNAMENT_EVENT || end <= now || end > now + longest) continue;
    UserCup().startTime = start;
    UserCup().endTime = end;
  }
}

void CupSeason::End() {
  UserCup().SetProssingResetSeason();
  UserCup().endTime = 0;  // until the server tells the next one
  Engine::Events::Emit(GamePlayEvent::OnNewSeasonTournament);
}

bool CupSeason::TakeReward(const CorvelTournamentMode::SeasonRewardState& state) {
  constexpr int waits = 1;
  UserTournamentData& user = UserCup();
  user.prevRank = state.rankingOrder;
  user.prevElo = state.previousElo;
  user.prevSeason = state.previousSeason;
  user.isClaimedReward = state.rewardStatus != waits || user.paidSeason == state.previousSeason;
  return !user.isClaimedReward;
}

}  // namespace Drevan
