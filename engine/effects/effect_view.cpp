/*
 * Turns the sprites of a running effect into commands of a draw list. Draw asks for the sprites
 * anew at each call, keeps those of one plane and finds their pictures through a table indexed by
 * the recipes' numbers. Flashed works an effect's flash into the look of the unit that carries it.
 */
#include "engine/effects/effect_view.h"

#include "engine/draw/graphics.h"
#include "engine/effects/recipes.h"

namespace Engine::Effects {
namespace {

std::uint8_t Byte(float part) { return std::uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

// Sprites name pictures by numbers of their own.
Picture PictureOf(std::uint16_t number) {
  struct Shelf {
    int graphics = 0;
    std::vector<Picture> pictures;
  };
  static Shelf shelf;
  Graphics& graphics = Graphics::Get();
  // Pictures found in one Graphics don't hold for another, so a changed number empties the table.
  if (shelf.graphics != graphics.number) shelf = {graphics.number, {}};
  while (shelf.pictures.size() <= number)
    shelf.pictures.push_back(graphics.pictures.Find(Recipes::Pictures()[shelf.pictures.size()]));
  return shelf.pictures[number];
}

}  // namespace

void Draw(const Running& effect, Plane plane, DrawList& list, const Affine& place, const Engine::Look& look) {
  static std::vector<Sprite> sprites;
  sprites.clear();
  effect.Draw(sprites);
  for (const Sprite& sprite : sprites) {
    if (sprite.plane != plane || sprite.alpha <= 0.004f) continue;
    const Picture picture = PictureOf(sprite.picture);
    if (!picture) continue;
    const Rect box = Graphics::Get().pictures.Box(picture);
    // Both sizes are divided by the width, which keeps the picture's proportions: wide and tall of
    // 128 make a 64 by 32 box 128 by 64.
    Affine own = Affine::Of(sprite.at, sprite.turn, {sprite.wide / box.w, sprite.tall / box.w});
    const Vec2 middle = own.Direction(box.Middle());
    own.x0 -= middle.x, own.y0 -= middle.y;
    Engine::Look coloured = look;
    coloured.tint = look.tint * Colour{Byte(sprite.red), Byte(sprite.green), Byte(sprite.blue), Byte(sprite.alpha)};
    list.DrawTurned(picture, place * own, 0, coloured);
  }
}

Engine::Look Flashed(const Engine::Look& look, const Flash& flash) {
  Engine::Look changed = look;
  if (flash.tint) {
    // Strength 0.5 and colour 0 give 1 - 0.5 * 1 = 0.5, which is byte 128.
    const auto part = [&](float colour) { return Byte(1 - flash.strength * (1 - colour)); };
    changed.tint = look.tint * Colour{part(flash.red), part(flash.green), part(flash.blue)};
  } else if (flash.strength > 0) {
    changed.flash = {Byte(flash.red), Byte(flash.green), Byte(flash.blue), Byte(flash.strength)};
  }
  return changed;
}

}  // namespace Engine::Effects
