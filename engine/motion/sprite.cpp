#include "engine/motion/sprite.h"

#include "engine/draw/graphics.h"
#include "engine/object/scene_object.h"

namespace Engine {

DrawRank Sprite::Rank() const {
  DrawRank rank = StagePart::Rank();
  if (lies) rank.plane = DrawRank::Ground;
  return rank;
}

void Sprite::DrawInWorld(DrawList& list, const Affine& lens, int) {
  Draw(list, lens * Object().World(), 1 / pixelsPerUnit, {});
}

void Sprite::DrawOnCanvas(DrawList& list, const Affine& place, const Look& look) { Draw(list, place, 1, look); }

// `unit`: what a pixel of the drawing takes of the object's space.
void Sprite::Draw(DrawList& list, const Affine& place, float unit, const Look& around) {
  if (!isShown) return;
  Pictures& pictures = Graphics::Get().pictures;
  if (shown != address) picture = pictures.Find(address), shown = address;
  if (!picture) return;
  const Rect box = pictures.Box(picture);
  const Vec2 scale = size == Vec2() ? Vec2{unit, unit} : Vec2{size.x / box.w, size.y / box.h};
  const Vec2 origin{box.x + box.w / 2, stands ? box.y + box.h - 24 : box.y + box.h / 2};
  Look look = around;
  look.tint = around.tint * tint;
  look.grey |= grey;
  const Affine own{scale.x, 0, 0, -scale.y, -origin.x * scale.x, origin.y * scale.y};
  const Affine toPixels = place * own;
  const bool keepsSize = std::abs(scale.x - scale.y) < 1e-5f;
  list.DrawTurned(picture, toPixels, keepsSize ? std::sqrt(std::abs(toPixels.Determinant())) : 0, look);
}

}  // namespace Engine
