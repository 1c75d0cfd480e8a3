#include "game/profile/later_parts.h"

namespace Drevan {

using Engine::Json;
using Engine::JsonWriter;

namespace {

// Its entries are the player's: one that is gone was taken away.
bool IsDictionary(const Json& json) {
  const Json type = json["$type"];
  return type.IsText() && type.View() == "Dictionary";
}

void Copy(const Json& value, const Json& parts, JsonWriter& to) {
  switch (value.GetKind()) {
    case Json::Kind::Object:
      to.BeginObject();
      for (auto [key, member] : value) Copy(member, parts[key], to.Key(key));
      if (!IsDictionary(value))
        for (auto [key, member] : parts)
          if (!value[key]) Copy(member, {}, to.Key(key));
      to.EndObject();
      break;
    case Json::Kind::List:
      to.BeginList();
      for (auto [key, member] : value) Copy(member, {}, to);
      to.EndList();
      break;
    case Json::Kind::Text:
      to.Value(value.View());
      break;
    case Json::Kind::Integer:
      to.Value(value.Long());
      break;
    case Json::Kind::Real:
      to.Value(value.Double());
      break;
    case Json::Kind::Bool:
      to.Value(value.Bool());
      break;
    default:
      to.Null();
  }
}

}  // namespace

std::string LaterParts::In(const Json& saved, const Json& known) {
  std::string parts;
  if (!saved.IsObject() || !known.IsObject()) return parts;
  const bool isDictionary = IsDictionary(known);
  for (auto [key, member] : saved) {
    const Json same = known[key];
    const std::string part = same ? In(member, same) : isDictionary ? "" : Join(member, {});
    if (!part.empty()) parts += (parts.empty() ? "{" : ",") + JsonWriter().Value(key).Take() + ":" + part;
  }
  return parts.empty() ? parts : parts + "}";
}

std::string LaterParts::Join(const Json& state, const Json& parts) {
  JsonWriter joined;
  Copy(state, parts, joined);
  return joined.Take();
}

}  // namespace Drevan
