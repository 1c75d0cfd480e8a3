#include "engine/motion/skeleton.h"

#include "engine/motion/skeletons.h"
#include "engine/object/scene_object.h"
#include "engine/time/frame.h"

namespace Engine {

void Skeleton::Load(std::string_view name) {
  const auto [found, ownSkin] = Skeletons::Find(name);
  if (!found) return;
  SetAsset(found);
  SetSkin(ownSkin);
}

void Skeleton::OnCreate() {
  Load(skeleton.empty() ? Object().GetName() : skeleton);
  if (!skin.empty()) SetSkin(skin);
}

void Skeleton::OnEnable() {
  if (!animation.empty() && !Current()) Set(0, animation, true);
}

void Skeleton::OnLateUpdate() { Advance(onScreen ? Time::RealDelta() : Time::Delta()); }

}  // namespace Engine
