#pragma once

#include "engine/record/record_json.h"

// Reads CSV text into records. A header cell `gate_spawn_id` fills the field `gateSpawnId`. A record starts at each row
// whose first cell isn't empty; the rows below it, with that cell empty, go on with its lists of records:
//
//   quest_id,name,type,number
//   1,Wood,Money,5
//   ,,Exp,20
//   2,Stone,Money,7
//
// Lists of plain values stand in one cell: 1~2~3. All faults are FileErrors that name file, line and column.
namespace Engine {

class CsvReader {
 public:
  struct Row {
    std::vector<std::string> cells;
    int line = 0;
    std::shared_ptr<const std::string> file;

    std::string_view Cell(std::size_t column) const {
      return column < cells.size() ? cells[column] : std::string_view();
    }
  };

  static std::vector<Row> ParseCsv(std::string_view text, char separator = ',', std::string_view name = "csv");

  // Columns that no field has are passed by.
  template <class T>
  static std::vector<T> Deserialize(std::string_view text, char separator = ',', std::string_view name = "csv") {
    std::vector<T> records;
    ReadRows(typeOf<std::vector<T>>, &records, ParseCsv(text, separator, name), ReadMode::Lenient);
    return records;
  }
  // The same for a list of any type.
  static void ReadRows(const ValueType& type, void* list, std::span<const Row> rows, ReadMode mode);
};

// Gives the text of another table by its path without ending.
using TableSource = std::function<std::string(const std::string& path)>;

// A table of the app: one record, with a section for each of its lists ("[stats]", then header and rows) and one of a
// single row for its plain fields ("[.]"). A line "[like CSV/Units/EnemyData3001 id=3039 health*1.6]" takes over the
// sections of another table with some columns set or multiplied; sections below it replace them.
void ReadTable(const Record& record, void* table, std::string_view text, std::string_view name,
               const TableSource& source, ReadMode mode);

template <class T>
void ReadTable(T& table, std::string_view text, std::string_view name, const TableSource& source = {},
               ReadMode mode = ReadMode::Strict) {
  ReadTable(RecordOf<T>(), &table, text, name, source, mode);
}

// A sheet of texts with the header "key,text".
Dict<std::string, std::string> ReadTexts(std::string_view text, std::string_view name);

}  // namespace Engine
