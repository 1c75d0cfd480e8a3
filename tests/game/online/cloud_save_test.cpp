#include "game/online/cloud_save.h"
#include "game/core/ui/common_properties.h"
#include "game/online/save_load_panel.h"
#include "game/profile/setting_data.h"
#include "tests/game/online/online_test.h"

namespace Drevan {

using SocialTarnis::LoadSaveUtilities;

class CloudSaveTest : public OnlineTest {
 protected:
  void SetUp() override {
    OnlineTest::SetUp();
    StartAtHome();
    Engine::Layouts::Get().Make("cloud_save", &Screens().MainCanvas().Object());
    Frames(2);
  }
  void LogIn() {
    TapOn("loginBtn");
    TapOn("btnLogin");
    ASSERT_TRUE(Until([] { return LoadSaveUtilities::IsAuthenticated(); }));
    Frames(40);
  }
};

TEST_F(CloudSaveTest, ThePanelConnectsSavesAndLoads) {
  LogIn();
  EXPECT_NE(User().accountData->userId, User().accountData->tokenId);  // the one is shown, the other is the key
  Win(0, 3);
  TapOn("saveBtn");
  EXPECT_TRUE(Shows("4 of 4"));
  TapOn("btnYes");
  ASSERT_TRUE(Until([] { return User().settingData->savedToday == 1; }));

  const std::string token = User().accountData->tokenId;
  SaveFile::Delete();
  User().accountData->SetToken(token);
  EXPECT_EQ(User().campaignData->GetStar(100), 0);
  TapOn("loadBtn");
  TapOn("btnYes");
  EXPECT_TRUE(Until([] { return User().campaignData->GetStar(100) == 3; }));
}

TEST_F(CloudSaveTest, ACloudSaveThatIsNoGameChangesNothing) {
  LogIn();
  Win(0, 3);
  ::CorvelSaveLoad::SaveLoadOption option;
  int saved = -1, restored = 0;
  option.SaveCallback = [&](int code) { saved = code; };
  ::CorvelSaveLoad::SaveOutbound request(10, User().accountData->tokenId);
  request.SetData("{\"no\":\"game\"}", ::CorvelSaveLoad::SnapshotType::AUTO, "description");
  ::CorvelSaveLoad::SaveLoadService(option).Save(request);
  ASSERT_TRUE(Until([&] { return saved == 0; }));

  Engine::Tracked listener;
  Engine::Events::Listen(GamePlayEvent::OnLoadDataSuccess, &listener, [&] { restored++; });
  TapOn("loadBtn");
  TapOn("btnYes");
  EXPECT_TRUE(Until([] { return Shows("Loading didn't work, ERROR CODE: 1"); }));
  EXPECT_EQ(restored, 0);
  EXPECT_EQ(User().campaignData->GetStar(100), 3);
}

TEST_F(CloudSaveTest, AFourthSaveIsTheLastOfTheDay) {
  LogIn();
  User().settingData->savedToday = 4;
  User().settingData->lastSaved = TimeManager::NowUtc();
  TapOn("saveBtn");
  EXPECT_TRUE(Shows("No saves left today. Come back tomorrow."));
  DeviceClock::FollowFrames(DeviceClock::firstDay + std::chrono::hours(36));
  EXPECT_TRUE(LoadSaveUtilities::CanSyncDataToday());
  EXPECT_EQ(LoadSaveUtilities::GetSavedToday(), 0);
}

// Two machines of one player: what the second one does by itself must not replace the game of the first.
TEST_F(CloudSaveTest, AnotherGameInTheCloudIsReplacedOnlyOnDemand) {
  LogIn();
  Win(0, 3);
  LoadSaveUtilities::AutoSave(true);
  int answers = 0;
  Engine::Tracked listener;
  Engine::Events::Listen(GamePlayEvent::OnSaveData, &listener, [&] { answers++; });
  ASSERT_TRUE(Until([&] { return answers == 1; }));

  const std::string token = User().accountData->tokenId;
  SaveFile::Delete();
  User().accountData->accountCreated = TimeManager::NowUtc() + std::chrono::hours(1);
  User().accountData->SetToken("");
  LoadSaveUtilities::AutoSave(false);  // forgets whose the cloud was
  User().accountData->SetToken(token);
  Port<CloudSave>::Get().AutoSave(false);
  Wait(300);
  Social::SaveLoad::CorvelSaveLoad cloud;
  cloud.Load(10, token);
  EXPECT_TRUE(Until([] { return User().campaignData->GetStar(100) == 3; }));
}

TEST_F(CloudSaveTest, AServerThatDiedServesTheNextRequest) {
  LogIn();
  std::vector<int> codes;
  Engine::Tracked listener;
  Engine::Events::Listen(GamePlayEvent::OnSaveData, &listener,
                         [&] { codes.push_back(Engine::Events::Get<int>(GamePlayEvent::OnSaveData)); });
  auto save = [&](int framesToLive) {
    const std::size_t before = codes.size();
    LoadSaveUtilities::AutoSave(true);
    if (framesToLive) {
      Wait(framesToLive);
      KillServer();
    }
    EXPECT_TRUE(Until([&] { return codes.size() > before; }));
    Wait(20);
    EXPECT_EQ(codes.size(), before + 1) << "one answer for each";
    return codes.back();
  };
  EXPECT_EQ(save(0), 0);
  for (int frames : {1, 2, 3}) {  // between the tap and its answer
    save(frames);
    KillServer();
    EXPECT_EQ(save(0), 0) << frames;
  }
}

TEST_F(CloudSaveTest, AGiftOutlivesTheServerThatGaveIt) {
  LogIn();
  Social::GiftCode::CorvelGiftCode client;
  const Engine::Tracked listener;
  std::vector<int> codes;
  client.onClaimGiftCode.Add(&listener, [&](int code, const std::string&) { codes.push_back(code); });
  for (const auto& [gift, framesToLive] : {std::pair("GOODNIGHT", 3), {"FULLMOON", 6}, {"GOOSEFEATHER", 12}}) {
    codes.clear();
    client.ClaimGiftCode(10, User().accountData->tokenId, gift);
    Wait(framesToLive);
    KillServer();
    ASSERT_TRUE(Until([&] { return codes.size() == 1; }));
    if (codes[0] == 1) client.ClaimGiftCode(10, User().accountData->tokenId, gift);
    EXPECT_TRUE(Until([&] { return codes.back() == 0; })) << gift;
    client.ClaimGiftCode(10, User().accountData->tokenId, gift);
    EXPECT_TRUE(Until([&] { return codes.back() == 51; })) << gift << ": only once";
  }
}

TEST_F(CloudSaveTest, AGiftWaitsForWhoLeftTooSoon) {
  LogIn();
  const std::string& token = User().accountData->tokenId;
  Social::GiftCode::CorvelGiftCode().ClaimGiftCode(10, token, "GOODNIGHT");
  Wait(60);
  Social::GiftCode::CorvelGiftCode client;
  const Engine::Tracked listener;
  std::string gifts;
  client.onClaimGiftCode.Add(&listener, [&](int, const std::string& data) { gifts = data; });
  client.ClaimGiftCode(10, token, "GOODNIGHT");
  EXPECT_TRUE(Until([&] { return gifts.find("Money") != gifts.npos; }));
}

TEST_F(CloudSaveTest, ALoginWithoutAnIdIsNone) {
  dynamic_cast<Engine::DesktopLogin&>(*platform.login).id = "";
  TapOn("loginBtn");
  TapOn("btnLogin");
  EXPECT_TRUE(Until([] { return Shows("Connecting didn't work. Please try again."); }));
  EXPECT_FALSE(LoadSaveUtilities::IsAuthenticated());
}

}  // namespace Drevan
