#include "game/data/checks/table_check.h"

#include "engine/assets/assets.h"
#include "game/core/assets/read_asset.h"
#include "game/data/game_container.h"
#include "game/data/heroes.h"
#include "game/data/inventory.h"
#include "game/data/skins.h"
#include "game/data/spells.h"

namespace Drevan {

void TableCheck::Look(const std::string& path, const void* table, const Engine::Record& record) {
  file = path;
  seen.insert(path);
  if (table) {
    for (const Engine::Field& field : record.Fields())
      if (field.type) Walk(*field.type, field.In(table), field.name);
  } else {
    const std::string fault = Tables::FaultOf(path);
    check.Fault(fault.empty() ? path + ": there is no such table" : fault);
  }
}

void TableCheck::ReadRows(const std::string& path, const Engine::ValueType& type, void* rows) {
  file = path;
  seen.insert(path);
  auto text = ReadAsset(path, ".csv");
  Expect(text.has_value(), "file", "there is none");
  if (text) ReadSent(*text, type, rows);
}

void TableCheck::ReadSent(std::string_view text, const Engine::ValueType& type, void* rows) {
  try {
    const auto lines = Engine::CsvReader::ParseCsv(text, ',', file);
    if (lines.empty()) return;
    CheckSent(lines);
    Engine::CsvReader::ReadRows(type, rows, lines, Engine::ReadMode::Strict);
    Walk(type, rows, "row");
  } catch (const std::exception& error) {
    check.Fault(error.what());
  }
}

// What a server could get wrong in any table: too much, an id that stands there twice, a number below 0 that isn't the
// -1 for "none", and chances that draw nothing.
void TableCheck::CheckSent(std::span<const Engine::CsvReader::Row> lines) {
  constexpr std::size_t most = 1000;
  if (lines.size() > most) throw std::runtime_error(Format("{0}: {1} rows are too many", file, lines.size()));
  const std::vector<std::string>& names = lines.front().cells;
  for (std::size_t column = 0; column < names.size(); column++) {
    const std::string& name = names[column];
    const bool isKey = column == 0 && name != "data_id" && (name.ends_with("id") || name == "day" || name == "level");
    const bool isChance = name == "percent" || name == "rate";
    const bool canBeNone = name == "id" || name == "item_type" || name == "victim";
    std::set<std::string_view> keys;
    double chances = 0;
    for (const auto& line : lines.subspan(1)) {
      const std::string_view cell = line.Cell(column);
      if (cell.empty()) continue;
      const std::string place = Format("line {0}, {1}", line.line, name);
      Expect(!isKey || keys.insert(cell).second, place, "{0} stands here twice", cell);
      Expect(canBeNone || !cell.starts_with('-'), place, "{0} is below 0", cell);
      if (isChance) chances += std::atof(std::string(cell).c_str());
    }
    Expect(!isChance || chances > 0, name, "nothing can be drawn");
  }
}

void TableCheck::Walk(const Engine::ValueType& type, const void* value, const std::string& place) {
  using Kind = Engine::ValueType::Kind;
  if (type.kind == Kind::List) {
    for (std::size_t i = 0; i < type.list->size(value); i++)
      Walk(*type.element, type.list->at(value, i), place + " " + std::to_string(i + 1));
  } else if (type.kind == Kind::Dict) {
    const void* at = nullptr;
    const void* key = nullptr;
    while (const void* entry = type.dict->next(value, at, key))
      Walk(*type.element, entry,
           place + " " +
               (type.key->kind == Kind::Text ? *static_cast<const std::string*>(key)
                                             : std::to_string(type.key->GetWhole(key))));
  } else if (type.kind == Kind::Record) {
    if (type.record().Is(Engine::RecordOf<Reward>())) {
      CheckReward(*static_cast<const Reward*>(type.record().As(const_cast<void*>(value), Engine::RecordOf<Reward>())),
                  place);
      return;
    }
    for (const Engine::Field& field : type.record().Fields())
      if (field.type) Walk(*field.type, field.In(value), place + " " + field.name);
  }
}

// Whether something stands for the reward. Numbers of 0 are rows that give nothing.
static bool LeadsSomewhere(const Reward& reward) {
  GameContainer& data = GameContainer::Instance();
  auto& inventory = data.Get<InventoryDataBase>();
  switch (reward.type) {
    case ResourceType::Money:
      return reward.id >= MoneyType::Diamond && reward.id <= MoneyType::EventLuckyWheelToken;
    case ResourceType::Hero:
      return data.GetHeroData(reward.id == 10 ? reward.itemType : reward.id);
    case ResourceType::SkinHero:
      return data.GetHeroSkinDatabase().GetSkin(reward.id);
    case ResourceType::GiftCode:
      return reward.id >= 0 && reward.id <= 4;
    case ResourceType::Inventory:
      if (reward.itemType == InventoryType::Spell)
        return inventory.Get<Spell::SpellDataBases>().GetSpellDataBase(reward.id);
      if (reward.itemType == InventoryType::Rune) return reward.id < 1200 && inventory.GetRuneData(reward.id);
      if (reward.itemType == InventoryType::SpellFragment) return reward.id >= 0 && reward.id <= 4;
      return reward.itemType > 0 && reward.itemType <= InventoryType::RandomSpecialRune;
    default:
      return false;
  }
}

void TableCheck::CheckReward(const Reward& reward, const std::string& place) {
  Expect(LeadsSomewhere(reward), place, "nothing is of type {0} with id {1} and item type {2}",
         Engine::NameOf(reward.type), reward.id, reward.itemType);
  Expect(reward.number > 0, place + ", number", "{0} gives nothing", reward.number);
}

void TableCheck::ExpectRows(const Engine::Record& record, const void* table, std::string_view lists,
                            std::size_t count) {
  ForEachWord(lists, [&](std::string_view name) {
    const Engine::Field* field = record.Find(name);
    std::size_t rows = field->type->list->size(field->In(table));
    Expect(rows == count, name, "{0} rows in place of {1}", rows, count);
  });
}

void TableCheck::FindForgotten() {
  for (auto& entry : std::filesystem::recursive_directory_iterator(Engine::Assets::Folder() / "CSV")) {
    if (entry.path().extension() != ".csv" || entry.path().parent_path().filename() == "Server") continue;
    std::string path =
        std::filesystem::relative(entry.path(), Engine::Assets::Folder()).replace_extension().generic_string();
    if (!seen.contains(path)) check.Fault(path + ": nothing reads this table");
  }
}

void CheckTables(ContentCheck& content) {
  TableCheck check(content);
  for (auto* each : {CheckUnitTables, CheckTowerTables, CheckSpellTables, CheckStageTables, CheckModeTables,
                     CheckItemTables, CheckShopTables, CheckEventTables})
    each(check);
  check.FindForgotten();
}

}  // namespace Drevan
