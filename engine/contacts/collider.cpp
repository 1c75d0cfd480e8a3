#include "engine/contacts/collider.h"

#include "engine/contacts/contact_grid.h"
#include "engine/contacts/contacts.h"
#include "engine/object/scene_object.h"
#include "engine/time/frame.h"

namespace Engine {

void Collider::OnEnable() { Contacts::Join(*this); }
void Collider::OnDisable() { Contacts::Leave(*this); }

void CircleCollider::Place(ContactGrid& grid, int id) const {
  const Affine& world = Object().World();
  float scale = std::max(Vec2{world.xx, world.xy}.LengthSquared(), Vec2{world.yx, world.yy}.LengthSquared());
  grid.SetCircle(id, world(offset), radius * std::sqrt(scale));
}

void BoxCollider::Place(ContactGrid& grid, int id) const {
  Vec2 half = size / 2;
  const Vec2 corners[] = {offset - half, offset + Vec2{half.x, -half.y}, offset + half, offset + Vec2{-half.x, half.y}};
  grid.SetPolygon(id, corners, Object().World());
}

void PolygonCollider::Place(ContactGrid& grid, int id) const {
  grid.SetPolygon(id, corners, Object().World() * Affine{1, 0, 0, 1, offset.x, offset.y});
}

Routine OpenFor(Ref<Collider> collider, float seconds) {
  if (!collider) co_return;
  collider->SetEnabled(true);
  if (seconds < Time::step) {
    co_await PhysicsStep();
  } else {
    co_await Wait(seconds);
  }
  if (collider) collider->SetEnabled(false);
}

}  // namespace Engine
