#include "engine/widgets/layouts.h"

#include <fstream>

#include "engine/base/log.h"
#include "engine/widgets/layout_builder.h"

namespace Engine {

namespace fs = std::filesystem;

namespace {

Layouts* openLayouts = nullptr;

// Much cheaper than parsing hundreds of files at the start.
std::string AssetIn(const fs::path& file) {
  std::ifstream in(file);
  std::string line;
  for (int i = 0; i < 12 && std::getline(in, line); i++) {
    std::size_t at = line.find("\"asset\"");
    if (at == std::string::npos) continue;
    std::size_t from = line.find('"', at + 7), to = line.find('"', from + 1);
    if (to != std::string::npos) return line.substr(from + 1, to - from - 1);
  }
  return {};
}

// The last part of the path that the code asks for.
std::string NameOf(std::string_view name, const Json& file) {
  std::string path = file["asset"].Text(name);
  return path.substr(path.rfind('/') + 1);
}

}  // namespace

Layouts::Layouts(std::string folder) : folder(std::move(folder)) { openLayouts = this; }
Layouts::~Layouts() { openLayouts = nullptr; }

Layouts& Layouts::Get() {
  if (!openLayouts) throw std::logic_error("no layouts are open");
  return *openLayouts;
}

void Layouts::ReadAssets() {
  haveAssets = true;
  if (!fs::exists(folder)) return;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".json") continue;
    std::string asset = AssetIn(entry.path());
    if (!asset.empty()) assets[asset] = fs::relative(entry.path(), folder).replace_extension().string();
  }
}

std::string Layouts::FileOf(std::string_view name) {
  for (std::string file : {std::string(name), "cells/" + std::string(name)})
    if (files.contains(file) || fs::exists(folder + "/" + file + ".json")) return file;
  if (!haveAssets) ReadAssets();
  auto found = assets.find(name);
  return found == assets.end() ? std::string() : found->second;
}

bool Layouts::Has(std::string_view name) { return !FileOf(name).empty(); }

Json Layouts::File(std::string_view name) {
  std::string file = FileOf(name);
  if (file.empty()) return {};
  auto [found, isNew] = files.try_emplace(file);
  if (isNew) found->second = Json::Read(folder + "/" + file + ".json");
  return found->second;
}

std::string Layouts::PathTo(const std::string& file) const { return fs::relative(file, folder).string(); }

SceneObject& Layouts::Make(std::string_view name, SceneObject* parent, const Json& values) {
  Json file = File(name);
  if (!file) throw FileError("there is no layout " + std::string(name));
  SceneObject& root = SceneObject::Make(NameOf(name, file), parent);
  root.SetActive(false);  // so that nothing is created before all is there
  try {
    LayoutBuilder(*this, std::string(name), root).Build(values);
  } catch (...) {
    root.Destroy();
    throw;
  }
  root.SetActive(!file["hidden"].Bool());
  return root;
}

std::unique_ptr<Template> Layouts::MakeTemplate(std::string_view name) {
  if (!Has(name)) return nullptr;
  Json file = File(name);
  auto made = std::make_unique<Template>(NameOf(name, file));
  LayoutBuilder(*this, std::string(name), made->Pattern()).Build({});
  made->Pattern().SetActive(!file["hidden"].Bool());
  return made;
}

std::vector<Layouts::Gap> Layouts::TakeGaps() {
  std::sort(gaps.begin(), gaps.end());
  gaps.erase(std::unique(gaps.begin(), gaps.end()), gaps.end());
  return std::exchange(gaps, {});
}

std::vector<std::string> Layouts::Check() {
  std::vector<std::string> faults;
  TakeGaps();
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".json") continue;
    try {
      MakeTemplate(fs::relative(entry.path(), folder).replace_extension().string());
    } catch (const std::exception& error) {
      faults.push_back(error.what());
    }
  }
  for (const Gap& gap : TakeGaps())
    if (gap.kind == Gap::Kind::Unplaced)
      faults.push_back(folder + "/" + gap.file + ".json: no place for " + gap.component + "'s " + gap.name);
  std::sort(faults.begin(), faults.end());
  return faults;
}

}  // namespace Engine
