/*
 * Reads effect recipes from JSON files and keeps them, one Shelf per opened folder. Find looks a
 * name up and on a miss has Load work out the skin and a Reader gather the file with its kin, then
 * its members, then its layers. Curves are sampled into each layer's looks at load time, and
 * picture names become numbers in the shelf's list, which effect drawing resolves later. Opening
 * another folder replaces the shelf, and with it the recipes that Find has handed out. Check runs
 * through the recipes of the folder and collects their faults.
 */
#include "engine/effects/recipes.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/motion/skin_name.h"
#include "engine/sound/sound.h"

namespace Engine::Effects {
namespace {

using Swaps = std::map<std::string, std::string, std::less<>>;  // materials and colours: what stands in for what

// These tables lead from a member's name in the file to the field it fills, so a further plain
// value of a layer needs just an entry here. ReadLayer tries them before the members that need
// code of their own.
const std::map<std::string, Range Layer::*, std::less<>> ranges{{"life", &Layer::life},     {"size", &Layer::size},
                                                                {"turn", &Layer::turn},     {"spin", &Layer::spin},
                                                                {"toward", &Layer::toward}, {"reach", &Layer::reach}};
const std::map<std::string, float Layer::*, std::less<>> numbers{{"at", &Layer::at},
                                                                 {"over", &Layer::over},
                                                                 {"orbit", &Layer::orbit},
                                                                 {"flat", &Layer::flat},
                                                                 {"gravity", &Layer::gravity}};
const std::map<std::string, bool Layer::*, std::less<>> switches{{"once", &Layer::once},   {"rim", &Layer::rim},
                                                                 {"stays", &Layer::stays}, {"faces", &Layer::faces},
                                                                 {"beam", &Layer::beam},   {"aims", &Layer::aims}};
const std::map<std::string, float Look::*, std::less<>> curves{{"slide", &Look::slide}, {"rise", &Look::rise},
                                                               {"wide", &Look::wide},   {"tall", &Look::tall},
                                                               {"sway", &Look::sway},   {"alpha", &Look::alpha}};
const std::map<std::string, Plane, std::less<>> planes{
    {"ground", Plane::Ground}, {"behind", Plane::Behind}, {"front", Plane::Front}, {"around", Plane::Around}};

std::vector<float> ReadNumbers(const Json& json, std::size_t count) {
  if (!json.IsList() || json.Size() != count) json.Fail("not " + std::to_string(count) + " values");
  std::vector<float> result;
  for (auto [_, number] : json) result.push_back(number.Float());
  return result;
}

// A single number is a range without width: 3 gives 3 to 3.
Range ReadRange(const Json& json) {
  if (json.IsNumber()) return {json.Float(), json.Float()};
  const auto ends = ReadNumbers(json, 2);
  return {ends[0], ends[1]};
}

// A value over a copy's life.
struct Key {
  float at, value;
};
using Keys = std::vector<Key>;

// Spreads entries over the life: three lie at 0, 0.5 and 1. The lower bound of 1 keeps a single
// entry at 0 instead of dividing by zero.
float Even(std::size_t i, std::size_t count) { return float(i) / std::max(1.0f, float(count) - 1); }

// Takes a number, a list of values, or pairs whose percent becomes a share from 0 to 1. The forms
// may be mixed, since a bare value gets its place from its index: [1, [50, 2], 0] has keys at 0,
// 0.5 and 1.
Keys ReadKeys(const Json& json) {
  if (json.IsNumber()) return {{0, json.Float()}};
  if (json.Size() == 0) json.Fail("no number, [value, ...] or [[percent, value], ...]");
  Keys keys;
  for (auto [_, key] : json) {
    if (key.IsList()) {
      const auto pair = ReadNumbers(key, 2);
      keys.push_back({pair[0] / 100, pair[1]});
    } else {
      keys.push_back({Even(keys.size(), json.Size()), key.Float()});
    }
    // Two keys at the same place are refused too, because At divides by the distance between
    // neighbours.
    if (keys.size() > 1 && keys.back().at <= keys[keys.size() - 2].at) key.Fail("keys are out of order");
  }
  return keys;
}

// Smooth through the keys, never beyond them.
float At(const Keys& keys, float share) {
  const auto after = std::ranges::find_if(keys, [&](const Key& key) { return key.at > share; });
  // Outside the keys the end values hold. A single key ends here or in the next line, so the
  // slopes below can count on two.
  if (after == keys.begin()) return keys.front().value;
  if (after == keys.end()) return keys.back().value;
  const auto slope = [](const Key& a, const Key& b) { return (b.value - a.value) / (b.at - a.at); };
  const auto bend = [&](Keys::const_iterator key) {
    if (key == keys.begin()) return slope(key[0], key[1]);
    if (key + 1 == keys.end()) return slope(key[-1], key[0]);
    const float before = slope(key[-1], key[0]), next = slope(key[0], key[1]);
    // Where the slopes on both sides differ in sign, or one is 0, the curve is level at the key;
    // otherwise it takes their harmonic mean, which stays near the flatter one. That is what keeps
    // it from overshooting.
    return before * next > 0 ? 2 * before * next / (before + next) : 0;
  };
  const auto before = after - 1;
  const float span = after->at - before->at, t = (share - before->at) / span;
  const float a = bend(before) * span, b = bend(after) * span, way = after->value - before->value;
  // A cubic with the slopes a and b at its ends. Values 0, 1, 0 at 0, 0.5 and 1 give, for share
  // 0.25, t = 0.5, a = 1, b = 0 and way = 1, so 0.5 * (1 + 0.5 * (1 - 0.5)) = 0.625.
  return before->value + t * (a + t * (3 * way - 2 * a - b + t * (a + b - 2 * way)));
}

template <class Set>
void ForEachLook(Layer& layer, const Set& set) {
  for (std::size_t i = 0; i < layer.looks.size(); i++) set(layer.looks[i], float(i) / Layer::steps);
}

// An object that takes over what it lacks from others, the nearest kin first.
struct Merged {
  // The object itself comes first, then what it builds on, so the order decides who wins.
  std::vector<Json> kin;

