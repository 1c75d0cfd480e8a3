#include "engine/record/record.h"

#include <cxxabi.h>

#include <typeindex>

namespace Engine {

namespace {

template <class T>
bool Put(void* value, std::int64_t number) {
  if (!std::in_range<T>(number)) return false;
  *static_cast<T*>(value) = T(number);
  return true;
}

template <class Signed>
std::int64_t Take(const void* value, bool isSigned) {
  Signed number = *static_cast<const Signed*>(value);
  return isSigned ? std::int64_t(number) : std::int64_t(std::make_unsigned_t<Signed>(number));
}

}  // namespace

std::int64_t ValueType::GetWhole(const void* value) const {
  switch (size) {
    case 1:
      return Take<std::int8_t>(value, isSigned);
    case 2:
      return Take<std::int16_t>(value, isSigned);
    case 4:
      return Take<std::int32_t>(value, isSigned);
    default:
      return Take<std::int64_t>(value, isSigned);
  }
}

bool ValueType::SetWhole(void* value, std::int64_t number) const {
  switch (size) {
    case 1:
      return isSigned ? Put<std::int8_t>(value, number) : Put<std::uint8_t>(value, number);
    case 2:
      return isSigned ? Put<std::int16_t>(value, number) : Put<std::uint16_t>(value, number);
    case 4:
      return isSigned ? Put<std::int32_t>(value, number) : Put<std::uint32_t>(value, number);
    default:
      return isSigned ? Put<std::int64_t>(value, number) : Put<std::uint64_t>(value, number);
  }
}

double ValueType::GetReal(const void* value) const {
  return size == sizeof(float) ? *static_cast<const float*>(value) : *static_cast<const double*>(value);
}

void ValueType::SetReal(void* value, double number) const {
  if (size == sizeof(float)) {
    *static_cast<float*>(value) = float(number);
  } else {
    *static_cast<double*>(value) = number;
  }
}

namespace {

std::string_view WithoutBlanks(std::string_view text) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  return text;
}

// Takes the next name off "id, NAMED(amount, number), PROPERTY(level)".
std::string_view TakeName(std::string_view& names, bool* isCapital = nullptr) {
  std::size_t end = names.find_first_of(",(");
  std::string_view name = WithoutBlanks(names.substr(0, end));
  if (end != names.npos && names[end] == '(') {
    if (isCapital) *isCapital = name == "PROPERTY";
    bool isNamed = name == "NAMED";
    std::size_t close = names.find(')');
    name = names.substr(end + 1, close - end - 1);
    name = WithoutBlanks(isNamed ? name.substr(name.find(',') + 1) : name);
    end = names.find(',', close);
  }
  names = end == names.npos ? std::string_view() : names.substr(end + 1);
  return name;
}

// "Drevan::Shop::Pack" becomes "Drevan.Shop+Pack, Drevan" when Shop is a class: the code calls it "Shop::Pack".
std::string MakeTypeName(const std::type_info& type, std::string_view name) {
  std::unique_ptr<char, void (*)(void*)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
  std::string_view text = full.get();
  std::string result;
  if (text.ends_with(name)) {
    for (std::string_view room = text.substr(0, text.size() - name.size()); !room.empty();) {
      std::size_t end = room.find("::");
      (result += room.substr(0, end)) += '.';
      room.remove_prefix(end + 2);
    }
  }
  std::string module = result.substr(0, result.find('.'));
  for (std::size_t i = 0; i < name.size(); i++) {
    if (name[i] == ':') i++;
    result += name[i] == ':' ? '+' : name[i];
  }
  return module.empty() ? result : result + ", " + module;
}

}  // namespace

void CheckRecord(const Record& record, const std::type_info& type) {
  if (record.Class() != type) throw std::logic_error(std::string(type.name()) + " has no description of its own");
}

Record::Record(const std::type_info& type, std::string_view name, std::string_view names,
               std::initializer_list<Item> items, Base base)
    : type(type), name(name), base(base) {
  if (base.record) fields = base.record->fields;
  for (Field& field : fields) field.offset += base.offset;
  for (const Item& item : items) {
    bool isCapital = false;
    std::string key(TakeName(names, &isCapital));
    if (isCapital) key[0] = char(std::toupper(key[0]));
    fields.push_back({std::move(key), item.offset, item.type, item.compute});
  }
}

const Field* Record::Find(std::string_view name, std::size_t from) const {
  for (std::size_t i = from; i < fields.size(); i++)
    if (fields[i].name == name) return &fields[i];
  for (std::size_t i = 0; i < std::min(from, fields.size()); i++)
    if (fields[i].name == name) return &fields[i];
  return nullptr;
}

const std::string& Record::TypeName() const {
  if (typeName.empty()) typeName = MakeTypeName(type, name);
  return typeName;
}

bool Record::Is(const Record& other) const { return this == &other || (base.record && base.record->Is(other)); }

void* Record::As(void* object, const Record& other) const {
  return this == &other ? object : base.record->As(static_cast<char*>(object) + base.offset, other);
}

void* Record::MakeIn(void* holder, const ValueType& holderType) const {
  const Record& declared = holderType.element->record();
  if (this == &declared) return holderType.holder->renew(holder);
  void* object = base.make ? base.make() : nullptr;
  if (object) holderType.holder->own(holder, As(object, declared));
  return object;
}

EnumNames::EnumNames(std::string_view name, std::string_view names, std::initializer_list<std::int64_t> numbers)
    : name(name) {
  for (std::int64_t number : numbers) values.push_back({TakeName(names), number});
}

EnumNames::EnumNames(std::string_view name, std::string_view list) : name(name) {
  for (std::int64_t number = 0; !list.empty(); number++) {
    const std::string_view value = TakeName(list), named = value.substr(0, value.find_first_of(" ="));
    if (named != value) number = std::stoll(std::string(value.substr(value.find('=') + 1)));
    values.push_back({named, number});
  }
}

const EnumNames::Value* EnumNames::Find(std::string_view name) const {
  for (const Value& value : values)
    if (value.name == name) return &value;
  return nullptr;
}

const EnumNames::Value* EnumNames::Find(std::int64_t number) const {
  if (number >= 0 && std::size_t(number) < values.size() && values[number].number == number) return &values[number];
  for (const Value& value : values)
    if (value.number == number) return &value;
  return nullptr;
}

namespace {

std::vector<const RecordKind*>& Kinds() {
  static std::vector<const RecordKind*>& kinds = *new std::vector<const RecordKind*>;
  return kinds;
}

}  // namespace

RecordKind::RecordKind(const std::type_info& type, const Record& (*record)()) : type(type), record(record) {
  Kinds().push_back(this);
}

const Record& RecordKind::Of(const std::type_info& type, const Record& declared) {
  if (type == declared.Class()) return declared;
  static auto& records = *new std::unordered_map<std::type_index, const Record*>;
  const Record*& record = records[type];
  if (!record)
    for (const RecordKind* kind : Kinds())
      if (kind->type == type) record = &kind->record();
  if (!record) throw std::logic_error(std::string(type.name()) + " has no RECORD_OF");
  return *record;
}

const Record* RecordKind::Find(std::string_view typeName, const Record& declared) {
  if (typeName == declared.TypeName()) return &declared;
  static auto& records = *new std::unordered_map<std::string_view, const Record*>;
  if (records.empty())
    for (const RecordKind* kind : Kinds()) records.emplace(kind->record().TypeName(), &kind->record());
  auto found = records.find(typeName);
  return found != records.end() && found->second->Is(declared) ? found->second : nullptr;
}

}  // namespace Engine
