#include "game/core/assets/tables.h"

#include <fstream>

#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"
#include "engine/record/record.h"
#include "game/data/game_container.h"

namespace Drevan {

struct GemPack {
  int id = 0;
  float price = 0;
};
RECORD(GemPack, id, price)

struct GemShop {
  std::vector<GemPack> items;
};
RECORD(GemShop, items)

struct OtherShop {
  std::vector<GemPack> items;
};
RECORD(OtherShop, items)

namespace {

class TablesTest : public testing::Test {
 protected:
  ~TablesTest() override { Engine::Assets::Open({}); }

  void Write(const std::string& path, const std::string& rows) {
    std::filesystem::create_directories((folder.path / path).parent_path());
    std::ofstream(folder.path / (path + ".csv")) << "[items]\nid,price\n" + rows;
    Engine::Assets::Open(folder.path);
  }

  Engine::TemporaryFolder folder;
  std::vector<std::string> errors;
  Engine::Log::Listener listener{[this](auto, std::string_view line) { errors.emplace_back(line); }};
};

TEST_F(TablesTest, EachIsReadOnce) {
  Write("CSV/Test/Gems", "1,0.5\n2,9\n");
  const GemShop* gems = Tables::Get<GemShop>("CSV/Test/Gems");
  ASSERT_TRUE(gems);
  EXPECT_EQ(gems->items[1].price, 9);
  Write("CSV/Test/Gems", "");
  EXPECT_EQ(Tables::Get<GemShop>("CSV/Test/Gems"), gems);
  // One file may serve two records.
  EXPECT_EQ(Tables::Get<OtherShop>("CSV/Test/Gems")->items.size(), 0u);
}

TEST_F(TablesTest, AMissingOrFaultyOneIsNamedOnce) {
  Write("CSV/Test/Faulty", "1,cheap\n");
  for (int i = 0; i < 3; i++) {
    EXPECT_EQ(Tables::Get<GemShop>("CSV/Test/Missing"), nullptr);
    EXPECT_EQ(Tables::Get<GemShop>("CSV/Test/Faulty"), nullptr);
  }
  ASSERT_EQ(errors.size(), 2u);
  EXPECT_NE(errors[0].find("CSV/Test/Missing"), std::string::npos) << errors[0];
  EXPECT_NE(errors[1].find("CSV/Test/Faulty.csv:3"), std::string::npos) << errors[1];
}

TEST_F(TablesTest, ARemoteNumberChoosesTheVariantOnce) {
  Write("CSV/Shops/GemShop", "1,1\n");
  Write("CSV/Shops/OtherShop", "1,1\n");
  Write("CSV/Shops_2/GemShop", "1,2\n");
  int variant = 2;
  TableFolder shops("CSV/Shops", [&] { return variant; });
  EXPECT_EQ(shops.Get<GemShop>().items[0].price, 2);
  EXPECT_EQ(shops.Get<OtherShop>().items[0].price, 1);  // that variant has none
  variant = 0;
  EXPECT_EQ(shops.Get<GemShop>().items[0].price, 2);  // what the player has seen stays

  // Asked too early, before there is an answer, nothing is settled.
  TableFolder early("CSV/Shops", [&] { return variant; });
  EXPECT_EQ(early.Get<GemShop>().items[0].price, 1);
  variant = 2;
  EXPECT_EQ(early.Get<GemShop>().items[0].price, 2);
}

struct Heroes {
  int count = 0;
};

TEST(DataContainer, KeepsItsServices) {
  GameContainer::Instance().Get<Heroes>().count = 3;
  EXPECT_EQ(GameContainer::Instance().Get<Heroes>().count, 3);
}

}  // namespace
}  // namespace Drevan
