#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/vec.h"
#include "engine/draw/colour.h"
#include "engine/time/tween.h"

namespace Engine {

class Graphics;
class Widget;

// How a widget deviates from its place at rest. Lengths are units, y down; turns are clockwise.
struct Pose {
  Vec2 move;
  float scale = 1, turn = 0, alpha = 1;

  friend Pose operator*(const Pose& a, const Pose& b) {
    return {a.move + b.move, a.scale * b.scale, a.turn + b.turn, a.alpha * b.alpha};
  }
};

// How widgets come and live, from the theme. With a goal it runs for ever.
struct Motion {
  Pose from, to;
  float seconds = 0.3f;
  float after = 0;  // seconds between those that come together
  Ease ease = Ease::Line;
  bool back = false, endless = false;

  Pose At(float time) const;
  bool IsOver(float time) const { return !endless && time >= seconds; }
};

// How a screen comes or goes.
struct Transition {
  bool scales = false, fades = false;
  float seconds = 0.25f;
  Ease ease = Ease::Line;
};

// What all widgets share: how they look and move in each state, and what only the game can answer. The program makes it
// after its graphics.
class WidgetKit {
 public:
  explicit WidgetKit(Graphics& graphics);
  ~WidgetKit();
  WidgetKit(const WidgetKit&) = delete;
  WidgetKit& operator=(const WidgetKit&) = delete;
  static WidgetKit& Get();

  Graphics& graphics;

  // What "sheet.key" says in the player's language; none when there is no such text.
  std::function<std::optional<std::string>(std::string_view key)> localize;
  std::function<void(std::string_view sound)> playSound;
  std::function<void(const Widget& button)> close;  // the screen that this button is in

  // By their names in the theme. The empty name gives none; an unknown one throws.
  const Motion* MotionOf(std::string_view name) const;
  const Transition* TransitionOf(std::string_view name) const;

  struct States {
    Pose pressed, released;
    float releasedSeconds = 0;
    Colour disabled, off, tooDear, tooDearFrame;
    std::string tooDearSound;
  } states;
  float touch = 88;  // what a finger needs, in units

 private:
  std::map<std::string, Motion, std::less<>> motions;
  std::map<std::string, Transition, std::less<>> transitions;
};

}  // namespace Engine
