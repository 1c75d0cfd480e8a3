#include "engine/draw/card.h"

namespace Engine {

std::unique_ptr<Card> Card::Find(SDL_Window* window, bool waitForScreen) {
  unsigned flags =
      SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE | (waitForScreen ? SDL_RENDERER_PRESENTVSYNC : 0);
  SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, flags);
  if (!renderer) return nullptr;
  std::unique_ptr<Card> card(new Card(renderer));
  // A card that the processor plays is slower than we are, unless the player asked for it.
  using GetString = const unsigned char* (*)(unsigned);
  auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
  constexpr unsigned glRenderer = 0x1f01;
  auto* name = getString && SDL_GL_GetCurrentContext() ? reinterpret_cast<const char*>(getString(glRenderer)) : nullptr;
  if (!name || SDL_GetHint(SDL_HINT_RENDER_DRIVER)) return card;
  for (const char* played : {"llvmpipe", "softpipe", "SwiftShader"})
    if (std::strstr(name, played)) return nullptr;
  return card;
}

Card::Card(SDL_Renderer* renderer) : renderer(renderer), blank(NewTexture(1, 1)) {
  Pixel white = ~Pixel(0);
  SDL_UpdateTexture(blank.get(), nullptr, &white, sizeof white);
}

Vec2 Card::Size() const {
  int w = 0, h = 0;
  SDL_GetRendererOutputSize(renderer.get(), &w, &h);
  return {float(w), float(h)};
}

Card::Texture Card::NewTexture(int width, int height, int access) {
  static const SDL_BlendMode mode =
      SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                 SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
  Texture texture(SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_RGBA32, access, width, height));
  SDL_SetTextureBlendMode(texture.get(), mode);
  SDL_SetTextureScaleMode(texture.get(), SDL_ScaleModeLinear);
  return texture;
}

void Card::CopyPages(std::vector<Stamps::Page>& from) {
  pages.resize(from.size());
  for (std::size_t i = 0; i < from.size(); i++) {
    Stamps::Page& page = from[i];
    if (pages[i].id != page.id)
      pages[i] = {page.id, page.id ? NewTexture(page.bitmap.width, page.bitmap.height) : Texture()};
    if (page.changedFrom == page.changedTo) continue;
    SDL_Rect rows{0, page.changedFrom, page.bitmap.width, page.changedTo - page.changedFrom};
    SDL_UpdateTexture(pages[i].texture.get(), &rows, page.bitmap.Row(page.changedFrom),
                      page.bitmap.width * int(sizeof(Pixel)));
    page.changedFrom = page.changedTo = 0;
  }
}

void Card::Draw(const DrawList& list, Stamps& stamps) {
  stamps.Prepare(Wanted(list));
  CopyPages(stamps.Pages());
  depth = 0, page = -1;
  Aim();
  SDL_SetRenderDrawColor(renderer.get(), 0, 0, 0, 255);
  SDL_RenderClear(renderer.get());
  EachPolygon(list, list.Commands(), stamps, [&](const Polygon& polygon) {
    if (polygon.kind == DrawList::Kind::GroupBegins)
      BeginGroup();
    else if (polygon.kind == DrawList::Kind::GroupEnds)
      EndGroup(polygon.corners[0].colour);
    else
      Add(polygon, list, stamps);
  });
  Flush();
}

void Card::Read(Bitmap& picture) {
  SDL_RenderSetClipRect(renderer.get(), nullptr);
  SDL_RenderReadPixels(renderer.get(), nullptr, SDL_PIXELFORMAT_RGBA32, picture.pixels.data(),
                       picture.width * int(sizeof(Pixel)));
}

void Card::Add(const Polygon& polygon, const DrawList& list, const Stamps& stamps) {
  if (polygon.clip != clip) {
    Flush();
    clip = polygon.clip;
    const Rect& rect = list.Clips()[std::size_t(clip)];
    SDL_Rect area{int(rect.x), int(rect.y), int(rect.w), int(rect.h)};
    SDL_RenderSetClipRect(renderer.get(), clip == 0 ? nullptr : &area);
  }
  if (polygon.page >= 0 && polygon.page != page) {
    Flush();
    page = polygon.page;
  }
  // Plain colours come from the white spot of whatever page is in use.
  Vec2 size{1, 1}, white{0.5f, 0.5f};
  if (page >= 0) {
    const Bitmap& bitmap = stamps.Pages()[std::size_t(page)].bitmap;
    size = {float(bitmap.width), float(bitmap.height)}, white = {Stamps::whiteAt, Stamps::whiteAt};
  }
  int first = int(corners.size());
  for (int i = 0; i < polygon.count; i++) {
    const DrawList::Vertex& corner = polygon.corners[std::size_t(i)];
    Vec2 on = polygon.page >= 0 ? corner.on : white;
    corners.push_back({corner.at, corner.colour, {on.x / size.x, on.y / size.y}});
    if (i > 1) order.insert(order.end(), {first, first + i - 1, first + i});
  }
}

void Card::Flush() {
  SDL_Texture* texture = page >= 0 ? pages[std::size_t(page)].texture.get() : blank.get();
  if (!order.empty())
    SDL_RenderGeometryRaw(renderer.get(), texture, &corners[0].at.x, sizeof(Corner),
                          reinterpret_cast<SDL_Color*>(&corners[0].colour), sizeof(Corner), &corners[0].on.x,
                          sizeof(Corner), int(corners.size()), order.data(), int(order.size()), sizeof(int));
  corners.clear(), order.clear();
}

void Card::Aim() {
  SDL_SetRenderTarget(renderer.get(), depth > 0 ? layers[depth - 1].get() : nullptr);
  SDL_RenderSetClipRect(renderer.get(), nullptr);
  clip = -1;
}

void Card::BeginGroup() {
  Flush();
  if (layers.size() == depth) layers.emplace_back();
  Texture& layer = layers[depth];
  ++depth;
  Vec2 size = Size();
  int w = 0, h = 0;
  if (layer) SDL_QueryTexture(layer.get(), nullptr, nullptr, &w, &h);
  if (w != int(size.x) || h != int(size.y)) layer = NewTexture(int(size.x), int(size.y), SDL_TEXTUREACCESS_TARGET);
  Aim();
  SDL_SetRenderDrawColor(renderer.get(), 0, 0, 0, 0);
  SDL_RenderClear(renderer.get());
}

void Card::EndGroup(Pixel colour) {
  Flush();
  SDL_Texture* layer = layers[--depth].get();
  Aim();
  auto share = std::uint8_t(colour >> 24);
  SDL_SetTextureColorMod(layer, share, share, share);
  SDL_SetTextureAlphaMod(layer, share);
  SDL_RenderCopy(renderer.get(), layer, nullptr, nullptr);
}

}  // namespace Engine