  Json operator[](std::string_view key) const {
    for (const Json& one : kin)
      if (Json found = one[key]) return found;
    return {};
  }
  template <class Visit>
  void ForEach(const Visit& visit) const {
    // A key is passed over if a nearer object has it, so a visitor gets it from the nearest one
    // alone, as with operator[].
    for (std::size_t i = 0; i < kin.size(); i++)
      for (auto [key, value] : kin[i])
        if (std::none_of(kin.begin(), kin.begin() + i,
                         [&, key = key](const Json& nearer) { return bool(nearer[key]); }))
          visit(key, value);
  }
};

struct Shelf {
  explicit Shelf(std::string from) : folder(std::move(from)), common(Json::Read(folder + "/common.json")) {}

  // common.json: colours, usual layers, and what the skins of units change.
  Json Common(std::string_view group, const Json& name) const {
    const Json found = common[group][name.View()];
    if (!found) name.Fail("no \"" + name.Text() + "\" among the " + std::string(group));
    return found;
  }

  std::string folder;
  Json common;
  // A null entry stands for a recipe that could not be read.
  std::map<std::string, std::unique_ptr<const Recipe>, std::less<>> recipes;
  // A layer stores indices into this list, so names are appended and neither moved nor removed.
  std::vector<std::string> pictures;
};

// Apart from Get, so that Open can set a folder without the usual one being read first.
std::unique_ptr<Shelf>& Opened() {
  static std::unique_ptr<Shelf> shelf;
  return shelf;
}

Shelf& Get() {
  if (!Opened()) Opened() = std::make_unique<Shelf>("assets/Effects");
  return *Opened();
}

// Good for one recipe: file, layers and lift gather up during Read and are not reset.
class Reader {
 public:
  Reader(Shelf& shelf, Swaps skin) : shelf(shelf), skin(std::move(skin)) {}

