#include "engine/widgets/widget_kit.h"

#include "engine/base/json.h"
#include "engine/draw/graphics.h"

namespace Engine {

namespace {

WidgetKit* openKit = nullptr;

Ease EaseOf(const Json& json) {
  static const std::map<std::string, Ease, std::less<>> eases = {
      {"Line", Ease::Line},       {"In", Ease::In},         {"Out", Ease::Out},         {"InOut", Ease::InOut},
      {"OutQuad", Ease::Out},     {"OutCubic", Ease::Out},  {"OutBack", Ease::OverOut}, {"InBack", Ease::In},
      {"OverOut", Ease::OverOut}, {"Bounce", Ease::Bounce}, {"Elastic", Ease::Elastic}};
  auto found = eases.find(json.View());
  if (found == eases.end()) json.Fail("no such ease");
  return found->second;
}

Pose PoseOf(const Json& json) {
  Json move = json["move"];
  return {{move[0].Float(), move[1].Float()}, json["scale"].Float(1), json["turn"].Float(), json["alpha"].Float(1)};
}

template <class Value>
const Value* Named(const std::map<std::string, Value, std::less<>>& all, std::string_view name, const char* kind) {
  if (name.empty()) return nullptr;
  auto found = all.find(name);
  if (found == all.end()) throw FileError(std::string("no such ") + kind + " in the theme: " + std::string(name));
  return &found->second;
}

}  // namespace

Pose Motion::At(float time) const {
  float t = seconds > 0 ? time / seconds : 1;
  if (!endless) {
    t = std::min(t, 1.f);
  } else if (back) {
    t = std::fmod(t, 2.f);
    if (t > 1) t = 2 - t;
  } else {
    t = std::fmod(t, 1.f);
  }
  t = Eased(ease, std::max(t, 0.f));
  return {Lerp(from.move, to.move, t), Lerp(from.scale, to.scale, t), Lerp(from.turn, to.turn, t),
          Lerp(from.alpha, to.alpha, t)};
}

WidgetKit::WidgetKit(Graphics& graphics) : graphics(graphics) {
  const Theme& theme = graphics.theme;
  for (auto [name, json] : theme["motions"]) {
    bool back = json["back"].Bool();
    motions[std::string(name)] = {.from = PoseOf(json["from"]),
                                  .to = PoseOf(json["to"]),
                                  .seconds = json["seconds"].Float(),
                                  .after = json["after"].Float(),
                                  .ease = json["ease"] ? EaseOf(json["ease"])
                                          : back       ? Ease::InOut
                                                       : Ease::Line,
                                  .back = back,
                                  .endless = bool(json["to"])};
  }
  for (auto [name, json] : theme["transitions"])
    transitions[std::string(name)] = {.scales = json["scale"].Bool(),
                                      .fades = json["fade"].Bool(),
                                      .seconds = json["seconds"].Float(),
                                      .ease = json["ease"] ? EaseOf(json["ease"]) : Ease::Line};
  Json look = theme["states"], dear = look["too_dear"];
  states = {.pressed = PoseOf(look["pressed"]),
            .released = PoseOf(look["released"]),
            .releasedSeconds = look["released"]["seconds"].Float(),
            .disabled = theme.ColourOf(look["disabled"]["tint"].View("white"), look),
            .off = theme.ColourOf(look["off"]["tint"].View("white"), look),
            .tooDear = theme.Label(dear["label"].View("text"), dear).colour,
            .tooDearFrame = theme.ColourOf(dear["frame_tint"].View("white"), dear),
            .tooDearSound = dear["sound"].Text("")};
  touch = theme["spacing"]["touch"].Float(touch);
  openKit = this;
}

WidgetKit::~WidgetKit() { openKit = nullptr; }

WidgetKit& WidgetKit::Get() {
  if (!openKit) throw std::logic_error("there is no window to draw widgets in");
  return *openKit;
}

const Motion* WidgetKit::MotionOf(std::string_view name) const { return Named(motions, name, "motion"); }
const Transition* WidgetKit::TransitionOf(std::string_view name) const {
  return Named(transitions, name, "transition");
}

}  // namespace Engine
