#include "game/core/play_time.h"

#include "engine/events/events.h"
#include "engine/object/of_world.h"
#include "game/core/battle_entry.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

static Engine::OfWorld<bool> isCounting;

void TellPlayTime(bool isOver) {
  *isCounting = !isOver;
  const EventName& event = BattleEntry::gameMode == GameMode::CampaignMode ? GamePlayEvent::OnReachedOnlineInCampaign
                           : BattleEntry::gameMode == GameMode::DefenseMode
                               ? GamePlayEvent::OnReachedOnlineInHeroDefend
                               : GamePlayEvent::OnReachedOnlineInTournament;
  Engine::Events::Emit(event, int(isOver));
}

void PartPlayTime() {
  if (!*isCounting) return;
  TellPlayTime(true);
  TellPlayTime(false);
}

}  // namespace Drevan
