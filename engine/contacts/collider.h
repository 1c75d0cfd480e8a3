#pragma once

#include <vector>

#include "engine/object/fields.h"
#include "engine/time/routine.h"

namespace Engine {

class ContactGrid;

// An area of its object that notices other colliders; it never pushes anything. Whom it meets depends on its object's
// layer. Contacts are told to the other components on the object, switched on or not, and to the nearest component
// further up that declares `ownsColliders`. The shape follows its object with all parents, scale included.
class Collider : public Component {
 public:
  Vec2 offset;

  void OnEnable() final;
  void OnDisable() final;

 protected:
  friend class Contacts;
  // Gives the grid the shape as it stands now.
  virtual void Place(ContactGrid& grid, int id) const = 0;

 private:
  int id = -1;             // in the grid, while it is on
  Ref<SceneObject> owner;  // further up, if its components hear of this
};

class CircleCollider final : public Collider {
 public:
  float radius = 0.5f;

 protected:
  void Place(ContactGrid& grid, int id) const override;
};
COMPONENT(CircleCollider, radius, offset)

class BoxCollider final : public Collider {
 public:
  Vec2 size{1, 1};

 protected:
  void Place(ContactGrid& grid, int id) const override;
};
COMPONENT(BoxCollider, size, offset)

class PolygonCollider final : public Collider {
 public:
  std::vector<Vec2> corners;

 protected:
  void Place(ContactGrid& grid, int id) const override;
};
COMPONENT(PolygonCollider, corners, offset)

// Switches a collider on for so many game seconds, and always for one whole physics step, so that it meets everybody in
// it once.
Routine OpenFor(Ref<Collider> collider, float seconds);

}  // namespace Engine
