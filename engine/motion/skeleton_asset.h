#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/name.h"

namespace Engine {

struct AnimationEvent {
  Name name;
  float at;  // seconds at normal speed
};

struct Animation {
  Name name;
  float length = 0;  // seconds at normal speed
  bool loop = false;
  std::vector<AnimationEvent> events;  // in order of time
  std::string motion;
  int picture = 0;
};

// One of the drawings of a unit, and what motions must know to fit it.
struct SkeletonPicture {
  std::string address;  // below Art/
  std::string middle = "shadow";
  float size = 1;
  std::map<std::string, float, std::less<>> points, loose;  // by part
};

struct Skin {
  Name name;
  std::vector<std::string> pictures;  // one for each of the skeleton's
};

// What a skeleton can do and how it looks. It needs no drawing to tell how long an animation is and what happens in it.
class SkeletonAsset {
 public:
  // Throws a FileError.
  static std::shared_ptr<const SkeletonAsset> Read(const std::string& file);

  const Animation* Find(Name animation) const;
  const Skin* FindSkin(Name skin) const;

  std::string name, archetype;
  float scale = 1;                        // how large it is shown
  std::vector<SkeletonPicture> pictures;  // at least one; the first is the usual one
  std::vector<Skin> skins;
  std::vector<Animation> animations;
};

}  // namespace Engine
