#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/base/json.h"
#include "engine/base/vec.h"
#include "engine/draw/colour.h"
#include "engine/draw/pictures.h"

namespace Engine {

// How a text looks. Lengths are units of the 1920 x 1080 screen.
struct LabelStyle {
  std::string font;             // file name
  float size = 30, min = 24;    // the wished size, and the smallest that a long text may shrink to
  float outline = 0, drop = 0;  // drop: how much lower the outline is drawn once more
  Colour colour, outlineColour{0, 0, 0, 255};
  Colour strong;  // of what stands in <b>: our fonts are bold already
  bool capitals = false;
};

// A nine-slice picture. With `stretch` its borders grow with the height of what it frames.
struct FrameStyle {
  Picture picture;
  Vec2 size;  // 0 where whatever stands inside decides
  Edges border;
  bool stretch = false;
  Colour tint;
};

// Every style of the interface, by name, from theme.json. An unknown name throws a FileError that says who used it:
// layouts are checked when they are read.
class Theme {
 public:
  Theme(const std::string& file, Pictures& pictures);

  const LabelStyle& Label(std::string_view name, const Json& usedBy = {}) const;
  const FrameStyle& FrameOf(std::string_view name, const Json& usedBy = {}) const;
  Colour ColourOf(std::string_view name, const Json& usedBy = {}) const;  // a name, or "#rrggbb"
  // How a colour that the code writes into a text ("<color=#e91b24>") looks here; none when it is no colour.
  std::optional<Colour> ColourOfTag(std::string_view written) const;

  // The rest, for who lays out widgets: "spacing", "buttons", "states", "transitions", "motions".
  Json operator[](std::string_view section) const { return file[section]; }

 private:
  Json file;
  std::map<std::string, LabelStyle, std::less<>> labels;
  std::map<std::string, FrameStyle, std::less<>> frames;
  std::map<std::string, Colour, std::less<>> colours, tags;
};

}  // namespace Engine
