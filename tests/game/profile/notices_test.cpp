#include <fstream>

#include "game/localization_catalogue/ui.h"
#include "game/profile/other_user_data.h"
#include "tests/game/menu/menu_test.h"

namespace Drevan {
namespace {

// What the player's state itself shows.
class StateNotices : public MenuTest {};

TEST_F(StateNotices, ADamagedSaveIsNoSecret) {
  for (int i = 0; i < 2; i++) {
    User().AddMoney(MoneyType::Crystal, 5, "");
    SaveFile::Flush();
  }
  SaveFile::Close();
  std::ofstream(folder.path / "gamedata.dat") << "no state";
  StartAtHome();
  EXPECT_TRUE(Shows(L::ui::save_from_copy()));
}

TEST_F(StateNotices, GuidesLeadInTwoSteps) {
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
  TapOn("btnClose");

  runes.UnlockFlowStep1();
  Frames(40);
  Engine::Frame::Quit();
  SaveFile::Close();
  EXPECT_FALSE(User().otherUserData->unlockRuneData.isInUnlockFlow) << "so does the end of the program";
}

}  // namespace
}  // namespace Drevan
