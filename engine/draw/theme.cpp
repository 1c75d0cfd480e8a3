#include "engine/draw/theme.h"

namespace Engine {

namespace {

template <class Value>
const Value& Named(const std::map<std::string, Value, std::less<>>& all, std::string_view name, const Json& usedBy,
                   const char* kind) {
  auto found = all.find(name);
  if (found != all.end()) return found->second;
  std::string fault = std::string("no such ") + kind + ": \"" + std::string(name) + "\"";
  if (usedBy) usedBy.Fail(fault);
  throw FileError(fault);
}

}  // namespace

Theme::Theme(const std::string& path, Pictures& pictures) : file(Json::Read(path)) {
  for (auto [name, value] : file["colours"]) {
    auto colour = Colour::Parse(value.View());
    if (!colour) value.Fail("a colour is \"#rrggbb\" or \"#rrggbbaa\"");
    colours[std::string(name)] = *colour;
  }
  for (auto [written, value] : file["tags"]) tags[std::string(written)] = ColourOf(value.View(), value);
  for (auto [name, value] : file["labels"]) {
    LabelStyle style;
    if (Json like = value["like"]) style = Label(like.View(), like);
    style.font = value["font"].Text(style.font);
    style.size = value["size"].Float(style.size);
    style.min = value["min"].Float(std::max(24.0f, std::min(style.min, style.size)));
    style.outline = value["outline"].Float(style.outline);
    style.drop = value["drop"].Float(style.drop);
    if (Json colour = value["colour"]) style.colour = ColourOf(colour.View(), colour);
    if (Json colour = value["strong"]) style.strong = ColourOf(colour.View(), colour);
    if (Json colour = value["outline_colour"]) style.outlineColour = ColourOf(colour.View(), colour);
    style.capitals = value["capitals"].Bool(style.capitals);
    if (style.font.empty()) value.Fail("a label needs a font");
    labels[std::string(name)] = style;
  }
  for (auto [name, value] : file["frames"]) {
    FrameStyle frame{pictures.Find(value["picture"].View())};
    if (!frame.picture) value.Fail("no such picture");
    Json size = value["size"], border = value["border"];
    frame.size = {size[0].Float(), size[1].Float()};
    frame.border = {border[0].Float(), border[1].Float(), border[2].Float(), border[3].Float()};
    frame.stretch = value["stretch"].Bool();
    if (Json tint = value["tint"]) frame.tint = ColourOf(tint.View(), tint);
    frames[std::string(name)] = frame;
  }
}

const LabelStyle& Theme::Label(std::string_view name, const Json& usedBy) const {
  return Named(labels, name, usedBy, "label");
}

const FrameStyle& Theme::FrameOf(std::string_view name, const Json& usedBy) const {
  return Named(frames, name, usedBy, "frame");
}

Colour Theme::ColourOf(std::string_view name, const Json& usedBy) const {
  if (auto colour = Colour::Parse(name)) return *colour;
  return Named(colours, name, usedBy, "colour");
}

std::optional<Colour> Theme::ColourOfTag(std::string_view written) const {
  std::string plain;
  for (char c : written)
    if (c != '\'' && c != '"') plain += char(c >= 'A' && c <= 'Z' ? c + 32 : c);
  if (auto ours = tags.find(plain); ours != tags.end()) return ours->second;
  if (auto named = colours.find(plain); named != colours.end()) return named->second;
  return Colour::Parse(plain);
}

}  // namespace Engine
