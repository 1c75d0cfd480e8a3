#include "game/competitive/cup/cup_windows.h"

#include "game/battle/flow/call_wave.h"
#include "game/battle/hud/leave_battle.h"
#include "game/battle/hud/tower_spots.h"
#include "game/competitive/cup/cup_battle.h"
#include "game/competitive/cup/cup_team.h"
#include "game/core/play_time.h"
#include "game/kit/home_ahead.h"
#include "game/kit/tips.h"
#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/playable_mode.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"
#include "game/profile/user_tournament_data.h"
#include "game/screens/modes.h"

namespace Drevan {

void TournamentGamePlayWindowController::OnPropertiesSet() {
  GamePlayWindowCommon::OnPropertiesSet();
  shown = -1;
  PlayAmbienceMusic();
}

void TournamentGamePlayWindowController::OnUpdate() {
  GamePlayWindowCommon::OnUpdate();
  const auto* battle = dynamic_cast<const TournamentGamePlayController*>(GamePlayControllerBase::Instance());
  if (battle && std::exchange(shown, battle->Score()) != battle->Score()) scoreTxt->SetText(std::to_string(shown));
}

std::string TournamentGamePlayWindowController::WaveText(const CallWave& waves) const {
  return std::to_string(waves.waveChanged.Value());
}

void TournamentResultWindowController::AddListeners() {
  backToLobbyBtn->onClick.Add(this, [] { LeaveBattleTo(ScreenIds::tournament_lobby); });
  DrawHomeAhead(*this);
  InTransitionFinished.Add(this, [this](auto&) { HeroEndBattle::ShowAll(heroesEndBattle, {}); });
  OutTransitionFinished.Add(this, [](auto&) { GoOnAfterResult(); });
}

void TournamentResultWindowController::OnPropertiesSet() {
  for (const auto& card : heroesEndBattle) card->Object().SetActive(false);
  scoreTxt->SetText(Format("{0} {1}", L::gameplay::score(), Properties().score));
  newRecord->SetActive(Properties().isNewRecord);
  tipTxt->SetText(Properties().isLate ? L::playable_mode::cup_late_txt() : Tip());
  TellPlayTime(true);
}

// By what this run lacked; otherwise how far the best one still is.
std::string TournamentResultWindowController::Tip() const {
  namespace Text = L::playable_mode;
  if (const std::int64_t gold = GoldLeftOver()) return Text::cup_tip_gold_txt(gold);
  const int owned = UserHeroes().NumberHeroUnlocked();
  if (int(BattleEntry::heroList.size()) < std::min(owned, TournamentSelectHeroWindowController::MaxSlot))
    return Text::cup_tip_team_txt();
  const int best = UserCup().tournamentScore;
  if (!Properties().isNewRecord) return Text::cup_tip_best_txt(best, best + 1 - Properties().score);
  std::vector<std::string> tips = {Text::cup_tip_lessons_txt(), Text::cup_tip_points_txt(), Text::cup_tip_again_txt(),
                                   Text::cup_tip_spots_txt()};
  if (!UserCup().CanBuffHeroes()) tips.insert(tips.end(), {Text::cup_tip_favoured_txt(), Text::cup_tip_others_txt()});
  return AnyOf(tips);
}

}  // namespace Drevan
