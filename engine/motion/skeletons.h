#pragma once

#include "engine/motion/cutout.h"
#include "engine/motion/skeleton_asset.h"

namespace Engine {

// The skeletons of the app package, each read when it is first asked for.
class Skeletons {
 public:
  struct Found {
    std::shared_ptr<const SkeletonAsset> asset;  // none: logged once
    Name skin;
  };

  static void Open(std::string folder);  // else assets/Skeletons

  // "1001_02" and "1001_skin_02" are skeleton 1001 in its skin "1001_skin_02".
  static Found Find(std::string_view name);
  static const Cutout::Motions& MotionsOf(std::string_view archetype);  // none of a broken one: logged once

  // For the content check: what can't be read, animations whose motion is missing, and the pictures that all need.
  static std::vector<std::string> Check();
  static std::vector<std::string> Pictures();
};

}  // namespace Engine