  Recipe Read(std::string_view name) {
    Gather(name, 0);
    Recipe recipe;
    // Set before the members are visited, as their order is open and "flash" needs to know whether
    // the effect is a loop.
    recipe.loop = bool(file["loop"]);
    // The members come before the layers because ReadLayer needs `lift`.
    file.ForEach([&](std::string_view member, const Json& value) { ReadMember(recipe, member, value); });
    for (const Json& layer : layers) {
      Merged object{{layer}};
      // Asks the last part, not the merged object, which would give the first part again and
      // again. The limit ends a circle of parts.
      while (const Json part = object.kin.back()["part"]) {
        if (object.kin.size() > 9) part.Fail("is part of itself");
        object.kin.push_back(shelf.Common("parts", part));
      }
      const Layer& read = recipe.layers.emplace_back(ReadLayer(object));
      const bool around = read.plane == Plane::Around;
      // Copies that go around are drawn partly behind and partly in front, so both planes are
      // marked in place of Around.
      recipe.planes[std::size_t(around ? Plane::Behind : read.plane)] = true;
      if (around) recipe.planes[std::size_t(Plane::Front)] = true;
      // Without a loop the effect lasts until its latest copy can be gone: at 0.2, over 0.5 and a
      // life of up to 0.8 make 1.5. A loop has its length from the file.
      if (!recipe.loop) recipe.length = std::max(recipe.length, read.at + read.over + read.life.to);
    }
    if (!(recipe.length > 0)) file.kin[0].Fail("lasts no time");
    return recipe;
  }

 private:
  // The recipe with those that it is like, and all their layers.
  void Gather(std::string_view name, int kin) {
    const Json json = Json::Read(shelf.folder + "/" + std::string(name) + ".json");
    if (kin > 9) json.Fail("is like itself");
    // Pushed before the recursion, so that the nearest file comes first in `kin`, while the layers
    // below are added after those of the kin.
    file.kin.push_back(json);
    if (json["like"]) Gather(json["like"].View(), kin + 1);
    // "layers" replaces what was inherited and "more" adds to it: on a recipe with a and b, "more"
    // with c gives a, b, c, while "layers" with c gives c alone.
    if (json["layers"]) layers.clear();
    for (const char* member : {"layers", "more"})
      for (auto [_, layer] : json[member]) layers.push_back(layer);
    if (layers.empty()) json.Fail("no layers");
  }

  // A "hit" of one number is a radius about the middle, so 40 becomes a size of 80 by 80; four
  // numbers are the middle and the size.
  void ReadMember(Recipe& recipe, std::string_view member, const Json& value) {
    if (member == "loop")
      recipe.length = value.Float();
    else if (member == "fade")
      recipe.fade = value.Float();
    else if (member == "usual")
      recipe.usual = value.Float();
    else if (member == "largest")
      recipe.largest = value.Float();
    else if (member == "turn")
      recipe.turn = value.Float();
    else if (member == "lift")
      lift = value.Float();
    else if (member == "mirrored")
      recipe.mirrored = value.Bool();
    else if (member == "follows")
      recipe.follows = value.Bool();
    else if (member == "socket")
      recipe.socket = value.Text();
    else if (member == "sound")
      recipe.sound = value.Text();
    else if (member == "note")
      recipe.note = value.Text();
    else if (member == "hit" && value.IsNumber())
      recipe.hit = {{}, {2 * value.Float(), 2 * value.Float()}, true};
    else if (member == "hit") {
      const auto box = ReadNumbers(value, 4);
      recipe.hit = {{box[0], box[1]}, {box[2], box[3]}, false};
    } else if (member == "shake") {
      const auto shake = ReadNumbers(value, 3);
      recipe.shake = {shake[0], shake[1], shake[2]};
    } else if (member == "flash") {
      if (value.Size() != 4) value.Fail("not [colour, strength, at, life]");
      const auto [red, green, blue] = Colour(value[0]);
      // The last value makes the flash of a loop a lasting tint, which Flashed multiplies into the
      // look.
      recipe.flash = {red, green, blue, value[1].Float(), recipe.loop};
      recipe.flashAt = value[2].Float(), recipe.flashLife = value[3].Float();
    } else if (member != "layers" && member != "more" && member != "like") {
      value.Fail("unknown member \"" + std::string(member) + "\"");
    }
  }

