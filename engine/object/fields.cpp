#include "engine/object/fields.h"

#include "engine/record/record_json.h"

namespace Engine {

namespace {

std::vector<const NamedKind*>& Kinds() {
  static std::vector<const NamedKind*>& kinds = *new std::vector<const NamedKind*>;
  return kinds;
}

// "Drevan.Shop+PackView, Drevan" is "Shop.PackView" in files.
std::string ShortName(std::string name) {
  name.erase(std::min(name.size(), name.find(',')));
  std::replace(name.begin(), name.end(), '+', '.');
  std::size_t dot = name.find('.');
  return dot == std::string::npos ? name : name.substr(dot + 1);
}

}  // namespace

NamedKind::NamedKind(const ComponentKind& (*kind)()) : kind(kind) { Kinds().push_back(this); }

const ComponentKind* ComponentKind::Find(std::string_view name) {
  static auto& kinds = *new std::unordered_map<std::string, const ComponentKind*>;
  if (kinds.empty())
    for (const NamedKind* each : Kinds()) kinds.emplace(ShortName(each->kind().fields->TypeName()), &each->kind());
  auto found = kinds.find(std::string(name));
  return found == kinds.end() ? nullptr : found->second;
}

const ReferenceType* ReferenceType::Of(const ValueType& type) {
  if (type.kind != ValueType::Kind::Custom || type.custom->write != &Detail::WriteReference) return nullptr;
  return static_cast<const ReferenceType*>(type.custom);
}

void Detail::WriteReference(const void*, RecordWriter& writer) { writer.json.Null(); }

bool Detail::RefuseObject(const Json& json, RecordReader& reader) {
  return reader.Refuse(json, "that object lacks the component that is wanted here");
}

bool Detail::ReadName(Name& name, const Json& json, RecordReader& reader) {
  if (!json.IsText()) return reader.Refuse(json, "expected a text");
  name = json.View();
  return true;
}

void Detail::WriteName(const Name& name, RecordWriter& writer) { writer.json.Value(std::string_view(name.Text())); }

bool Detail::ReadNumbers(float* numbers, int count, const Json& json, RecordReader& reader) {
  if (!json.IsList() || int(json.Size()) > count) return reader.Refuse(json, "expected a list of numbers");
  for (int i = 0; i < int(json.Size()); i++) numbers[i] = json[i].Float();
  return true;
}

void Detail::WriteNumbers(const float* numbers, int count, RecordWriter& writer) {
  writer.json.BeginList();
  for (int i = 0; i < count; i++) writer.json.Value(numbers[i]);
  writer.json.EndList();
}

}  // namespace Engine
