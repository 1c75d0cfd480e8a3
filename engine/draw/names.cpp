#include "engine/draw/names.h"

#include "engine/base/log.h"
#include "engine/draw/draw_list.h"

namespace Engine {

namespace {

using Row = std::map<std::string, std::string, std::less<>>;

std::string Written(const Json& value) { return value.IsNumber() ? std::to_string(value.Int()) : value.Text(); }

// What an entry in a list of ids stands for.
std::vector<std::string> Range(const std::string& text, const std::filesystem::path& art) {
  if (text.ends_with("/*")) {
    std::vector<std::string> drawn;
    for (const auto& entry : std::filesystem::directory_iterator(art / text.substr(0, text.size() - 2)))
      if (const std::string name = entry.path().stem().string(); name.find_first_not_of("0123456789") == name.npos)
        drawn.push_back(name);
    return drawn;
  }
  int from, to, end = 0;
  if (std::sscanf(text.c_str(), "%d-%d%n", &from, &to, &end) != 2 || std::size_t(end) != text.size()) return {text};
  std::vector<std::string> all;
  for (; from <= to; from++) all.push_back(std::to_string(from));
  return all;
}

// The first word in braces that the row has no value for.
std::string_view Missing(std::string_view pattern, const Row& row) {
  for (std::size_t at = 0; (at = pattern.find('{', at)) != std::string_view::npos; ++at) {
    std::string_view word = pattern.substr(at + 1, pattern.find('}', at) - at - 1);
    if (!row.contains(word)) return word;
  }
  return {};
}

std::string Filled(std::string_view pattern, const Row& row) {
  std::string text(pattern);
  for (std::size_t at = 0; (at = text.find('{', at)) != std::string::npos;) {
    std::size_t end = text.find('}', at);
    auto value = row.find(std::string_view(text).substr(at + 1, end - at - 1));
    if (end == std::string::npos || value == row.end()) break;
    text.replace(at, end + 1 - at, value->second);
    at += value->second.size();
  }
  return text;
}

std::string Join(std::string address, const std::string& swaps) {
  if (swaps.empty()) return address;
  std::size_t space = std::min(address.find(' '), address.size());
  Swaps both = Chain(ReadSwaps(std::string_view(address).substr(space)), ReadSwaps(swaps));
  return address.substr(0, space) + " " + WriteSwaps(both);
}

}  // namespace

Names::Names(const std::string& path, Pictures& pictures) : file(Json::Read(path)), pictures(pictures) {
  const std::filesystem::path art = std::filesystem::path(path).parent_path();
  for (auto [key, rows] : file["ids"]) {
    std::vector<std::string> words;
    for (std::string_view rest = key; !rest.empty();) {
      std::size_t end = std::min(rest.find(' '), rest.size());
      words.emplace_back(rest.substr(0, end));
      rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    auto list = std::make_shared<std::vector<Row>>();
    for (auto [none, row] : rows)
      for (const std::string& first : Range(Written(row.IsList() ? row[0] : row), art)) {
        Row& values = list->emplace_back();
        for (std::size_t i = 0; i < words.size(); i++) values[words[i]] = i == 0 ? first : Written(row[int(i)]);
      }
    for (const std::string& word : words) lists[word] = list;
  }
  for (auto [atlas, entries] : file["atlases"]) Read("atlases/" + std::string(atlas), entries);
  for (const char* group : {"sprites", "templates", "skins"}) Read(group, file[group]);
}

// Calls use(row) for each way to give all words of a text a value.
void Names::Each(std::string_view pattern, const Row& row, const Json& where,
                 const std::function<void(const Row&)>& use) const {
  std::string_view word = Missing(pattern, row);
  if (word.empty()) return use(row);
  auto list = lists.find(word);
  if (list == lists.end()) where.Fail("no such list of ids: " + std::string(word));
  for (const Row& more : *list->second) {
    Row both = row;
    both.insert(more.begin(), more.end());
    Each(pattern, both, where, use);
  }
}

void Names::Read(const std::string& group, const Json& entries) {
  for (auto [pattern, value] : entries)
    Each(pattern, {}, value, [&, &pattern = pattern, &value = value](const Row& row) {
      std::string name = group + "/" + Filled(pattern, row);
      if (name.ends_with('*'))
        endings[name.substr(0, name.size() - 1)] = {value, row};
      else
        lines[name] = {value, row};
    });
}

const Names::Named* Names::Find(std::string_view group, std::string_view name) {
  std::string key = std::string(group) + "/" + std::string(name);
  if (auto known = found.find(key); known != found.end()) return known->second ? &*known->second : nullptr;
  std::optional<Named>& named = found[key];
  if (auto line = lines.find(key); line != lines.end()) {
    try {
      named = Make(key, line->second.value, line->second.row);
    } catch (const FileError& error) {
      Log::Error(error.what());
    }
  } else {
    for (auto& [start, line] : endings) {
      if (!key.starts_with(start)) continue;
      std::string like = Filled(line.value["like"].View(), line.row);
      const Named* other = Find(group, like.substr(0, like.size() - 1) + key.substr(start.size()));
      if (!other) continue;
      Named same = *other;
      if (!same.drawing.empty()) same.drawing = Join(same.drawing, Filled(line.value["swap"].View(), line.row));
      if (!same.drawing.empty()) same.picture = pictures.Find(same.drawing);
      found[key] = std::move(same);
      break;
    }
  }
  auto& result = found[key];
  return result ? &*result : nullptr;
}

std::vector<std::string> Names::Check() {
  std::vector<std::string> faults;
  for (auto& [key, line] : lines) {
    std::size_t slash = key.find('/', key.starts_with("atlases/") ? 8 : 0);
    const Named* named = Find(key.substr(0, slash), key.substr(slash + 1));
    bool whole = named && named->picture;
    for (std::size_t i = 0; whole && i < named->skins.size(); i++) whole = bool(pictures.Find(named->skins[i].second));
    if (!whole) faults.push_back(key + ": no such picture");
    if (std::string fault = FaultOfView(line); !fault.empty()) faults.push_back(std::move(fault));
  }
  std::ranges::sort(faults);
  faults.erase(std::unique(faults.begin(), faults.end()), faults.end());
  return faults;
}

// A square in "views" has its figure in the middle and is a little larger.
std::string Names::FaultOfView(const Line& line) {
  constexpr float margin = 2, tolerance = 4;
  const Json& value = line.value;
  if (!value.IsObject() || !value["view"].IsText()) return "";
  const Rect figure =
      pictures.Filled(Filled(value["file"].View(), line.row), Filled(value["without"].View(), line.row));
  const float size = std::max(figure.w, figure.h) + 2 * margin;
  const float fits[] = {figure.Middle().x - size / 2, figure.Middle().y - size / 2, size};
  const std::string view = Filled(value["view"].View(), line.row);
  const Json square = file["views"][view];
  bool isFit = bool(square);
  for (std::size_t i = 0; isFit && i < 3; i++) isFit = std::abs(square[i].Float() - fits[i]) <= tolerance;
  if (isFit || figure.w <= 0) return "";
  char text[120];
  std::snprintf(text, sizeof text, "views: \"%s\" should be [%.0f, %.0f, %.0f]", view.c_str(), double(fits[0]),
                double(fits[1]), double(fits[2]));
  return text;
}

Picture Names::Sprite(std::string_view atlas, std::string_view name) {
  const Named* named = Find("atlases/" + std::string(atlas), name);
  if (!named) Log::Once(Log::Level::Warning, "no such sprite: " + std::string(atlas) + "/" + std::string(name));
  return named ? named->picture : Picture{};
}

Names::Named Names::Make(const std::string& key, const Json& value, const Row& row) {
  Named named;
  if (value.IsText()) {
    named.drawing = Filled(value.View(), row);
    named.picture = pictures.Find(named.drawing);
    return named;
  }
  for (auto [pattern, address] : value["skins"])
    Each(pattern, row, address, [&, &pattern = pattern, &address = address](const Row& all) {
      named.skins.emplace_back(Filled(pattern, all), Filled(address.View(), all));
    });
  if (value["file"]) named.drawing = Join(Filled(value["file"].View(), row), Filled(value["swap"].View(), row));
  named.picture = ReadPicture(key, value, row);
  named.width = value["size"].Float(pictures.Box(named.picture).w);
  return named;
}

Picture Names::ReadPicture(const std::string& key, const Json& value, const Row& row) {
  if (value.IsText()) return pictures.Find(Filled(value.View(), row));
  Pictures::Recipe recipe;
  recipe.file = Join(Filled(value["file"].View(), row), Filled(value["swap"].View(), row));
  recipe.state = Filled(value["state"].View(), row), recipe.without = Filled(value["without"].View(), row);
  if (Json tint = value["tint"]) {
    auto colour = Colour::Parse(Filled(tint.View(), row));
    if (!colour) tint.Fail("no colour");
    recipe.tint = *colour;
  }
  if (Json b = value["border"]) recipe.border = {b[0].Float(), b[1].Float(), b[2].Float(), b[3].Float()};
  if (Json view = value["view"]) {
    Json square = view.IsText() ? file["views"][Filled(view.View(), row)] : view;
    if (!square) view.Fail("no such view");
    recipe.box = {square[0].Float(), square[1].Float(), square[2].Float(), square[3].Float(square[2].Float())};
  }
  if (Json list = value["layers"]) {
    struct Layer {
      Picture picture;
      Rect at;
    };
    std::vector<Layer> layers;
    for (auto [none, layer] : list) {
      Picture picture = ReadPicture(key + "#" + std::to_string(layers.size()), layer, row);
      if (!picture) continue;
      Rect box = pictures.Box(picture);
      Rect at{0, 0, box.w, box.h};
      if (Json place = layer.IsObject() ? layer["at"] : Json()) {
        float width = place[2].Float();
        at = {place[0].Float(), place[1].Float(), width, width * box.h / box.w};
      }
      layers.push_back({picture, at});
    }
    if (layers.empty()) return {};
    recipe.box = layers[0].at;
    if (Json box = value["box"]) recipe.box = {0, 0, box[0].Float(), box[1].Float()};
    recipe.paint = [layers](DrawList& list, Vec2 scale) {
      for (auto& [picture, at] : layers)
        list.Draw(picture, {at.x * scale.x, at.y * scale.y, at.w * scale.x, at.h * scale.y});
    };
  }
  return pictures.Define("names/" + key, std::move(recipe));
}

}  // namespace Engine
