#include "engine/draw/stamps.h"

#include "engine/draw/workers.h"

namespace Engine {

int Stamps::Add(std::function<Cut()> draw, bool anywhere) {
  stamps.push_back({std::move(draw), anywhere});
  return int(stamps.size()) - 1;
}

std::size_t Stamps::Bytes() const {
  std::size_t bytes = 0;
  for (const Page& page : pages) bytes += page.bitmap.pixels.size() * sizeof(Pixel);
  return bytes;
}

void Stamps::Prepare(std::span<const int> wanted) {
  std::vector<int> missing;
  for (int id : wanted) {
    Stamp& stamp = stamps[std::size_t(id)];
    if (stamp.page >= 0)
      pages[std::size_t(stamp.page)].lastShown = now;
    else if (stamp.page == waiting)
      missing.push_back(id), stamp.page = nothing;
  }
  if (missing.empty()) return;
  std::vector<Cut> cuts(missing.size());
  for (std::size_t i = 0; i < missing.size(); ++i) {
    // A copy, since drawing may need more stamps.
    auto [draw, anywhere] = std::pair(stamps[std::size_t(missing[i])].draw, stamps[std::size_t(missing[i])].anywhere);
    if (!anywhere) cuts[i] = draw();
  }
  Workers::Each(int(missing.size()), [&](int i) {
    const Stamp& stamp = stamps[std::size_t(missing[std::size_t(i)])];
    if (stamp.anywhere) cuts[std::size_t(i)] = stamp.draw();
  });
  for (std::size_t i = 0; i < missing.size(); ++i) {
    Stamp& stamp = stamps[std::size_t(missing[i])];
    if (cuts[i].bitmap.Empty()) continue;
    stamp.left = cuts[i].left, stamp.top = cuts[i].top;
    stamp.width = cuts[i].bitmap.width, stamp.height = cuts[i].bitmap.height;
    Put(stamp, cuts[i].bitmap);
  }
}

void Stamps::Put(Stamp& stamp, const Bitmap& bitmap) {
  int columns = (bitmap.width + grain - 1) / grain, at = 0, best = side + 1;
  Page* page = nullptr;
  if (bitmap.width <= side / 2 && bitmap.height <= side / 2)
    for (Page& open : pages) {  // lowest first, so that what comes together lies together
      if (open.heights.empty()) continue;
      for (int x = 0; x + columns < int(open.heights.size()); ++x) {
        int y = *std::max_element(open.heights.begin() + x, open.heights.begin() + x + columns);
        if (y + bitmap.height < side && y < best) page = &open, at = x, best = y;
      }
      if (page) break;
    }
  if (!page) {
    bool large = bitmap.width > side / 2 || bitmap.height > side / 2;
    page = large ? &NewPage(bitmap.width + 1, bitmap.height + grain + 1) : &NewPage(side, side);
    if (!large) page->heights.assign(side / grain, grain);
    at = 0, best = grain;
  }
  for (int x = at; x < at + columns && !page->heights.empty(); ++x)
    page->heights[std::size_t(x)] = best + bitmap.height;
  for (int y = 0; y < bitmap.height; ++y)
    std::copy_n(bitmap.Row(y), bitmap.width, page->bitmap.Row(best + y) + at * grain);
  bool seen = page->changedFrom == page->changedTo;
  page->changedFrom = seen ? best : std::min(page->changedFrom, best);
  page->changedTo = seen ? best + bitmap.height : std::max(page->changedTo, best + bitmap.height);
  page->lastShown = now;
  stamp.page = int(page - pages.data()), stamp.x = at * grain, stamp.y = best;
}

Stamps::Page& Stamps::NewPage(int width, int height) {
  MakeRoom(std::size_t(width) * std::size_t(height) * sizeof(Pixel));
  auto free = std::ranges::find(pages, 0, &Page::id);
  if (free == pages.end()) free = pages.emplace(pages.end());
  *free = {++lastId, Bitmap(width, height), 0, height, now, {}};
  for (int y = 0; y < 3; ++y) std::fill_n(free->bitmap.Row(y), 3, ~Pixel(0));
  return *free;
}

void Stamps::MakeRoom(std::size_t bytes) {
  while (Bytes() + bytes > budget) {
    Page* oldest = nullptr;
    for (Page& page : pages)
      if (page.id != 0 && page.lastShown < now && (!oldest || page.lastShown < oldest->lastShown)) oldest = &page;
    if (!oldest) return;  // all of it is on the screen
    int index = int(oldest - pages.data());
    for (Stamp& stamp : stamps)
      if (stamp.page == index) stamp.page = waiting;
    *oldest = {};
  }
}

}  // namespace Engine