  Layer ReadLayer(const Merged& object) {
    if (!object["picture"]) object.kin[0].Fail("no picture");
    Layer layer;
    // Done before the members are read, so that a "toward" in the file still counts.
    if (object["rim"]) layer.toward = {};
    // Both are kept aside and applied after the visit, because "wide" and "tall" may come later
    // than "grow" and would overwrite its effect. Without them the size stays as it is and the way
    // is even.
    Keys grow{{0, 1}};
    float drag = 0;
    object.ForEach([&](std::string_view member, const Json& value) {
      if (const auto range = ranges.find(member); range != ranges.end())
        layer.*range->second = ReadRange(value);
      else if (const auto number = numbers.find(member); number != numbers.end())
        layer.*number->second = value.Float();
      else if (const auto flag = switches.find(member); flag != switches.end())
        layer.*flag->second = value.Bool();
      else if (const auto curve = curves.find(member); curve != curves.end()) {
        const Keys keys = ReadKeys(value);
        ForEachLook(layer, [&](Look& look, float share) { look.*curve->second = At(keys, share); });
      } else if (member == "count")
        layer.count = std::uint16_t(std::clamp(value.Int(), 1, 500));
      else if (member == "x")
        layer.place.x = value.Float();
      else if (member == "y")
        layer.place.y = value.Float();
      else if (member == "area") {
        const auto area = ReadNumbers(value, 2);
        layer.area = {area[0], area[1]};
      } else if (member == "plane") {
        const auto plane = planes.find(value.View());
        if (plane == planes.end()) value.Fail("not ground, behind, front or around");
        layer.plane = plane->second;
      } else if (member == "picture")
        ReadPictures(layer, value);
      else if (member == "colour")
        ReadColours(layer, value);
      else if (member == "grow")
        grow = ReadKeys(value);
      else if (member == "drag")
        drag = value.Float();
      else if (member != "part")
        value.Fail("unknown member \"" + std::string(member) + "\"");
    });
    // With y down this raises the layer: y 5 and a lift of 20 give -15. Marks on the ground stay
    // where they are.
    if (layer.plane != Plane::Ground) layer.place.y -= lift;
    ForEachLook(layer, [&](Look& look, float share) {
      const float size = At(grow, share);
      look.wide *= size, look.tall *= size;
      // The way runs from 0 to 1 with any drag, but is quicker at first with a positive one: drag
      // 2 gives about 0.73 at half the life. Drag 0 goes apart, as it would divide 0 by 0.
      look.way = drag == 0 ? share : (1 - std::exp(-drag * share)) / (1 - std::exp(-drag));
    });
    return layer;
  }

  void ReadPictures(Layer& layer, const Json& json) {
    const std::size_t count = json.IsList() ? json.Size() : 1;
    if (count < 1 || count > layer.pictures.size()) json.Fail("not one to four pictures");
    layer.variants = std::uint8_t(count);
    for (std::size_t i = 0; i < count; i++) {
      const std::string picture = Repainted((json.IsList() ? json[int(i)] : json).View());
      const auto found = std::ranges::find(shelf.pictures, picture);
      // Taken before the push, which may make the iterator invalid. For a new picture the
      // difference is the size of the list, just the index that it is about to get.
      layer.pictures[i] = std::uint16_t(found - shelf.pictures.begin());
      if (found == shelf.pictures.end()) shelf.pictures.push_back(picture);
    }
  }

  // "drop blue=gold" with a skin's steel for gold is "drop blue=steel gold=steel".
  std::string Repainted(std::string_view picture) const {
    const auto cut = [&](char at) {
      const std::string_view word = picture.substr(0, picture.find(at));
      // The last word has no separator after it, hence the bound.
      picture.remove_prefix(std::min(word.size() + 1, picture.size()));
      return std::string(word);
    };
    std::string result = cut(' ');
    // The picture's own swaps are laid over those of the skin and win for the same name. The map
    // sorts them, so the same swaps written in another order give the same name and share one
    // number.
    Swaps swaps = skin;
    while (!picture.empty()) {
      const std::string from = cut('='), to = cut(' ');
      swaps[from] = skin.contains(to) ? skin.at(to) : to;
    }
    for (const auto& [from, to] : swaps) result += " " + from + "=" + to;
    return result;
  }

  // One colour holds for the whole life; several are spread evenly and blended part by part.
  void ReadColours(Layer& layer, const Json& json) const {
    std::array<Keys, 3> keys;
    const std::size_t count = json.IsList() ? json.Size() : 1;
    if (count == 0) json.Fail("no colour");
    for (std::size_t i = 0; i < count; i++) {
      const auto parts = Colour(json.IsList() ? json[int(i)] : json);
      for (std::size_t part = 0; part < parts.size(); part++) keys[part].push_back({Even(i, count), parts[part]});
    }
    ForEachLook(layer, [&](Look& look, float share) {
      look.red = At(keys[0], share), look.green = At(keys[1], share), look.blue = At(keys[2], share);
    });
  }

