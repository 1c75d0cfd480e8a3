#pragma once

#include "engine/widgets/list_view.h"
#include "game/core/ui/tabs.h"
#include "game/profile/quest_item.h"

namespace Drevan {

// A page with a list of quests: first those to claim, then those to do, at last those that were claimed. Its cells are
// rows of the kind that its layout names.
class QuestPage : public TabPage {
 public:
  Engine::Ref<Engine::Button> btnClaimAll, btnClaimAllDisable;  // pages without them claim one by one
  Engine::Ref<Engine::ListView> scroller;

  void OnCreate() override;
  void ShowContainer() override;

 protected:
  virtual QuestItems Quests() const = 0;
  virtual std::vector<Reward> Claim(const QuestItems& list) = 0;  // grants, and says what is to be shown
  virtual QuestItems AllToClaim() const { return listQuest; }     // by one tap
  virtual std::vector<Reward> ClaimAll() { return Claim(AllToClaim()); }
  virtual bool IsSorted() const { return true; }  // else as in its book
  virtual void SwitchButton();                    // what can be tapped now
  virtual void Refresh();
  virtual void Pay(const std::vector<Reward>& rewards);

  QuestItems listQuest;  // as shown
};
COMPONENT(QuestPage, btnClaimAll, btnClaimAllDisable, scroller)

}  // namespace Drevan
