#include <fstream>

#include "engine/assets/assets.h"
#include "engine/files/folders.h"
#include "engine/record/csv.h"
#include "game/data/checks/table_check.h"
#include "game/data/quest_tables.h"

namespace Drevan {
namespace {

TEST(Content, TablesHaveAllThatTheCodeNeeds) {
  ContentCheck check;
  CheckTables(check);
  for (const std::string& fault : check.Faults()) ADD_FAILURE() << fault;
}

// A code that stands nowhere is a gift for nobody.
TEST(Content, ACuriousReaderFindsEachGiftCode) {
  const auto read = [](const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
  };
  const std::filesystem::path assets = Engine::Assets::Folder();
  std::string texts;
  for (const auto& sheet : std::filesystem::directory_iterator(assets / "Localization/en")) texts += read(sheet.path());
  const auto rows = Engine::CsvReader::ParseCsv(read(assets / "CSV/Server/gift-codes.csv"));
  ASSERT_GT(rows.size(), 1u);
  for (const auto& row : std::span(rows).subspan(1)) EXPECT_TRUE(texts.find(row.Cell(0)) != texts.npos) << row.Cell(0);
}

TEST(Content, FaultsAreNamedByFileRowAndColumn) {
  Engine::TemporaryFolder folder;
  std::filesystem::create_directories(folder.path / "CSV/Faults");
  auto write = [&](const char* name, const char* text) { std::ofstream(folder.path / "CSV/Faults" / name) << text; };
  write("Rewards.csv",
        "[achievement_daily_datas]\nachievement_id,point_require,type,id,number,item_type\n"
        "0,20,Money,1,5,0\n1,40,Money,99,5,0\n,,Hero,1099,1,0\n");
  write("Column.csv", "[achievement_daily_datas]\nachievement_id,type,id,number,item_type\n0,Money,1,5,0\n");
  write("Value.csv", "[achievement_daily_datas]\nachievement_id,point_require\n0,soon\n");
  write("Forgotten.csv", "");

  Engine::Assets::Open(folder.path);
  ContentCheck faults;
  TableCheck check(faults);
  check.ExpectRows(check.Read<AchievementDailyQuest>("CSV/Faults/Rewards"), "achievementDailyDatas", 3);
  for (const char* name : {"Column", "Value", "Missing"})
    check.Read<AchievementDailyQuest>("CSV/Faults/" + std::string(name));
  check.FindForgotten();
  Engine::Assets::Open({});
  EXPECT_EQ(
      faults.Faults(),
      (std::vector<std::string>{
          "CSV/Faults/Rewards, achievementDailyDatas 2 rewards 1: nothing is of type Money with id 99 and item type 0",
          "CSV/Faults/Rewards, achievementDailyDatas 2 rewards 2: nothing is of type Hero with id 1099 and item type 0",
          "CSV/Faults/Rewards, achievementDailyDatas: 2 rows in place of 3",
          "CSV/Faults/Column.csv:2: Key is not exist: pointRequire",
          "CSV/Faults/Value.csv:3: point_require: can't read \"soon\"", "no table CSV/Faults/Missing",
          "CSV/Faults/Forgotten: nothing reads this table"}));
}

}  // namespace
}  // namespace Drevan
