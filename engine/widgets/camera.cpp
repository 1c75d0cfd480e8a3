#include "engine/widgets/camera.h"

#include "engine/object/scene_object.h"

namespace Engine {

namespace {

Vec2 glassSize{1280, 720};
Edges glassUnsafe;
std::vector<Camera*> cameras;  // that are on

}  // namespace

Vec2 Glass::Size() { return glassSize; }
const Edges& Glass::Unsafe() { return glassUnsafe; }
void Glass::Set(Vec2 size, const Edges& unsafe) {
  glassSize = {std::max(size.x, 1.f), std::max(size.y, 1.f)};
  glassUnsafe = unsafe;
}

Affine Camera::Lens() const {
  float k = PixelsPerUnit();
  Vec3 at = Position();
  Affine turned = Affine::Of({}, -Object().Rotation(), {1, 1});
  return Affine{k, 0, 0, -k, glassSize.x / 2, glassSize.y / 2} * turned * Affine{1, 0, 0, 1, -at.x, -at.y};
}

Rect Camera::View() const {
  Vec3 at = Position();
  float width = 2 * size * glassSize.x / glassSize.y;
  return {at.x - width / 2, at.y - size, width, 2 * size};
}

Camera* Camera::Main() {
  for (Camera* one : cameras)
    if (one->isMain) return one;
  return cameras.empty() ? nullptr : cameras.front();
}

Camera* Camera::OfWorld() {
  for (std::size_t i = cameras.size(); i-- > 0;)
    if (cameras[i]->isMain || cameras[i]->seesWorld) return cameras[i];
  return nullptr;
}

void Camera::OnEnable() { cameras.push_back(this); }
void Camera::OnDisable() { std::erase(cameras, this); }

}  // namespace Engine
