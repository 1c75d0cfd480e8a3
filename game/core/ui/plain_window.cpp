#include "game/core/ui/plain_window.h"

#include "engine/widgets/controls.h"
#include "engine/widgets/layouts.h"

namespace Drevan {

using namespace Engine;

PlainWindow& PlainWindow::Make(const std::string& screenId, SceneObject& parent) {
  std::string name = screenId.substr(screenId.rfind('/') + 1);
  SceneObject& root = SceneObject::Make(name, &parent);
  root.Add<Widget>();
  auto& window = root.Add<PlainWindow>();
  const Json layout = Layouts::Get().File(screenId);
  window.window.isPopup = !layout || layout["window"]["isPopup"].Bool();
  window.animIn = window.animOut = "fade";

  auto& frame = SceneObject::Make("frame", &root).Add<Button>();
  frame.SetFrame("popup");
  frame.SetSize({900, 300});
  frame.onClick.Add(&window, [&window] { window.UIClose(); });
  auto& label = SceneObject::Make("name", &frame.Object()).Add<Label>();
  label.SetStyle("heading");
  label.SetText(name);
  return window;
}

}  // namespace Drevan
