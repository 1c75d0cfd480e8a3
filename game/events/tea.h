#pragma once

#include "game/core/ui/small_widgets.h"
#include "game/events/common/event_quests.h"

// Stay for Tea: gifts for time spent playing, each day anew.
namespace Drevan {

class ItemQuestOnlineTimeCheckin : public WaitingQuestRow {
 protected:
  int Done(const QuestItem& quest) const override;
  std::string Write(int seconds) const override;
};
COMPONENT_OF(ItemQuestOnlineTimeCheckin, WaitingQuestRow)

class ViralOnlineCheckInContainer : public EventQuestPage {
 public:
  Engine::Ref<TimeRemainUi> timeCountDown;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  QuestItems Quests() const override;
  bool IsSorted() const override { return false; }
  std::string Rules() const override;
  const char* Source() const override { return "hero_viral_online_checkin"; }
  void Refresh() override;
};
COMPONENT_OF(ViralOnlineCheckInContainer, EventQuestPage, timeCountDown)

}  // namespace Drevan
