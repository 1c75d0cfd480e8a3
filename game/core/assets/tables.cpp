#include "game/core/assets/tables.h"

#include <typeindex>

#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/record/csv.h"
#include "game/core/assets/read_asset.h"
#include "game/core/launch_flags.h"

namespace Drevan {

static std::string Text(const std::string& path) {
  auto text = ReadAsset(path, ".csv");
  if (!text) throw Engine::FileError("no table " + path);
  return *text;
}

static std::map<std::string, std::string, std::less<>>& Faults() {
  static std::map<std::string, std::string, std::less<>> faults;
  return faults;
}

std::string Tables::FaultOf(std::string_view path) {
  auto found = Faults().find(path);
  return found == Faults().end() ? std::string() : found->second;
}

const Engine::Record& Tables::KindOf(const Engine::Record& plain, std::string_view name) {
  std::string type = plain.TypeName();
  type.replace(type.find(plain.Name()), plain.Name().size(), name);
  const Engine::Record* kind = Engine::RecordKind::Find(type, plain);
  return kind ? *kind : plain;
}

const void* Tables::Find(std::string_view path, const Engine::Record& kind, const std::function<Kept()>& make) {
  static std::map<std::type_index, std::map<std::string, Kept, std::less<>>> all;
  auto& tables = all[kind.Class()];
  auto found = tables.find(path);
  if (found == tables.end()) {
    found = tables.emplace(path, nullptr).first;
    try {
      Kept table = make();
      if (!table) throw Engine::FileError("no class for the table " + found->first);
      Engine::ReadTable(kind, table.get(), Text(found->first), found->first + ".csv", Text, Engine::ReadMode::Strict);
      found->second = table;
    } catch (const std::exception& error) {
      Engine::Log::Error(error.what());
      Faults()[found->first] = error.what();
    }
  }
  return found->second.get();
}

bool Tables::Exists(std::string_view path) { return !Engine::Assets::Find(path, ".csv").empty(); }

std::string Tables::PathOf(std::string_view folder, std::string_view name, int variant) {
  std::string common(folder), path = common + "_" + std::to_string(variant) + "/" + std::string(name);
  return variant > 0 && Exists(path) ? path : common + "/" + std::string(name);
}

const std::string& TableFolder::PathOf(std::string_view name) {
  if (variant && !isSettled) {
    if (std::exchange(number, variant()) != number) paths.clear();
    isSettled = number > 0 || LaunchFlags::Current().isStart;
  }
  auto found = paths.find(name);
  if (found == paths.end()) found = paths.emplace(name, Tables::PathOf(folder, name, number)).first;
  return found->second;
}

}  // namespace Drevan
