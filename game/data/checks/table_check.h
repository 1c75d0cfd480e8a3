#pragma once

#include <set>

#include "engine/record/csv.h"
#include "game/core/assets/content_check.h"
#include "game/core/assets/tables.h"
#include "game/core/base/text_format.h"
#include "game/data/reward.h"
#include "game/data/shown_values.h"

namespace Drevan {

// Reads tables as the program does and names what is wrong in them by file, row and column. What holds for all tables
// is looked after while reading: columns, values, and that rewards lead somewhere.
class TableCheck {
 public:
  explicit TableCheck(ContentCheck& check) : check(check) {}

  // Faults are told of the table that was read last. A folder, "CSV/Shops/", stands for the one in it that is called
  // like its class.
  template <class T>
  const T& Read(std::string path) {
    if (path.ends_with('/')) path += Corvel::ContextSystem::ShortName<T>();
    const T* table = Tables::Get<T>(path);
    Look(path, table, Engine::RecordOf<T>());
    return Tables::GetOrEmpty<T>(path);
  }
  // One of a family, as its data service gives it. False when it isn't there.
  template <class Base>
  bool IsRead(const std::string& path, const Base* table) {
    Look(path, table, table ? RecordOfKind(*table) : Engine::RecordOf<Base>());
    return table;
  }
  // What a server sends, in a file without sections.
  template <class Row>
  std::vector<Row> RowsOf(const std::string& path) {
    std::vector<Row> rows;
    ReadRows(path, Engine::typeOf<std::vector<Row>>, &rows);
    return rows;
  }
  template <class Row>
  void ReadRows(const std::string& path) {
    RowsOf<Row>(path);
  }
  // The same of a text that has just come from one.
  template <class Row>
  std::vector<Row> SentRows(const std::string& name, std::string_view text) {
    std::vector<Row> rows;
    file = name;
    ReadSent(text, Engine::typeOf<std::vector<Row>>, &rows);
    return rows;
  }

  // `place` says which row and column: "skill1 2, cooldown".
  template <class... Arguments>
  void Expect(bool isGood, std::string_view place, std::string_view what, const Arguments&... arguments) {
    if (!isGood) check.Fault(file + ", " + std::string(place) + ": " + Format(what, arguments...));
  }
  // Each of these lists has so many rows. Their names stand with blanks between.
  template <class T>
  void ExpectRows(const T& table, std::string_view lists, std::size_t count) {
    ExpectRows(RecordOfKind(table), &table, lists, count);
  }
  void NeedText(std::string_view sheet, std::string_view key, int arguments = 0) {
    check.NeedText(sheet, key, arguments);
  }

  void FindForgotten();  // tables that nothing has read

 private:
  void Look(const std::string& path, const void* table, const Engine::Record& record);
  void ReadRows(const std::string& path, const Engine::ValueType& type, void* rows);
  void ReadSent(std::string_view text, const Engine::ValueType& type, void* rows);
  void CheckSent(std::span<const Engine::CsvReader::Row> lines);
  void Walk(const Engine::ValueType& type, const void* value, const std::string& place);
  void CheckReward(const Reward& reward, const std::string& place);
  void ExpectRows(const Engine::Record& record, const void* table, std::string_view lists, std::size_t count);

  ContentCheck& check;
  std::string file;
  std::set<std::string> seen;
};

// All tables of the game, which are these:
void CheckTables(ContentCheck& content);
void CheckUnitTables(TableCheck& check);
void CheckTowerTables(TableCheck& check);
void CheckSpellTables(TableCheck& check);
void CheckStageTables(TableCheck& check);
void CheckItemTables(TableCheck& check);
void CheckShopTables(TableCheck& check);
void CheckEventTables(TableCheck& check);
void CheckModeTables(TableCheck& check);

}  // namespace Drevan
