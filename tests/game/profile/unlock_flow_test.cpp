#include "game/profile/other_user_data.h"
#include "tests/game/menu/menu_test.h"

namespace Drevan {
namespace {

class UnlockFlows : public MenuTest {};

TEST_F(UnlockFlows, LeadThePlayerInTwoSteps) {
  UnlockFlowData& runes = User().otherUserData->unlockRuneData;
  StartAtHome();
  runes.UnlockFlowStep1();
  Frames(40);
  EXPECT_EQ(Screen(), "popup_notice_unlock_system");
  EXPECT_TRUE(!runes.canShow && runes.isInUnlockFlow && runes.isFirstTimeGaCha);
  TapOn("btnClose");
  EXPECT_FALSE(runes.isInUnlockFlow) << "closing it ends the flow";

  runes.UnlockFlowStep2();
  Frames(40);
  EXPECT_FALSE(runes.isFirstTimeGaCha);
  EXPECT_TRUE(User().otherUserData->unlockSpellData.canShow) << "each feature has its own";
}

}  // namespace
}  // namespace Drevan
