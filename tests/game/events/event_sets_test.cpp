#include <gtest/gtest.h>

#include <set>

#include "engine/record/csv.h"
#include "server/tables.h"

namespace Drevan {
namespace {

constexpr std::int64_t day = 86'400'000;

// What one turn, or all rows together, bring.
double GemsIn(const std::string& table) {
  const auto sheet = Engine::CsvReader::ParseCsv(table);
  const auto at = [&](std::string_view column) {
    const auto& names = sheet.front().cells;
    return std::size_t(std::find(names.begin(), names.end(), column) - names.begin());
  };
  const std::size_t type = at("type"), id = at("id"), number = at("number"), percent = at("percent");
  double gems = 0;
  for (std::size_t i = 1; i < sheet.size(); i++) {
    if (sheet[i].Cell(type) != "Money" || sheet[i].Cell(id) != "0") continue;
    const bool isDrawn = percent < sheet.front().cells.size();
    gems += std::stod(std::string(sheet[i].Cell(number))) *
            (isDrawn ? std::stod(std::string(sheet[i].Cell(percent))) / 100 : 1);
  }
  return gems;
}

TEST(EventSets, ComeInTurnAndBringAsManyGems) {
  const Server::Tables tables("assets");
  const std::map<int, std::vector<std::string>> changing = {
      {2, {"tea-quests"}},
      {3, {"quilt-quests", "quilt-gifts"}},
      {4, {"swap-needs", "swap-gifts"}},
      {6, {"evening-quests", "evening-chests"}},
      {7, {"wheel-slots"}},
      {31, {"trail-quests", "trail-lamps"}},
  };
  for (const Server::CalendarRow& row : tables.calendar) {
    const auto names = changing.find(row.eventType);
    EXPECT_EQ(row.sets > 1, names != changing.end()) << row.eventType;
    if (names == changing.end()) continue;
    const std::int64_t first = (row.firstDay + 760 * row.everyDays) * day;
    for (const std::string& name : names->second) {
      const double gems = GemsIn(tables.TextFor(name, first));
      std::set<std::string> seen;
      for (int i = 0; i < row.sets; i++) {
        const std::int64_t start = first + i * row.everyDays * day;
        const std::string table = tables.TextFor(name, start);
        EXPECT_TRUE(seen.insert(table).second) << name << " is the same again";
        EXPECT_EQ(table, tables.TextFor(name, start + row.openDays * day - 1)) << "to its end";
        EXPECT_NEAR(GemsIn(table), gems, 0.15 * gems) << name << ", season " << i;
      }
      EXPECT_FALSE(seen.insert(tables.TextFor(name, first + row.sets * row.everyDays * day)).second);
    }
  }
}

}  // namespace
}  // namespace Drevan
