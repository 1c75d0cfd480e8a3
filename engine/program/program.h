#pragma once

#include <chrono>
#include <string>

#include "engine/draw/graphics.h"
#include "engine/draw/window.h"
#include "engine/services/platform.h"
#include "engine/time/frame.h"
#include "engine/widgets/layouts.h"
#include "engine/widgets/widget_kit.h"

namespace Engine {

// Everything that runs together: files and services, the window, what draws, and the world with its frame loop.
class Program {
 public:
  struct Options {
    std::string name;   // lower case: of the player's folders
    std::string title;  // of the window
    bool headless = false;
  };
  explicit Program(const Options& options);
  ~Program();
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;

  // For a player, until the window is closed, the program quits by itself, or a signal asks it to.
  void Run();
  // One turn of it, as late as it is.
  void Turn();
  // One turn of the loop. Headless, a picture is only made when somebody wants it.
  void Step(float realDelta);
  bool SavePicture(const std::string& file);
  bool IsHeadless() const { return headless; }
  // Lists all that a frame shows, and answers how much of it is the world, which may be drawn at half its size.
  static std::size_t List(DrawList& list, bool halvesWorld = false);

 private:
  void Draw();

  Platform platform;

 public:
  Graphics graphics;
  Window window;
  WidgetKit widgets;
  Layouts layouts;

 private:
  Frame::World world;
  DrawList list;
  bool headless;
  std::chrono::steady_clock::time_point last = std::chrono::steady_clock::now();
};

}  // namespace Engine
