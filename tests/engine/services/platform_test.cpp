#include "engine/services/platform.h"

#include "engine/services/desktop.h"
#include "engine/services/test_ads.h"
#include "engine/services/test_store.h"

namespace Engine {

namespace {

struct PlatformTest : testing::Test {
  void SetUp() override { Restart(); }
  void TearDown() override { unsetenv("TRIAL_SERVICES_STORE"); }
  void Restart() {
    platform.reset();
    platform = std::make_unique<Platform>(Settings("", "trial"), Folders{folder.path, folder.path});
    store = dynamic_cast<TestStore*>(platform->store.get());
    ads = dynamic_cast<TestAds*>(platform->ads.get());
  }
  // Frames until every answer that is due has come.
  void Run(double seconds = 0) {
    for (int i = 0; i < 10; i++) platform->Deliver(seconds / 10);
  }
  std::string Told() { return std::exchange(told, ""); }
  void StartStore() {
    platform->store->Start(
        {{"gems"}, {"skin", false}, {"gone"}},
        {.started = [this] { told += "started "; },
         .refused = [this](StoreService::Refusal refusal) { told += "refused" + std::to_string(int(refusal)); },
         .bought =
             [this](const StorePurchase& purchase) {
               told += "bought " + purchase.product.id + ' ';
               transactions.push_back(purchase.transactionId);
               if (fails) throw std::runtime_error("the goods can't be handed over");
               return true;
             },
         .failed = [this](const StoreProduct& product, std::string_view) { told += "failed " + product.id; }});
  }

  TemporaryFolder folder;
  std::unique_ptr<Platform> platform;
  TestStore* store;
  TestAds* ads;
  std::string told;
  std::vector<std::string> transactions;
  bool fails = false;
};

}  // namespace

TEST_F(PlatformTest, APurchaseEndsOnceWhateverThePlayerDoes) {
  store->describe = [](StoreProduct& product) { product.isAvailable = product.id != "gone"; };
  StartStore();
  EXPECT_EQ(told, "");
  Run();
  EXPECT_EQ(Told(), "started ");
  std::function<void(bool)> open;
  struct Case {
    std::string id;
    std::function<void(std::function<void(bool)>)> choose;
    std::string told;
  } cases[] = {
      {"gems", nullptr, "bought gems "},
      {"gems", [](auto answer) { answer(true), answer(false); }, "bought gems "},
      {"gems", [](auto answer) { answer(false); }, "failed gems"},
      {"gems", [](auto) {}, "failed gems"},
      {"gems", [&](auto answer) { open = answer; }, ""},
      {"gone", [](auto answer) { answer(true); }, "failed gone"},
      {"unknown", nullptr, "failed unknown"},
  };
  for (Case& each : cases) {
    store->ask = nullptr;
    if (each.choose) store->ask = [&](const StoreProduct&, auto answer) { each.choose(answer); };
    store->Buy(each.id);
    EXPECT_EQ(told, "");
    Run();
    EXPECT_EQ(Told(), each.told);
  }
  open(true);
  Run();
  EXPECT_EQ(Told(), "bought gems ");
}

TEST_F(PlatformTest, APurchaseThatNobodyTookComesAgainInTheNextRun) {
  StartStore();
  fails = true;
  store->Buy("gems");
  store->Buy("skin");
  Run();
  EXPECT_EQ(Told(), "started bought gems bought skin ");
  Restart();
  fails = false;
  StartStore();
  Run();
  EXPECT_EQ(Told(), "started bought gems bought skin ");
  EXPECT_EQ(transactions[0], transactions[2]);
  EXPECT_NE(transactions[0], transactions[1]);
  Restart();
  StartStore();
  Run();
  EXPECT_EQ(Told(), "started ");
  store->Restore([this](bool isDone, const std::string&) { told += isDone ? "restored" : "not restored"; });
  Run();
  EXPECT_EQ(Told(), "bought skin restored");
}

TEST_F(PlatformTest, AClosedStoreSaysSo) {
  setenv("TRIAL_SERVICES_STORE", "false", 1);
  Restart();
  StartStore();
  store->Buy("gems");
  Run();
  EXPECT_EQ(Told(), "refused0failed gems");
}

TEST_F(PlatformTest, AnAdvertEndsOnce) {
  using End = AdService::End;
  auto show = [&] { ads->Show("unit", "place", [&](End end) { told += std::to_string(int(end)); }); };
  show();
  Run();
  EXPECT_EQ(Told(), "2");
  ads->revenue = 0.01;
  ads->onPaid = [&](double, const std::string& placement) { told += "paid for " + placement + ' '; };
  struct Case {
    std::function<void(std::function<void(End)>)> act;
    std::string told;
  } cases[] = {{[](auto answer) { answer(End::Rewarded), answer(End::Closed); }, "paid for place 0"},
               {[](auto answer) { answer(End::Failed); }, "paid for place 2"},
               {[](auto) {}, "paid for place 1"}};
  for (Case& each : cases) {
    ads->show = [&](const std::string&, double, auto answer) { each.act(answer); };
    ads->Load("unit", nullptr);
    EXPECT_FALSE(ads->IsReady("unit"));
    Run();
    EXPECT_TRUE(ads->IsReady("unit"));
    show();
    EXPECT_FALSE(ads->IsReady("unit"));
    Run();
    EXPECT_EQ(Told(), each.told);
  }
  ads->show = nullptr;
  ads->Load("unit", nullptr);
  Run();
  show();
  Run(4);
  EXPECT_EQ(Told(), "paid for place ");
  Run(4);
  EXPECT_EQ(Told(), "0");
}

TEST_F(PlatformTest, ThePlayerIsTheSameInEveryRun) {
  std::string id;
  platform->login->LogIn([&](bool isIn) { id = isIn ? platform->login->UserId() : "none"; });
  EXPECT_EQ(platform->login->UserId(), "");
  Run();
  std::string device = platform->device->facts.id;
  EXPECT_EQ(device.size(), 32u);
  EXPECT_NE(device, id);
  EXPECT_EQ(platform->savePassword, platform->installKey->Text());
  EXPECT_THROW(Platform(Settings("", "trial"), Folders{folder.path, folder.path}), std::runtime_error);
  Restart();
  EXPECT_EQ(platform->device->facts.id, device);
  platform->login->LogIn(nullptr);
  Run();
  EXPECT_EQ(platform->login->UserId(), id);
}

TEST_F(PlatformTest, RemoteValuesCountOnceActivated) {
  auto& config = dynamic_cast<DesktopRemoteConfig&>(*platform->remoteConfig);
  config.remote = {{"tables", 2}};
  config.SetDefaults({{"tables", 1}, {"shop", 3}}, nullptr);
  config.Fetch(7200, [&](RemoteConfigService::Fetched fetched) {
    EXPECT_EQ(fetched.end, RemoteConfigService::Fetched::End::Success);
    told += std::to_string(config.Int("tables"));
    config.Activate([&](bool) { told += std::to_string(config.Int("tables")); });
  });
  Run();
  EXPECT_EQ(told, "12");
  EXPECT_EQ(config.Int("shop"), 3);
  EXPECT_EQ(config.Int("unknown"), 0);
}

TEST_F(PlatformTest, OnlyWebLinksAreOpened) {
  auto& device = dynamic_cast<DesktopDevice&>(*platform->device);
  device.OpenLink("https://drevan.example/");
  for (const char* link : {"file:///etc/passwd", "--help", "", "javascript:1"}) device.OpenLink(link);
  EXPECT_EQ(device.link, "https://drevan.example/");
}

}  // namespace Engine
