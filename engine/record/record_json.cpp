#include "engine/record/record_json.h"

#include <charconv>

#include "engine/base/log.h"

namespace Engine {

namespace {

constexpr std::string_view typeMember = "$type";

// A dictionary's key, made from a member's name.
class KeyValue {
 public:
  KeyValue(const ValueType& type, std::string_view name) {
    if (type.kind == ValueType::Kind::Text) {
      text = name;
      value = &text;
      return;
    }
    std::int64_t whole = 0;
    const char* end = name.data() + name.size();
    bool isNumber = !name.empty() && std::from_chars(name.data(), end, whole).ptr == end;
    if (!isNumber && type.kind == ValueType::Kind::Enum) {
      const EnumNames::Value* found = type.names().Find(name);
      isNumber = found;
      if (found) whole = found->number;
    }
    if (isNumber && type.SetWhole(&number, whole)) value = &number;
  }
  KeyValue(const KeyValue&) = delete;

  const void* value = nullptr;  // none for a name that no key can have

 private:
  std::string text;
  std::int64_t number = 0;
};

// Within half of what the type holds.
bool HasRoom(const ValueType& type, std::int64_t number) {
  std::int64_t most = std::numeric_limits<std::int64_t>::max() >> (65 - 8 * type.size);
  return number >= -most && number <= most;
}

}  // namespace

bool RecordReader::Refuse(const Json& json, std::string_view what) {
  if (mode != ReadMode::Lenient) json.Fail(what);
  Log::Warning(json.Message(what));
  return false;
}

bool RecordReader::Read(const ValueType& type, void* value, const Json& json) {
  using Kind = ValueType::Kind;
  if (!json) return false;
  if (type.kind == Kind::Custom) return type.custom->read(value, json, *this);
  if (type.kind == Kind::Holder) return ReadHolder(type, value, json, true);
  if (json.IsNull() && mode != ReadMode::Strict) return false;
  switch (type.kind) {
    case Kind::Bool:
      if (json.GetKind() != Json::Kind::Bool) return Refuse(json, "expected true or false");
      *static_cast<bool*>(value) = json.Bool();
      return true;
    case Kind::Whole:
      if (json.GetKind() != Json::Kind::Integer) return Refuse(json, "expected a whole number");
      if (mode == ReadMode::Foreign && !HasRoom(type, json.Long())) return Refuse(json, "number out of range");
      return type.SetWhole(value, json.Long()) || Refuse(json, "number out of range");
    case Kind::Real:
      if (!json.IsNumber()) return Refuse(json, "expected a number");
      type.SetReal(value, json.Double());
      return true;
    case Kind::Text:
      if (!json.IsText()) return Refuse(json, "expected a text");
      *static_cast<std::string*>(value) = json.View();
      return true;
    case Kind::Enum: {
      const EnumNames::Value* found = nullptr;
      if (json.IsText()) found = type.names().Find(json.View());
      if (json.GetKind() == Json::Kind::Integer) found = type.names().Find(json.Long());
      if (!found) return Refuse(json, "no value of " + std::string(type.names().Name()));
      return type.SetWhole(value, found->number);
    }
    case Kind::Flags: {
      if (!json.IsList()) return Refuse(json, "expected a list");
      auto& flags = *static_cast<std::vector<bool>*>(value);
      flags.clear();
      for (auto [key, flag] : json) {
        bool on = false;
        Read(typeOf<bool>, &on, flag);
        flags.push_back(on);
      }
      return true;
    }
    case Kind::List:
      return ReadList(type, value, json);
    case Kind::Dict:
      return ReadDict(type, value, json);
    default:
      return ReadRecord(type.record(), value, json);
  }
}

bool RecordReader::ReadRecord(const Record& record, void* value, const Json& json) {
  if (!json.IsObject()) return Refuse(json, "expected an object");
  const Field* fields = record.Fields().data();
  std::size_t next = 0;
  for (auto [key, member] : json) {
    if (const Field* field = record.Find(key, next)) {
      next = std::size_t(field - fields) + 1;
      if (field->type) Read(*field->type, field->In(value), member);
    } else if (key != typeMember) {
      if (mode == ReadMode::Strict) member.Fail(std::string(record.Name()) + " has no such member");
      knowsAll = false;
    }
  }
  return true;
}

bool RecordReader::ReadList(const ValueType& type, void* list, const Json& json) {
  if (!json.IsList()) return Refuse(json, "expected a list");
  const ValueType& element = *type.element;
  type.list->renew(list, json.Size());
  std::size_t size = type.list->size(list), index = 0;
  if (size < json.Size()) Refuse(json, "expected at most " + std::to_string(size) + " values");
  std::vector<std::size_t> unfit;  // a list of pointers has no use for one to nothing
  for (auto [key, value] : json) {
    if (index == size) break;
    bool isNothing = !Read(element, type.list->at(list, index), value) || (value.IsNull() && mode != ReadMode::Strict);
    if (isNothing && element.kind == ValueType::Kind::Holder) unfit.push_back(index);
    index++;
  }
  if (unfit.empty()) return true;
  type.list->renew(list, size - unfit.size());
  for (std::size_t i = 0, to = 0; i < size; i++)
    if (!std::binary_search(unfit.begin(), unfit.end(), i)) Read(element, type.list->at(list, to++), json[int(i)]);
  return true;
}

bool RecordReader::ReadDict(const ValueType& type, void* dict, const Json& json) {
  if (!json.IsObject()) return Refuse(json, "expected an object");
  for (auto [name, member] : json) {
    if (name == typeMember) continue;
    KeyValue key(*type.key, name);
    if (!key.value) {
      Refuse(member, "no such key");
    } else if (type.element->kind != ValueType::Kind::Holder) {
      Read(*type.element, type.dict->renew(dict, key.value), member);
    } else if (!member.IsNull() || mode == ReadMode::Strict) {  // what can't be built leaves the entry as it was
      void* holder = type.dict->find(dict, key.value);
      bool isNew = !holder;
      if (isNew) holder = type.dict->renew(dict, key.value);
      if (!ReadHolder(*type.element, holder, member, false) && isNew) type.dict->remove(dict, key.value);
    }
  }
  return true;
}

bool RecordReader::ReadHolder(const ValueType& type, void* holder, const Json& json, bool merge) {
  const ValueType::Holder& operations = *type.holder;
  if (json.IsNull()) return operations.clear(holder), true;
  void* value = merge ? operations.get(holder) : nullptr;
  if (!operations.whole) {
    if (!value) value = operations.renew(holder);
    if (!value) return Refuse(json, "this can't be made here");
    return Read(*type.element, value, json);
  }

  // The object may be of any class known for the declared one.
  if (!json.IsObject()) return Refuse(json, "expected an object");
  const Record& declared = type.element->record();
  const Record* record = &declared;
  if (value) {
    const std::type_info* current = nullptr;
    value = operations.whole(value, current);
    record = &RecordKind::Of(*current, declared);
  }
  if (Json name = json[typeMember]; name.IsText() && name.View() != record->TypeName()) {
    record = RecordKind::Find(name.View(), declared);
    if (!record) return Refuse(name, "no class that " + std::string(declared.Name()) + " can be");
    value = nullptr;
  }
  if (!value) value = record->MakeIn(holder, type);
  if (!value) return Refuse(json, std::string(declared.Name()) + " needs a \"$type\"");
  return ReadRecord(*record, value, json);
}

void RecordWriter::BeginObject(std::string_view typeName) {
  json.BeginObject();
  if (typeNames == TypeNames::Yes) json.Key(typeMember).Value(typeName);
}

void RecordWriter::WriteRecord(const Record& record, const void* value) {
  BeginObject(typeNames == TypeNames::Yes ? std::string_view(record.TypeName()) : std::string_view());
  for (const Field& field : record.Fields()) {
    json.Key(field.name);
    if (field.type) {
      Write(*field.type, field.In(value));
    } else {
      field.compute(value, *this);
    }
  }
  json.EndObject();
}

void RecordWriter::Write(const ValueType& type, const void* value) {
  using Kind = ValueType::Kind;
  switch (type.kind) {
    case Kind::Bool:
      json.Value(*static_cast<const bool*>(value));
      break;
    case Kind::Whole:
    case Kind::Enum:
      json.Value(type.GetWhole(value));
      break;
    case Kind::Real:
      type.size == sizeof(float) ? json.Value(*static_cast<const float*>(value)) : json.Value(type.GetReal(value));
      break;
    case Kind::Text:
      json.Value(*static_cast<const std::string*>(value));
      break;
    case Kind::Flags:
      json.BeginList();
      for (bool flag : *static_cast<const std::vector<bool>*>(value)) json.Value(flag);
      json.EndList();
      break;
    case Kind::List: {
      std::size_t size = type.list->size(value);
      json.BeginList();
      for (std::size_t i = 0; i < size; i++) Write(*type.element, type.list->at(value, i));
      json.EndList();
      break;
    }
    case Kind::Dict: {
      BeginObject("Dictionary");
      const void *place = nullptr, *key = nullptr;
      while (const void* entry = type.dict->next(value, place, key)) {
        WriteKey(*type.key, key);
        Write(*type.element, entry);
      }
      json.EndObject();
      break;
    }
    case Kind::Holder: {
      const void* held = type.holder->get(value);
      if (!held) {
        json.Null();
      } else if (!type.holder->whole) {
        Write(*type.element, held);
      } else {
        const std::type_info* current = nullptr;
        held = type.holder->whole(held, current);
        WriteRecord(RecordKind::Of(*current, type.element->record()), held);
      }
      break;
    }
    case Kind::Record:
      WriteRecord(type.record(), value);
      break;
    case Kind::Custom:
      type.custom->write(value, *this);
      break;
  }
}

void RecordWriter::WriteKey(const ValueType& type, const void* key) {
  if (type.kind == ValueType::Kind::Text) {
    json.Key(*static_cast<const std::string*>(key));
    return;
  }
  std::int64_t number = type.GetWhole(key);
  const EnumNames::Value* name = type.kind == ValueType::Kind::Enum ? type.names().Find(number) : nullptr;
  if (name) {
    json.Key(name->name);
  } else {
    char text[24];
    json.Key({text, std::size_t(std::to_chars(text, std::end(text), number).ptr - text)});
  }
}

void WriteValue(const ValueType& type, const void* value, RecordWriter& writer) { writer.Write(type, value); }

}  // namespace Engine
