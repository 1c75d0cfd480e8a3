#include "game/install.h"

#include "engine/events/events.h"
#include "engine/program/drive.h"
#include "game/core/app/game_launch.h"
#include "game/core/assets/content_check.h"
#include "game/core/events/game_play_event.h"
#include "game/events/casimir.h"
#include "game/events/common/event_quests.h"
#include "game/events/fair.h"
#include "game/events/lamp_trail.h"
#include "game/events/milestone_road.h"
#include "game/profile/events/evenings.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/other_user_data.h"
#include "game/profile/user_data.h"
#include "game/quests/event_books.h"
#include "game/quests/quest_manager.h"
#include "game/shop/product_effects.h"

namespace Drevan {

void FinishEventQuests() {
  QuestManager& all = QuestManager::Instance();
  const QuestItems* evening = UserEvents().Get<EventSevenDaysUserData>().GetQuestsToday();
  for (const QuestItems& quests :
       {all.QuestsOf<OnlineTimeCheckinEvent>(), all.QuestsOf<BingoQuestEvent>(), all.QuestsOf<BattlePassQuest>(),
        all.QuestsOf<HeroAcademyCheckinEvent>(), all.QuestsOf<HeroChallengeQuestEvent>(),
        all.QuestsOf<UpcomingHeroQuestEvent>(), all.QuestsOf<NewHeroEventQuest>(), evening ? *evening : QuestItems()})
    for (const auto& quest : quests) {
      if (quest->IsComplete() || !quest->questUserData) continue;
      quest->ForceCompleteQuest();
      quest->questUserData->durationTime = quest->questUserData->count;
    }
  Engine::Events::Emit(GamePlayEvent::OnUpdateViralOnlineEvent);
}

void InstallEvents(bool isScripted) {
  ContentCheck::Add(CheckTents);
  Engine::Drive::AddCommand("finish", [](std::span<const std::string>) { FinishEventQuests(); });
  Engine::Drive::AddCommand("greet",
                            [](std::span<const std::string>) { User().backUpData->isTriggeredPreregister = false; });
  if (isScripted) GameLaunch::AddStart("greeting", [] { User().backUpData->isTriggeredPreregister = true; });
  ProductEffects::Follow("lamp trail", AddLampTrailProducts);
  ProductEffects::Follow("milestone road", AddMilestoneRoadProducts);
  ProductEffects::Follow("casimir", AddCasimirProducts);
}

}  // namespace Drevan
