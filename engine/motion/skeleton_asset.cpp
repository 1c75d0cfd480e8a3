#include "engine/motion/skeleton_asset.h"

#include "engine/base/json.h"

namespace Engine {
namespace {

int PictureNamed(const SkeletonAsset& asset, const Json& address) {
  const auto found = std::ranges::find(asset.pictures, address.View(), &SkeletonPicture::address);
  if (found == asset.pictures.end()) address.Fail("no such picture in this skeleton");
  return int(found - asset.pictures.begin());
}

SkeletonPicture ReadPicture(std::string_view address, const Json& json) {
  SkeletonPicture picture{
      .address = std::string(address), .middle = json["middle"].Text("shadow"), .size = json["size"].Float(1)};
  for (auto [part, value] : json["points"]) picture.points.emplace(part, value.Float());
  for (auto [part, value] : json["loose"]) picture.loose.emplace(part, value.Float());
  return picture;
}

Skin ReadSkin(const SkeletonAsset& asset, std::string_view name, const Json& json) {
  Skin skin{.name = name};
  for (const SkeletonPicture& picture : asset.pictures)
    skin.pictures.push_back(json[picture.address].Text(picture.address));
  return skin;
}

Animation ReadAnimation(const SkeletonAsset& asset, std::string_view name, const Json& json) {
  Animation animation{
      .name = name, .length = json["length"].Float(), .loop = json["loop"].Bool(), .motion = json["motion"].Text()};
  if (!(animation.length > 0)) json.Fail("an animation needs a length");
  if (json["picture"]) animation.picture = PictureNamed(asset, json["picture"]);
  for (auto [event, at] : json["events"]) {
    animation.events.push_back({event, at.Float()});
    if (at.Float() < 0 || at.Float() > animation.length) at.Fail("the event lies outside of its animation");
  }
  std::ranges::stable_sort(animation.events, {}, &AnimationEvent::at);
  return animation;
}

template <class T>
const T* FindNamed(const std::vector<T>& list, Name name) {
  const auto found = std::ranges::find(list, name, &T::name);
  return found == list.end() ? nullptr : &*found;
}

}  // namespace

std::shared_ptr<const SkeletonAsset> SkeletonAsset::Read(const std::string& file) {
  const Json json = Json::Read(file);
  auto asset = std::make_shared<SkeletonAsset>();
  asset->name = std::filesystem::path(file).stem().string();
  asset->archetype = json["archetype"].Text();
  asset->scale = json["scale"].Float(1);
  for (auto [address, value] : json["pictures"]) asset->pictures.push_back(ReadPicture(address, value));
  if (asset->pictures.empty()) json.Fail("a skeleton needs a picture");
  for (auto [skin, value] : json["skins"]) asset->skins.push_back(ReadSkin(*asset, skin, value));
  for (auto [animation, value] : json["animations"])
    asset->animations.push_back(ReadAnimation(*asset, animation, value));
  return asset;
}

const Animation* SkeletonAsset::Find(Name animation) const { return FindNamed(animations, animation); }
const Skin* SkeletonAsset::FindSkin(Name skin) const { return FindNamed(skins, skin); }

}  // namespace Engine
