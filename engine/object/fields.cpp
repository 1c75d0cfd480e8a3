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
  if (type.kind != ValueType::Kind::Custom || type.custom->read != &Detail::ReadReference) return nullptr;
  return static_cast<const ReferenceType*>(type.custom);
}

bool Detail::ReadReference(void*, const Json& json, RecordReader& reader) {
  return reader.Refuse(json, "what this points to follows from the names in the file");
}

void Detail::WriteReference(const void*, RecordWriter& writer) { writer.json.Null(); }

}  // namespace Engine
