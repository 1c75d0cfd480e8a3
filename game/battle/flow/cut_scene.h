#pragma once

#include "engine/motion/skeleton.h"
#include "engine/time/routine.h"
#include "engine/widgets/widget.h"

namespace Drevan {

// Tells of somebody over the whole screen, with his name on the ribbon. The battle stands still until the player sees
// the road again, and then goes on at its old speed; one that nobody looks at doesn't wait. Names are those of the list
// in cut_scene.cpp:
//
//   Routine scene = ShowCutScene("awaken_3017");
//   co_await scene;
Engine::Routine ShowCutScene(const char* name);

// What is seen of it.
class CutSceneView final : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> camera;
  Engine::Ref<Engine::Image> backdrop, thing;
  Engine::Ref<Engine::Skeleton> figure;
  Engine::Ref<Engine::Label> title;
};
COMPONENT(CutSceneView, camera, backdrop, thing, figure, title)

}  // namespace Drevan
