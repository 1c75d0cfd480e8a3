#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/vec.h"
#include "engine/draw/bitmap.h"
#include "engine/draw/draw_list.h"

union SDL_Event;

namespace Engine {

class Stamps;

struct InputEvent {
  enum class Kind : std::uint8_t {
    PointerDown,  // the main button or a finger
    PointerMove,
    PointerUp,
    Wheel,    // at: notches to the right and up
    KeyDown,  // text: the key's name, "Escape", "A", "Left Ctrl"; again and again while it is held
    KeyUp,
    Text,     // typed letters, while the window takes text
    Resized,  // at: the new size
    Left,     // another window has the keys and the pointer now
    Hidden,   // minimised
    Quit
  };
  Kind kind;
  Vec2 at;  // pixels of the window, y down
  std::string text;
  bool repeated = false;
  bool isFinger = false;
};

// Where frames are shown: a window of the desktop, or none at all, for tests and pictures. Both show the same.
class Window {
 public:
  struct Options {
    std::string title;
    int width = 1280, height = 720;  // of the window; of the picture when headless
    bool headless = false, fullScreen = false, waitForScreen = true;
  };
  Window(const Options& options, Pictures& pictures, Stamps& stamps);
  ~Window();
  static Window* Get();  // the latest one that lives
  // Says something before there is a window, and waits until it was read. Without a display it does nothing.
  static void Tell(const std::string& title, const std::string& text);

  Vec2 Size() const;  // in pixels, which may be more than the desktop's units
  void Resize(int width, int height);
  bool FullScreen() const;
  void SetFullScreen(bool full);
  void SetIcon(const Bitmap& icon);

  // Headless, nothing is drawn before somebody wants to see it. Of the list, so many commands are for half the size.
  void Show(const DrawList& list, std::size_t halved = 0);
  // Where the processor draws, a world with more lines than this is drawn in half the size; 0: never.
  void SetMostLines(int most) { mostLines = most; }
  bool HalvesWorld() const;
  // What is shown now.
  Bitmap Picture();
  bool Save(const std::string& file) { return SavePng(Picture(), file); }

  // What happened since the last call, oldest first.
  std::vector<InputEvent> Poll();
  // As if it had happened; comes with the next Poll.
  void Inject(InputEvent event);

  // While a text field has the focus.
  void TakeText(bool take);
  std::string Clipboard() const;

 private:
  struct Desktop;  // none when headless
  void Translate(const SDL_Event& event, std::vector<InputEvent>& events) const;

  Stamps& stamps;
  DrawList shown;
  std::size_t halvedShown = 0;
  int width, height, mostLines = 0;
  std::unique_ptr<Desktop> desktop;
  std::vector<InputEvent> injected;
};

}  // namespace Engine
