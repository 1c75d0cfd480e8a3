#include "engine/draw/stamps.h"

#include <atomic>

#include "engine/draw/workers.h"

namespace Engine {

// One that is drawn while the frames go on.
struct Stamps::Coming {
  int stamp;
  std::vector<Cut> strips;
  std::atomic<int> left;  // strips to be drawn
};

Stamps::Stamps() = default;
Stamps::~Stamps() { Finish(); }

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
  std::vector<int> missing, painted;
  for (int id : wanted) {
    Stamp& stamp = stamps[std::size_t(id)];
    if (stamp.page >= 0)
      pages[std::size_t(stamp.page)].lastShown = now;
    else if (stamp.page == waiting && stamp.strips == 0)
      painted.push_back(id);
    else if (stamp.page == waiting)
      missing.push_back(id), stamp.page = nothing;
  }

  struct Job {
    int stamp, strip, strips;
    Cut cut;
  };
  std::vector<Job> jobs;
  for (int id : missing) {
    int strips = stamps[std::size_t(id)].strips;
    for (int strip = 0; strip < strips; ++strip) jobs.push_back({id, strip, strips, {}});
  }
  Workers::Each(int(jobs.size()), [&](int i) {
    Job& job = jobs[std::size_t(i)];
    job.cut = stamps[std::size_t(job.stamp)].draw(job.strip, job.strips);
  });
  for (std::size_t i = 0; i < jobs.size();) {
    std::size_t first = i;
    Stamp& stamp = stamps[std::size_t(jobs[first].stamp)];
    std::vector<Cut> strips;
    for (; i < jobs.size() && jobs[i].stamp == jobs[first].stamp; ++i) strips.push_back(std::move(jobs[i].cut));
    Put(stamp, strips);
  }

  // What is painted may be made of the others. It draws what it still needs.
  for (int id : painted) {
    if (stamps[std::size_t(id)].page != waiting) continue;
    stamps[std::size_t(id)].page = nothing;
    Drawer draw = stamps[std::size_t(id)].draw;  // a copy, since there may be more stamps then
    std::vector<Cut> cut;
    cut.push_back(draw(0, 1));
    Put(stamps[std::size_t(id)], cut);
  }
}

bool Stamps::PrepareLater(int id) {
  Stamp& stamp = stamps[std::size_t(id)];
  if (stamp.page == waiting) {
    auto& one = *underWay.emplace_back(new Coming{id, std::vector<Cut>(std::size_t(stamp.strips)), stamp.strips});
    stamp.page = coming;
    Workers::Later(stamp.strips, [&one, draw = stamp.draw](int strip) {
      one.strips[std::size_t(strip)] = draw(strip, int(one.strips.size()));
      if (--one.left == 0) one.left.notify_all();
    });
  }
  if (stamp.page != coming) return true;
  auto one = std::ranges::find(underWay, id, [](auto& coming) { return coming->stamp; });
  if ((*one)->left > 0) return false;
  stamp.page = nothing;
  Put(stamp, (*one)->strips);
  underWay.erase(one);
  return true;
}

void Stamps::Finish() {
  for (auto& one : underWay)
    while (int left = one->left) one->left.wait(left);
}

void Stamps::Put(Stamp& stamp, std::span<Cut> strips) {
  int right = -1, bottom = -1;
  stamp.left = stamp.top = std::numeric_limits<int>::max();
  for (const Cut& strip : strips)
    if (!strip.bitmap.Empty()) {
      stamp.left = std::min(stamp.left, strip.left), right = std::max(right, strip.left + strip.bitmap.width);
      stamp.top = std::min(stamp.top, strip.top), bottom = std::max(bottom, strip.top + strip.bitmap.height);
    }
  if (right < 0) return;
  const int width = stamp.width = right - stamp.left, height = stamp.height = bottom - stamp.top;
  int columns = (width + grain - 1) / grain, at = 0, best = side + 1;
  Page* page = nullptr;
  if (width <= side / 2 && height <= side / 2)
    for (Page& open : pages) {  // lowest first, so that what comes together lies together
      if (open.heights.empty()) continue;
      for (int x = 0; x + columns < int(open.heights.size()); ++x) {
        int y = *std::max_element(open.heights.begin() + x, open.heights.begin() + x + columns);
        if (y + height < side && y < best) page = &open, at = x, best = y;
      }
      if (page) break;
    }
  if (!page) {
    bool large = width > side / 2 || height > side / 2;
    page = large ? &NewPage(width + 1, height + grain + 1) : &NewPage(side, side);
    if (!large) page->heights.assign(side / grain, grain);
    at = 0, best = grain;
  }
  for (int x = at; x < at + columns && !page->heights.empty(); ++x) page->heights[std::size_t(x)] = best + height;
  for (const Cut& strip : strips)  // without their clear margins, which overlap
    for (int y = 1; y + 1 < strip.bitmap.height; ++y)
      std::copy_n(strip.bitmap.Row(y), strip.bitmap.width,
                  page->bitmap.Row(best + strip.top - stamp.top + y) + at * grain + strip.left - stamp.left);
  bool seen = page->changedFrom == page->changedTo;
  page->changedFrom = seen ? best : std::min(page->changedFrom, best);
  page->changedTo = seen ? best + height : std::max(page->changedTo, best + height);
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
