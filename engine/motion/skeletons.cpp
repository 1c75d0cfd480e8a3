#include "engine/motion/skeletons.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/motion/motions.h"
#include "engine/motion/skin_name.h"

namespace Engine {
namespace {

struct Shelf {
  std::string folder = "assets/Skeletons";
  std::map<std::string, Skeletons::Found, std::less<>> skeletons;
  std::map<std::string, Cutout::Motions, std::less<>> motions;
};

Shelf& Get() {
  static Shelf shelf;
  return shelf;
}

Skeletons::Found Load(std::string_view name) {
  const auto fileOf = [](std::string_view of) { return Get().folder + "/" + std::string(of) + ".json"; };
  if (std::filesystem::exists(fileOf(name))) return {SkeletonAsset::Read(fileOf(name)), {}};
  const auto skinned = SkinnedName::Parse(name);
  if (!skinned) throw FileError("no skeleton " + std::string(name));
  Skeletons::Found found{SkeletonAsset::Read(fileOf(skinned->plain)), {}};
  const Name skin = skinned->unit + "_skin_0" + std::to_string(skinned->skin);
  if (found.asset->FindSkin(skin)) found.skin = skin;
  return found;
}

}  // namespace

void Skeletons::Open(std::string folder) { Get() = {.folder = std::move(folder)}; }

Skeletons::Found Skeletons::Find(std::string_view name) {
  auto& known = Get().skeletons;
  if (const auto found = known.find(name); found != known.end()) return found->second;
  Found found;
  try {
    found = Load(name);
  } catch (const FileError& error) {
    Log::Error(error.what());
  }
  return known.emplace(name, found).first->second;
}

const Cutout::Motions& Skeletons::MotionsOf(std::string_view archetype) {
  auto& known = Get().motions;
  if (const auto found = known.find(archetype); found != known.end()) return found->second;
  Cutout::Motions motions;
  try {
    motions = Cutout::ReadMotions(Get().folder + "/archetypes", archetype);
  } catch (const FileError& error) {
    Log::Error(error.what());
  }
  return known.emplace(archetype, std::move(motions)).first->second;
}

namespace {

std::vector<std::shared_ptr<const SkeletonAsset>> All() {
  std::vector<std::shared_ptr<const SkeletonAsset>> all;
  for (const auto& entry : std::filesystem::directory_iterator(Get().folder))
    if (entry.path().extension() == ".json")
      if (auto asset = Skeletons::Find(entry.path().stem().string()).asset) all.push_back(std::move(asset));
  return all;
}

}  // namespace

std::vector<std::string> Skeletons::Pictures() {
  std::vector<std::string> addresses;
  for (const auto& asset : All()) {
    for (const SkeletonPicture& picture : asset->pictures) addresses.push_back(picture.address);
    for (const Skin& skin : asset->skins) addresses.insert(addresses.end(), skin.pictures.begin(), skin.pictures.end());
  }
  return addresses;
}

std::vector<std::string> Skeletons::Check() {
  std::vector<std::string> faults;
  const Log::Listener listener([&](Log::Level, std::string_view text) { faults.emplace_back(text); });
  for (const auto& asset : All()) {
    const Cutout::Motions& motions = MotionsOf(asset->archetype);
    for (const Animation& animation : asset->animations)
      if (!motions.contains(animation.motion))
        faults.push_back(asset->name + ": " + animation.name.Text() + " needs the motion " + animation.motion +
                         ", which " + asset->archetype + " doesn't have");
  }
  return faults;
}

}  // namespace Engine
