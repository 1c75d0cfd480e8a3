#include "game/battle/flow/play_time.h"

#include "engine/events/events.h"
#include "game/core/battle_entry.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

void TellPlayTime(bool isOver) {
  const EventName& event = BattleEntry::gameMode == GameMode::CampaignMode ? GamePlayEvent::OnReachedOnlineInCampaign
                           : BattleEntry::gameMode == GameMode::DefenseMode
                               ? GamePlayEvent::OnReachedOnlineInHeroDefend
                               : GamePlayEvent::OnReachedOnlineInTournament;
  Engine::Events::Emit(event, int(isOver));
}

}  // namespace Drevan
