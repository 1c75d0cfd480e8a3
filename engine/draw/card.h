#pragma once

#include <SDL2/SDL.h>

#include <memory>
#include <vector>

#include "engine/draw/polygons.h"

namespace Engine {

template <auto destroy>
struct Destroy {
  void operator()(auto* thing) const { destroy(thing); }
};

// Draws lists on a graphics card. Only window.cpp needs it.
class Card {
 public:
  // None where there is no card, nor anything that is faster than our own drawing.
  static std::unique_ptr<Card> Find(SDL_Window* window, bool waitForScreen);

  Vec2 Size() const;
  void Draw(const DrawList& list, Stamps& stamps);
  void Show() { SDL_RenderPresent(renderer.get()); }
  void Read(Bitmap& picture);

 private:
  using Texture = std::unique_ptr<SDL_Texture, Destroy<SDL_DestroyTexture>>;
  struct Copy {
    int id = 0;
    Texture texture;
  };
  struct Corner {
    Vec2 at;
    Pixel colour;
    Vec2 on;  // 0 to 1 over the page
  };

  explicit Card(SDL_Renderer* renderer);
  Texture NewTexture(int width, int height, int access = SDL_TEXTUREACCESS_STATIC);
  void CopyPages(std::vector<Stamps::Page>& from);
  void Add(const Polygon& polygon, const DrawList& list, const Stamps& stamps);
  void Flush();
  void BeginGroup();
  void EndGroup(Pixel colour);
  void Aim();  // at the innermost open group, or at the screen

  std::unique_ptr<SDL_Renderer, Destroy<SDL_DestroyRenderer>> renderer;
  std::vector<Copy> pages;
  Texture blank;
  std::vector<Texture> layers;  // where groups gather, one for each depth
  std::size_t depth = 0;

  // What goes to the card at once: pieces from one page, in one clip.
  int page = -1, clip = -1;
  std::vector<Corner> corners;
  std::vector<int> order;
};

}  // namespace Engine
