#include "game/online/cloud_save.h"
#include "game/core/app/device_utils.h"
#include "game/core/ui/common_properties.h"
#include "game/online/gift_code_window.h"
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
    ASSERT_TRUE(Until([] { return LoadSaveUtilities::IsAuthenticated(); }));
    Frames(40);
  }
  // He leaves this machine for another one: gives what lies on it. Without a game a new one begins there.
  static std::string SitDownAt(const std::string& game) {
    std::string left = SaveFile::Write(User());
    const std::string token = User().accountData->tokenId;
    UserData::SetData(game.empty() ? std::make_unique<UserData>() : SaveFile::Read(game));
    User().accountData->SetToken(token);
    Screens().CloseAllPopup(false);  // some offer
    if (!Screens().IsHome()) Open(ScreenIds::home);
    return left;
  }
  int StagesInCloud() {
    int stages = -1;
    ::CorvelSaveLoad::SaveLoadOption option;
    option.LoadCallback = [&](int, const ::CorvelSaveLoad::Snapshot* snapshot) {
      stages = snapshot ? SaveFile::Read(snapshot->Data)->campaignData->GetTotalStars(0) / 3 : 0;
    };
    ::CorvelSaveLoad::SaveLoadService(option).Load({10, User().accountData->tokenId});
    EXPECT_TRUE(Until([&] { return stages >= 0; }));
    return stages;
  }
  bool IsAsked() {
    const bool isAsked = Until([] { return Shows("Which one do you want to go on with?"); });
    Frames(60);
    return isAsked;
  }
};

TEST_F(CloudSaveTest, ThePanelConnectsSavesAndLoads) {
  LogIn();
  EXPECT_NE(User().accountData->userId, User().accountData->tokenId);  // the one is shown, the other is the key
  Win(0, 3);
  User().settingData->graphicQuality = 0;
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
  EXPECT_EQ(DeviceUtils::QualityLevel(), 0);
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

// One login, one cloud: whoever saves last must not take away what the other machine has saved since.
TEST_F(CloudSaveTest, TwoMachinesTakeTurns) {
  LogIn();
  Win(0, 3);
  Port<CloudSave>::Get().AutoSave(false);
  Wait(5);
  ASSERT_TRUE(Until([&] { return StagesInCloud() == 3; }));

  const std::string first = SitDownAt("");
  Win(0, 1);
  Port<CloudSave>::Get().AutoSave(false);
  ASSERT_TRUE(IsAsked());
  EXPECT_TRUE(Shows("Stars 9"));
  EXPECT_TRUE(Shows("Stars 3"));
  TapOn("btnYes");
  ASSERT_TRUE(Until([] { return User().campaignData->GetStar(200) == 3; }));
  Frames(200);
  Win(0, 5);
  Port<CloudSave>::Get().AutoSave(false);
  ASSERT_TRUE(Until([&] { return StagesInCloud() == 5; })) << "it goes on from what it has loaded";

  const std::string second = SitDownAt(first);
  Win(0, 4);
  Port<CloudSave>::Get().AutoSave(false);
  ASSERT_TRUE(IsAsked());
  TapOn("btnClose");
  Port<CloudSave>::Get().AutoSave(false);
  Wait(100);
  EXPECT_FALSE(Shows("Which one"));
  EXPECT_EQ(StagesInCloud(), 5) << "nobody has said anything";
  LoadSaveUtilities::AutoSave(true);
  ASSERT_TRUE(IsAsked());
  TapOn("btnNo");
  ASSERT_TRUE(Until([&] { return StagesInCloud() == 4; }));

  SitDownAt(second);
  LoadSaveUtilities::RenewLogin();  // as at the next start
  EXPECT_TRUE(IsAsked());
}

// The game's own server needs no login of its own.
TEST_F(CloudSaveTest, AGiftCodeConnectsByItself) {
  Open(ScreenIds::popup_giftcode);
  Frames(40);
  Window<GiftCodeWindowController>(ScreenIds::popup_giftcode).inputGiftCode->SetValue("goodnight");
  const std::int64_t before = User().GetMoney(MoneyType::Diamond);
  TapOn("btnConfirm");
  EXPECT_TRUE(Until([&] { return User().GetMoney(MoneyType::Diamond) == before + 50; }));
  EXPECT_TRUE(LoadSaveUtilities::IsAuthenticated());
}

TEST_F(CloudSaveTest, AnotherKeyMakesAnotherPlayer) {
  LogIn();
  dynamic_cast<Engine::DesktopLogin&>(*platform.login).id = "the key of both machines";
  LoadSaveUtilities::RenewLogin();
  EXPECT_TRUE(Until([] { return User().accountData->tokenId == "the key of both machines"; }));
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
  EXPECT_TRUE(Until([] { return Shows("Connecting didn't work. Please try again."); }));
  EXPECT_FALSE(LoadSaveUtilities::IsAuthenticated());
}

}  // namespace Drevan
