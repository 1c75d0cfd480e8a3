#pragma once

#include "engine/draw/graphics.h"
#include "engine/draw/window.h"
#include "engine/widgets/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/input.h"
#include "engine/widgets/layouts.h"
#include "engine/widgets/widget_kit.h"
#include "tests/engine/world.h"

namespace Engine {

// A world with a window that nobody sees, its camera and a canvas over all of it.
class StageTest : public WorldTest {
 protected:
  StageTest() {
    Glass::Set({1280, 720});
    Input::Reset();
    SceneObject::Make("camera").Add<Camera>().isMain = true;
    canvas = &SceneObject::Make("canvas").Add<Canvas>();
    canvas->Object().Add<Widget>();
  }

  // The pointer goes down and up in frames of their own.
  void Tap(Vec2 at) {
    Play({{.kind = InputEvent::Kind::PointerDown, .at = at}});
    Play({{.kind = InputEvent::Kind::PointerUp, .at = at}});
  }
  void Play(std::vector<InputEvent> events) {
    Input::Feed(events);
    Frames(1);
  }
  void Drag(Vec2 from, Vec2 to) {
    Play({{.kind = InputEvent::Kind::PointerDown, .at = from}});
    for (int i = 1; i <= 8; i++) Play({{.kind = InputEvent::Kind::PointerMove, .at = Lerp(from, to, float(i) / 8)}});
    Play({{.kind = InputEvent::Kind::PointerUp, .at = to}});
  }
  template <class T>
  T& Make(const char* name, const Box& box, SceneObject* parent = nullptr) {
    auto& widget = SceneObject::Make(name, parent ? parent : &canvas->Object()).Add<T>();
    widget.SetBox(box);
    return widget;
  }

  Graphics& Drawing() { return graphics; }
  Graphics graphics{"assets"};  // in which nothing has been drawn yet
  WidgetKit kit{Drawing()};
  Layouts layouts{"assets/Layouts"};
  Canvas* canvas;
};

}  // namespace Engine