  // The skin's swap comes first and is made once, then a name is looked up among the common
  // colours. "#ff8000" gives 1, 128 / 255 and 0.
  std::array<float, 3> Colour(const Json& json) const {
    std::string colour = json.Text();
    if (const auto swapped = skin.find(colour); swapped != skin.end()) colour = swapped->second;
    if (!colour.starts_with('#')) colour = shelf.common["colours"][colour].Text();
    if (colour.size() != 7) json.Fail("no colour \"" + json.Text() + "\"");
    const auto number = std::strtoul(colour.c_str() + 1, nullptr, 16);
    const auto part = [number](int shift) { return float(number >> shift & 255) / 255; };
    return {part(16), part(8), part(0)};
  }

  Shelf& shelf;
  const Swaps skin;
  Merged file;
  std::vector<Json> layers;
  float lift = 0;
};

Recipe Load(std::string_view name) {
  Shelf& shelf = Get();
  std::string plain(name);
  Swaps skin;
  // A file with the full name goes before the skin, so a skin can have a recipe of its own.
  // Otherwise the plain recipe is read with the swaps listed under the unit and the skin's number
  // put together.
  if (!std::filesystem::exists(shelf.folder + "/" + plain + ".json"))
    if (const auto skinned = SkinnedName::Parse(name)) {
      plain = skinned->plain;
      for (auto [from, to] : shelf.common["skins"][skinned->unit + std::to_string(skinned->skin)])
        skin.emplace(from, to.Text());
    }
  return Reader(shelf, std::move(skin)).Read(plain);
}

}  // namespace

void Recipes::Open(std::string folder) { Opened() = std::make_unique<Shelf>(std::move(folder)); }

const Recipe* Recipes::Find(std::string_view name) {
  auto& known = Get().recipes;
  if (const auto found = known.find(name); found != known.end()) return found->second.get();
  std::unique_ptr<const Recipe> recipe;
  try {
    recipe = std::make_unique<const Recipe>(Load(name));
  } catch (const FileError& error) {
    Log::Error(error.what());
  }
  // A failure is kept as null too, so a faulty recipe is read and logged once and later calls
  // return null at once.
  return known.emplace(name, std::move(recipe)).first->second.get();
}

const std::vector<std::string>& Recipes::Pictures() { return Get().pictures; }

namespace {

// How far the marks on the ground reach, as a share of the hit area.
float Filled(Recipe recipe) {
  recipe.turn = 0;
  float most = 0;
  std::vector<Sprite> sprites;
  for (float share = 0.02f; share < 1; share += 0.02f) {
    const Place place{.scale = recipe.usual};
    Running effect(recipe, 3, place);
    effect.Advance(recipe.length * share, place);
    sprites.clear();
    effect.Draw(sprites);
    for (const Sprite& sprite : sprites)
      if (sprite.alpha > 0.3f && sprite.plane == Plane::Ground)
        most = std::max(most, Distance(sprite.at, recipe.hit.middle) + std::abs(sprite.wide) * 0.46f);
  }
  return most / (recipe.hit.size.x / 2);
}

}  // namespace

std::vector<std::string> Recipes::Check() {
  std::vector<std::string> faults;
  // While it lives, what Find logs about recipes that it can't read joins the faults.
  const Log::Listener listener([&](Log::Level, std::string_view text) { faults.emplace_back(text); });
  for (const std::string& name : Names()) {
    const Recipe* recipe = Find(name);
    if (!recipe) continue;
    if (!recipe->sound.empty() && !Sound::Exists(recipe->sound))
      faults.push_back(name + ": no sound is called " + recipe->sound);
    if (recipe->socket.empty()) faults.push_back(name + ": no socket");
    // Filled divides by this width.
    if (recipe->hit.size.x <= 0) continue;
    if (const float filled = Filled(*recipe); filled < 0.85f || filled > 1.2f)
      faults.push_back(name + ": its pictures fill " + std::to_string(filled) + " of the hit area");
  }
  return faults;
}

// A name is the last folder and the file without its ending, such as "Tower/2001_archer_impact".
// Load puts it after the shelf's folder, so it fits recipes that lie one folder down. Sorted,
// because the order of a directory's entries is not defined.
std::vector<std::string> Recipes::Names() {
  std::vector<std::string> names;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(Get().folder))
    if (entry.path().extension() == ".json" && entry.path().stem() != "common")
      names.push_back(entry.path().parent_path().filename() / entry.path().stem());
  std::ranges::sort(names);
  return names;
}

}  // namespace Engine::Effects
