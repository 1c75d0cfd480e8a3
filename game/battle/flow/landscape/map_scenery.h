#pragma once

#include <memory>

#include "engine/motion/stage.h"

namespace Drevan {

struct MapPicture;

// Draws a map's ground, and what stands on it each at its own depth.
class MapScenery final : public Engine::StagePart {
 public:
  std::string file;  // of Maps/

  void PutOutLamps();  // and with them the day

  void DrawOnCanvas(Engine::DrawList&, const Engine::Affine&, const Engine::Look&) override {}

 private:
  void Enter() override;
  void DrawInWorld(Engine::DrawList& list, const Engine::Affine& lens, int step) override;

  std::shared_ptr<const MapPicture> picture;  // made when it is first seen
  double putOutAt = -1;                       // in real time: the battle stands still by then
};
COMPONENT(MapScenery, file)

}  // namespace Drevan
