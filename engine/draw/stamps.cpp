#include "engine/draw/stamps.h"

#include "engine/draw/workers.h"

namespace Engine {

namespace {

Cut Join(std::vector<Cut>& strips) {
  if (strips.size() == 1) return std::move(strips[0]);
  int left = strips[0].left, right = left, top = strips[0].top;
  for (const Cut& strip : strips)
    left = std::min(left, strip.left), right = std::max(right, strip.left + strip.bitmap.width);
  Cut all{Bitmap(right - left, strips.back().top + strips.back().bitmap.height - top), left, top};
  for (const Cut& strip : strips)  // without their clear margins, which overlap
    for (int y = 1; y + 1 < strip.bitmap.height; ++y)
      std::copy_n(strip.bitmap.Row(y), strip.bitmap.width, all.bitmap.Row(strip.top - top + y) + strip.left - left);
  return all;
}

}  // namespace

int Stamps::Add(Drawer draw, int strips) {
  stamps.push_back({std::move(draw), strips});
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

  struct Job {
    int stamp, strip, strips;
    Cut cut;
  };
  std::vector<Job> jobs;
  for (int id : missing) {
    int strips = stamps[std::size_t(id)].strips;
    for (int strip = 0; strip < std::max(strips, 1); ++strip) jobs.push_back({id, strip, strips, {}});
  }
  for (Job& job : jobs)
    if (job.strips == 0) {
      Drawer draw = stamps[std::size_t(job.stamp)].draw;  // a copy, since drawing may need more stamps
      job.cut = draw(0, 1);
    }
  Workers::Each(int(jobs.size()), [&](int i) {
    Job& job = jobs[std::size_t(i)];
    if (job.strips > 0) job.cut = stamps[std::size_t(job.stamp)].draw(job.strip, job.strips);
  });
  for (std::size_t i = 0; i < jobs.size();) {
    std::size_t first = i;
    Stamp& stamp = stamps[std::size_t(jobs[first].stamp)];
    std::vector<Cut> strips;
    for (; i < jobs.size() && jobs[i].stamp == jobs[first].stamp; ++i)
      if (!jobs[i].cut.bitmap.Empty()) strips.push_back(std::move(jobs[i].cut));
    if (strips.empty()) continue;
    Cut cut = Join(strips);
    stamp.left = cut.left, stamp.top = cut.top;
    stamp.width = cut.bitmap.width, stamp.height = cut.bitmap.height;
    Put(stamp, cut.bitmap);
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
