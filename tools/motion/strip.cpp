// Draws units and effects as film strips, one animation or effect a row.

#include <cstdio>

#include "engine/draw/drawing.h"
#include "engine/draw/graphics.h"
#include "engine/draw/window.h"
#include "engine/effects/effect_view.h"
#include "engine/effects/recipes.h"
#include "engine/motion/skeleton_view.h"
#include "engine/motion/skeletons.h"

namespace {

using namespace Engine;

constexpr const char* help =
    "motion_strip OUT.png WHAT...   run it in the project's folder\n"
    "  3001                  all animations of a unit; 1001_02: in a skin\n"
    "  3001:attack_melee_1   one; an orange bar marks an event\n"
    "  tower_2001+soldier_2001:idle   with who stands in it\n"
    "  Tower/2001_skill_2    an effect, on whom it usually sits; Status: all of a group\n"
    "  --zoom 1      pixels for one of the drawing     --at 0.4     only this second\n"
    "  --frames 10   pictures a row                    --black      silhouettes\n"
    "motion_strip --names   the table of all effects\n";

constexpr float step = 1 / 60.0f;

struct Options {
  std::string out;
  std::vector<std::string> what;
  float zoom = 1, at = -1;
  int frames = 10;
  bool black = false;
};

// An animation or effect. `place` leads from pixels of its drawing, y up, with the feet at 0, to those of the strip.
class Row {
 public:
  virtual ~Row() = default;
  virtual void Draw(DrawList& list, const Affine& place, float second) const = 0;

  Rect box;
  float length = 1;
  bool loop = false;
  std::vector<float> marks;
};

std::unique_ptr<SkeletonState> Begin(const std::string& unit, Name animation, float seconds) {
  const auto [asset, skin] = Skeletons::Find(unit);
  if (!asset) throw std::runtime_error("no unit " + unit);
  auto state = std::make_unique<SkeletonState>(asset);
  state->SetSkin(skin);
  if (animation) state->Set(0, animation, false);
  for (; seconds > 0; seconds -= step) state->Advance(std::min(step, seconds));
  return state;
}

class UnitRow : public Row {
 public:
  UnitRow(std::string unit, const Animation& animation, std::string soldier, bool black)
      : unit(std::move(unit)), soldier(std::move(soldier)), name(animation.name) {
    if (black) look.tint = {0, 0, 0, 255};
    length = animation.length, loop = animation.loop;
    for (const AnimationEvent& event : animation.events) marks.push_back(event.at);
    const auto state = Begin(this->unit, name, 0);
    const Figure* figure = SkeletonView::FigureOf(*state);
    if (!figure) throw std::runtime_error("no drawing for " + this->unit);
    stands = figure->stands;
    const float left = figure->toObject.x0, top = figure->toObject.y0;
    const float down = figure->skeleton->archetype == "effect" ? top : 24;
    box = {left * 1.2f, -down * 1.2f, -left * 2.4f, (top + down) * 1.2f};
  }

  void Draw(DrawList& list, const Affine& place, float second) const override {
    const auto state = Begin(unit, name, second);
    SkeletonView view;
    if (soldier.empty()) return view.Draw(*state, list, place, 1, look);
    view.Draw(*state, list, place, 1, look, SkeletonView::Parts::Behind);
    for (std::size_t i = stands.size(); i-- > 0;) {
      const auto archer = Begin(soldier, "attack_range_1", std::fmod(second + float(i) * 0.4f, 1.0f));
      SkeletonView().Draw(*archer, list, place * Affine::Of(stands[i], 0, {1, 1}), 0.72f, look);
    }
    view.Draw(*state, list, place, 1, look, SkeletonView::Parts::Front);
  }

 private:
  std::string unit, soldier;
  Name name;
  Look look;
  std::vector<Vec2> stands;
};

class EffectRow : public Row {
 public:
  explicit EffectRow(const std::string& name) : recipe(Effects::Recipes::Find(name)) {
    if (!recipe) throw std::runtime_error("no effect " + name);
    const auto space = std::min(recipe->socket.find(' '), recipe->socket.size());
    const std::string who = recipe->socket.substr(0, space), where = recipe->socket.substr(space);
    static const std::map<std::string, std::string> usual{
        {"enemy", "3001"}, {"ally", "soldier_2004"}, {"hero", "1001"}, {"tower", "tower_2001"},
        {"boss", "3020"},  {"brute", "3009"},        {"lamp", "8005"}};
    if (const auto found = usual.find(who); found != usual.end()) unit = found->second;
    static const std::map<std::string, float> heights{{" body", 21}, {" raised", 28}, {" middle", 60}, {" top", 190}};
    if (const auto found = heights.find(where); found != heights.end()) height = found->second;
    if (where == " overhead") height = who == "enemy" ? 122 : who == "boss" ? 330 : who == "tower" ? 190 : 150;
    length = recipe->length, loop = recipe->loop;

    float left = -80, right = 80, top = -170, bottom = 40;
    for (float share = 0.05f; share < 1; share += 0.05f) {
      std::vector<Effects::Sprite> sprites;
      Play(length * share).Draw(sprites);
      for (const Effects::Sprite& sprite : sprites) {
        if (sprite.alpha < 0.1f) continue;
        const float reach = std::min(std::abs(sprite.wide), 620.0f) / 2;
        left = std::min(left, sprite.at.x - reach), right = std::max(right, sprite.at.x + reach);
        top = std::min(top, sprite.at.y - reach), bottom = std::max(bottom, sprite.at.y + reach);
      }
    }
    box = {left, -bottom, right - left, bottom - top};
  }

