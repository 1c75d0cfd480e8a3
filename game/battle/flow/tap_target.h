#pragma once

namespace Drevan {

class CameraController;

// Something on the map that answers to a tap on its collider, or on one below it.
class TapTarget {
 public:
  virtual ~TapTarget() = default;
  // True keeps the tap from what lies behind.
  virtual bool OnTapped(CameraController& camera) = 0;
};

}  // namespace Drevan
