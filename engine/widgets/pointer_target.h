#pragma once

#include "engine/base/vec.h"

namespace Engine {

// A component that wants to know what the pointer does on its object and on what is in it. Places are pixels, y down.
class PointerTarget {
 public:
  virtual ~PointerTarget() = default;
  virtual bool WantsPointer() const { return true; }

  virtual void OnPointerDown(Vec2 /*at*/) {}
  virtual void OnPointerUp(Vec2 /*at*/) {}     // after each "down", wherever the pointer is then
  virtual void OnPointerClick(Vec2 /*at*/) {}  // went down and up here without dragging anything
  virtual void OnPointerEnter() {}
  virtual void OnPointerExit() {}
};

// A component that the pointer may drag along. The nearest one that takes this way gets it.
class DragTarget {
 public:
  virtual ~DragTarget() = default;
  virtual bool TakesDrag(Vec2 way) const = 0;
  virtual bool TakesAtOnce() const { return false; }  // without a first stretch that tells a drag from a tap

  virtual void OnDragBegin(Vec2 /*at*/) {}
  virtual void OnDrag(Vec2 at, Vec2 by) = 0;
  virtual void OnDragEnd(Vec2 /*pixelsPerSecond*/) {}
  virtual bool OnWheel(float /*notches*/) { return false; }
};

}  // namespace Engine