  void Draw(DrawList& list, const Affine& place, float second) const override {
    const Effects::Running effect = Play(second);
    const Affine pixels = place * Affine{1, 0, 0, -1};
    Effects::Draw(effect, Effects::Plane::Ground, list, pixels);
    Effects::Draw(effect, Effects::Plane::Behind, list, pixels);
    if (!unit.empty()) {
      const auto state = Begin(unit, "idle", 0);
      SkeletonView().Draw(*state, list, place, state->Asset()->scale, Effects::Flashed({}, effect.UnitFlash()));
    }
    Effects::Draw(effect, Effects::Plane::Front, list, pixels);
  }

 private:
  Effects::Running Play(float until) const {
    const Effects::Place place{.at = {0, -height}, .scale = recipe->usual, .target = {230, -height - 60}};
    Effects::Running effect(*recipe, 7, place);
    for (; until > 0; until -= step) effect.Advance(std::min(step, until), place);
    return effect;
  }

  const Effects::Recipe* recipe;
  std::string unit;
  float height = 0;
};

std::vector<std::unique_ptr<Row>> MakeRows(const Options& options) {
  std::vector<std::unique_ptr<Row>> rows;
  for (const std::string& what : options.what) {
    const auto before = rows.size();
    for (const std::string& effect : Effects::Recipes::Names())
      if (effect == what || effect.starts_with(what + "/")) rows.push_back(std::make_unique<EffectRow>(effect));
    if (rows.size() > before) continue;
    const auto colon = std::min(what.find(':'), what.size()), plus = std::min(what.find('+'), colon);
    const std::string unit = what.substr(0, plus), animation = what.substr(colon);
    const std::string soldier = plus < colon ? what.substr(plus + 1, colon - plus - 1) : "";
    for (const Animation& one : Begin(unit, {}, 0)->Asset()->animations)
      if (animation.empty() || one.name == animation.substr(1))
        rows.push_back(std::make_unique<UnitRow>(unit, one, soldier, options.black));
    if (rows.size() == before) throw std::runtime_error("nothing to show for " + what);
  }
  return rows;
}

void Draw(const Options& options) {
  Graphics graphics("assets");
  const auto rows = MakeRows(options);
  const int frames = options.at >= 0 ? 1 : options.frames;
  const float zoom = options.zoom;
  float cell = 0, height = 0;
  for (const auto& row : rows) cell = std::max(cell, row->box.w), height += row->box.h;
  const int wide = int(cell * zoom * float(frames)), tall = int(height * zoom);
  Window window({.width = wide, .height = tall, .headless = true}, graphics.pictures, graphics.stamps);
  DrawList list(graphics.pictures);
  list.Fill({0, 0, float(wide), float(tall)}, {0xa9, 0xcf, 0x66});
  float top = 0;
  for (const auto& row : rows) {
    const float between = row->length / float(row->loop ? frames : std::max(frames - 1, 1));
    for (int frame = 0; frame < frames; frame++) {
      const float second = options.at >= 0 ? options.at : between * float(frame);
      const float left = cell * float(frame) + (cell - row->box.w) / 2;
      const Vec2 feet{left - row->box.x, top + row->box.y + row->box.h};
      row->Draw(list, Affine::Of(feet * zoom, 0, {zoom, -zoom}), second);
      for (const float mark : row->marks)
        if (std::abs(mark - second) <= between / 2)
          list.Fill({(left + 40) * zoom, top * zoom + 2, (row->box.w - 80) * zoom, 4}, {255, 122, 26});
    }
    top += row->box.h;
  }
  window.Show(list);
  if (!window.Save(options.out)) throw std::runtime_error("can't write " + options.out);
}

void PrintNames() {
  std::string group;
  for (const std::string& name : Effects::Recipes::Names()) {
    const Effects::Recipe* recipe = Effects::Recipes::Find(name);
    if (!recipe) continue;
    const std::string now = name.substr(0, name.find('/'));
    if (now != group)
      std::printf("\n## %s\n\n| Name | Seconds | Socket | Hit area | Scale | Note |\n|---|---|---|---|---|---|\n",
                  now.c_str());
    group = now;
    std::printf("| %s | %.2g%s | %s%s | ", name.substr(now.size() + 1).c_str(), double(recipe->length),
                recipe->loop ? ", loops" : "", recipe->socket.c_str(), recipe->follows ? ", follows" : "");
    const Vec2 size = recipe->hit.size / pixelsPerUnit;
    const float ahead = recipe->hit.middle.x / pixelsPerUnit;
    if (size.x > 0 && recipe->hit.round)
      std::printf("%.1f", double(size.x / 2));
    else if (size.x > 0)
      std::printf("%.1f x %.1f, middle %.1f ahead", double(size.x), double(size.y), double(ahead));
    std::printf(" | ");
    if (recipe->usual != 1) std::printf("%.3g", double(recipe->usual));
    std::printf(" | %s |\n", recipe->note.c_str());
  }
}

Options Read(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; i++) {
    const std::string argument = arguments[i];
    const auto next = [&] {
      if (++i >= count) throw std::runtime_error(help);
      return float(std::atof(arguments[i]));
    };
    if (argument == "--zoom")
      options.zoom = std::max(0.05f, next());
    else if (argument == "--frames")
      options.frames = std::max(1, int(next()));
    else if (argument == "--at")
      options.at = next();
    else if (argument == "--black")
      options.black = true;
    else if (argument.starts_with("--"))
      throw std::runtime_error(help);
    else if (options.out.empty())
      options.out = argument;
    else
      options.what.push_back(argument);
  }
  if (options.what.empty()) throw std::runtime_error(help);
  return options;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    if (count == 2 && std::string_view(arguments[1]) == "--names")
      PrintNames();
    else
      Draw(Read(count, arguments));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
