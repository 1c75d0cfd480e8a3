#include "engine/draw/drawing.h"

#include <set>

namespace Engine {

namespace {

std::string_view Attribute(std::string_view tag, std::string_view name) {
  for (std::size_t at = tag.find(name); at != std::string_view::npos; at = tag.find(name, at + 1)) {
    std::size_t from = at + name.size();
    if (at == 0 || tag[at - 1] != ' ' || tag.substr(from, 2) != "=\"") continue;
    return tag.substr(from + 2, tag.find('"', from + 2) - from - 2);
  }
  return {};
}

std::optional<Vec2> Point(std::string_view tag, std::string_view name) {
  Vec2 point;
  if (std::sscanf(std::string(Attribute(tag, name)).c_str(), "%f,%f", &point.x, &point.y) != 2) return {};
  return point;
}

bool Named(std::string_view names, std::string_view name) {
  std::size_t at = names.find(name);
  return !name.empty() && at != std::string_view::npos && (at == 0 || names[at - 1] == ' ') &&
         (at + name.size() == names.size() || names[at + name.size()] == ' ');
}

// The gradients of all materials that the text is filled with, after the drawing's own, whose ids begin with "_".
std::string Defs(std::string_view text, std::string_view old, const Materials& materials, const Swaps& swaps,
                 const std::string& name) {
  std::string defs = "<defs>";
  for (std::size_t at = 0; (at = old.find("Gradient id=\"_", at)) != std::string_view::npos; at++) {
    std::size_t from = old.rfind('<', at), end = old.find("Gradient>", at);
    if (end != std::string_view::npos) defs += old.substr(from, end + 9 - from);
  }
  std::set<std::string_view> used;
  for (std::size_t at = 0; (at = text.find("url(#", at)) != std::string_view::npos; at++) {
    const std::string_view rest = text.substr(at + 5);
    if (!rest.starts_with('_')) used.insert(rest.substr(0, rest.find(')')));
  }
  for (std::string_view material : used) {
    auto swap = swaps.find(material);
    auto found = materials.find(swap == swaps.end() ? material : std::string_view(swap->second));
    if (found == materials.end()) throw FileError(name + ": no such material: " + std::string(material));
    const auto& [light, base, shade] = found->second;
    defs.append("<radialGradient id=\"").append(material).append("\" cx=\"32%\" cy=\"24%\" r=\"80%\">");
    for (auto [at, colour] : {std::pair{".28", &light}, {".36", &base}, {".72", &base}, {".8", &shade}})
      defs.append("<stop offset=\"").append(at).append("\" stop-color=\"").append(*colour).append("\"/>");
    defs += "</radialGradient>";
  }
  return defs + "</defs>";
}

}  // namespace

Materials ReadMaterials(const Json& palette) {
  Materials materials;
  for (auto [name, steps] : palette["materials"]) {
    if (steps.Size() != 3) steps.Fail("a material has three steps: light, base, shade");
    materials[std::string(name)] = {steps[0].Text(), steps[1].Text(), steps[2].Text()};
  }
  return materials;
}

Swaps ReadSwaps(std::string_view text) {
  Swaps swaps;
  while (!text.empty()) {
    std::size_t end = std::min(text.find(' '), text.size()), is = text.find('=');
    if (is < end) swaps[std::string(text.substr(0, is))] = text.substr(is + 1, end - is - 1);
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return swaps;
}

std::string WriteSwaps(const Swaps& swaps) {
  std::string text;
  for (auto& [from, to] : swaps) text.append(text.empty() ? "" : " ").append(from).append("=").append(to);
  return text;
}

Swaps Chain(const Swaps& first, const Swaps& second) {
  Swaps both = second;
  for (auto& [from, to] : first) {
    auto next = second.find(to);
    both[from] = next == second.end() ? to : next->second;
  }
  return both;
}

Drawing::Drawing(const std::string& svg, const std::string& name, const Materials& materials, const Swaps& swaps) {
  std::size_t open = svg.find("<svg"), from = svg.find('>', open), end = svg.rfind("</svg>");
  std::string head = open < from && from < end ? svg.substr(open, from - open) : "";
  if (std::sscanf(std::string(Attribute(head, "viewBox")).c_str(), "%f%*[ ,]%f%*[ ,]%f%*[ ,]%f", &box.x, &box.y, &box.w,
                  &box.h) != 4 ||
      !(box.w > 0 && box.h > 0))
    throw FileError(name + ": no drawing with a viewBox");
  std::string body = svg.substr(from + 1, end - from - 1), old;
  if (std::size_t at = body.find("<defs>"), to = body.find("</defs>"); at < to && to != std::string::npos) {
    old = body.substr(at, to + 7 - at);
    body.erase(at, to + 7 - at);
  }
  for (auto& [colour, other] : swaps) {
    if (!colour.starts_with('#')) continue;
    for (std::string* text : {&body, &old})
      for (std::size_t at = 0; (at = text->find(colour, at)) != std::string::npos; at += other.size())
        text->replace(at, colour.size(), other);
  }
  defs = Defs(body, old, materials, swaps, name);
  TakeApart(body);
}

void Drawing::ReadMarks(std::string_view tag) {
  for (const char* mark : {"data-stand", "data-stand-2"})
    if (auto stand = Point(tag, mark)) stands.push_back(*stand), standing = parts.size();
  if (auto who = Attribute(tag, "data-soldier"); !who.empty()) soldier = who;
  if (auto point = Point(tag, "data-smoke")) smoke = point;
  if (auto point = Point(tag, "data-seat")) seat = point;
}

void Drawing::TakeApart(std::string_view body) {
  struct Open {
    std::string_view tag;
    int part;  // the one that it begins
  };
  std::vector<Open> around;
  int loose = -1;  // the part that gathers what lies outside of all groups with a pivot, until the next one begins
  bool onlyShadow = false;
  auto begin = [&] {
    Part& part = parts.emplace_back();
    for (const Open& open : around) part.content += open.tag;
    return int(parts.size()) - 1;
  };
  auto close = [&](int part) {
    for (std::size_t i = 0; i < around.size(); i++) parts[std::size_t(part)].content += "</g>";
  };
  auto endLoose = [&] {
    if (loose < 0) return;
    close(loose);
    parts[std::size_t(loose)].name = onlyShadow ? "shadow" : "rest";
    loose = -1;
  };
  // The part that a tag belongs to.
  auto current = [&] {
    for (auto open = around.rbegin(); open != around.rend(); open++)
      if (open->part >= 0) return open->part;
    return loose;
  };

  for (std::size_t at = 0; (at = body.find('<', at)) != std::string_view::npos;) {
    std::size_t end = std::min(body.find('>', at), body.size() - 1) + 1;
    std::string_view tag = body.substr(at, end - at);
    at = end;
    if (tag.starts_with("<!")) continue;
    if (tag.starts_with("<g ") || tag == "<g>") {
      // Pivots in a group that was moved are no points of this drawing: it shows another one.
      bool moved =
          std::ranges::any_of(around, [](const Open& open) { return !Attribute(open.tag, "transform").empty(); });
      auto pivot = moved ? std::optional<Vec2>() : Point(tag, "data-pivot");
      if (pivot) {
        endLoose();
        around.push_back({tag, -1});
        around.back().part = begin();
        Part& part = parts.back();
        part.name = Attribute(tag, "id"), part.parent = Attribute(tag, "data-parent");
        part.state = Attribute(tag, "data-state"), part.pivot = *pivot;
        turns = true;
        ReadMarks(tag);
      } else {
        if (int part = current(); part >= 0) parts[std::size_t(part)].content += tag;
        around.push_back({tag, -1});
      }
    } else if (tag == "</g>") {
      if (around.empty()) continue;
      int part = current();
      if (around.back().part >= 0)
        close(part);
      else if (part >= 0)
        parts[std::size_t(part)].content += tag;
      around.pop_back();
    } else {
      if (current() < 0) {
        loose = begin(), onlyShadow = true;
        parts.back().pivot = box.Middle();
      }
      if (current() == loose) onlyShadow &= tag.find("fill=\"#1b1230\"") != std::string_view::npos;
      parts[std::size_t(current())].content += tag;
    }
  }
  endLoose();
}

std::string Drawing::Whole(std::string_view state, std::string_view without, std::string_view soldiers) const {
  std::string whole = defs;
  for (std::size_t i = 0; i < parts.size(); i++) {
    const Part& part = parts[i];
    if (state.empty()) state = part.state;
    if ((part.state.empty() || part.state == state) && !Named(without, part.name)) whole += part.content;
    if (i + 1 == standing) whole += soldiers;
  }
  return whole;
}

}  // namespace Engine
