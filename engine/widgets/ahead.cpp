#include "engine/widgets/ahead.h"

#include "engine/draw/graphics.h"
#include "engine/draw/polygons.h"
#include "engine/draw/workers.h"
#include "engine/object/template.h"
#include "engine/widgets/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/layouts.h"
#include "engine/widgets/widget.h"

namespace Engine {

namespace {

// Of a list that is never shown: at just the sizes at which it would be.
template <class Fill>
std::vector<int> Shown(Fill fill) {
  Graphics& graphics = Graphics::Get();
  DrawList list(graphics.pictures);
  const bool always = std::exchange(graphics.pictures.always, true);
  fill(list);
  graphics.pictures.always = always;
  std::vector<int> wanted = Wanted(list);
  std::ranges::sort(wanted);
  wanted.erase(std::unique(wanted.begin(), wanted.end()), wanted.end());
  // What is put together from others is drawn by who shows it.
  std::erase_if(wanted, [&](int id) { return graphics.stamps[id].strips == 0; });
  return wanted;
}

// A layout's widgets as they would stand on the whole glass.
class Pattern {
 public:
  explicit Pattern(const SceneObject& root) {
    Gather(root, -1);
    const Vec2 glass = Glass::Size();
    Arrange(spots, {glass, Glass::Unsafe(), std::min(glass.x / 1920, glass.y / 1080)}, places);
  }

  void DrawLarge(DrawList& list) const {
    constexpr float large = 200'000;  // pixels
    for (std::size_t i = 0; i < widgets.size(); i++) {
      const auto& [rect, unit] = places[i];
      if (widgets[i] && widgets[i]->PaintsItself() && rect.w * rect.h > large) widgets[i]->Draw({list, rect, unit, {}});
    }
  }

 private:
  void Gather(const SceneObject& object, int parent) {
    static const Box whole;
    const std::size_t i = spots.size();
    const auto* widget = object.Get<Widget>();
    spots.push_back({.box = widget ? &widget->GetBox() : &whole, .parent = parent});
    if (const auto* image = dynamic_cast<const Image*>(widget)) spots.back().natural = image->Natural();
    widgets.push_back(widget);
    for (const SceneObject* child : object.Children())
      if (child->IsSwitchedOn()) Gather(*child, int(i));  // others may never be seen
    spots[i].end = int(spots.size());
  }

  std::vector<Spot> spots;
  std::vector<const Widget*> widgets;
  std::vector<Place> places;
};

// Where no frames are shown, nobody waits for pictures; and with one processor nobody could draw them meanwhile.
bool IsOfUse() { return !Graphics::Get().pictures.always && Workers::Count() > 1; }

std::size_t BytesOnScreen() {
  const Stamps& stamps = Graphics::Get().stamps;
  std::size_t bytes = 0;
  for (const Stamps::Page& page : stamps.Pages())
    if (page.lastShown + 1 >= stamps.Frame()) bytes += page.bitmap.pixels.size() * sizeof(Pixel);
  return bytes;
}

// As if they were on the screen: so that others go first when there is no more room.
void Keep(const std::vector<int>& ids) {
  Stamps& stamps = Graphics::Get().stamps;
  for (int id : ids)
    if (int page = stamps[id].page; page >= 0) stamps.Pages()[std::size_t(page)].lastShown = stamps.Frame();
}

}  // namespace

Routine DrawAhead(std::vector<std::string> layouts) {
  if (!IsOfUse()) co_return;
  std::size_t bytes = BytesOnScreen();
  std::vector<int> there;
  for (const std::string& layout : layouts) {
    std::vector<int> shown;
    if (const auto made = Layouts::Get().MakeTemplate(layout))
      shown = Shown([&](DrawList& list) { Pattern(made->Pattern()).DrawLarge(list); });
    for (int id : shown) {
      Stamps& stamps = Graphics::Get().stamps;
      while (!stamps.PrepareLater(id)) co_await NextFrame();
      there.push_back(id);
      Keep(there);
      bytes += std::size_t(stamps[id].width) * std::size_t(stamps[id].height) * sizeof(Pixel);
      if (bytes > stamps.budget / 8 * 7) co_return;  // the next one would push the first ones out
    }
    co_await NextFrame();
  }
}

std::vector<int> FindMissing(Canvas& canvas) {
  if (!IsOfUse()) return {};
  std::vector<int> shown = Shown([&](DrawList& list) { canvas.Draw(list); });
  std::erase_if(shown, [](int id) { return Graphics::Get().stamps[id].page >= 0; });
  return shown;
}

Routine DrawMeanwhile(std::vector<int> stamps) {
  for (int id : stamps) Graphics::Get().stamps.PrepareLater(id);
  for (int id : stamps)
    while (!Graphics::Get().stamps.PrepareLater(id)) co_await NextFrame();
}

}  // namespace Engine
