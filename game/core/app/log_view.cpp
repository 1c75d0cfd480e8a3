#include "game/core/app/log_view.h"

#include "engine/widgets/canvas.h"
#include "engine/widgets/widget.h"

namespace Drevan {

using namespace Engine;

void LogView::Show(bool shows) {
  LogView* view = Scenes::Find<LogView>();
  if (!view && shows) Scenes::Persist((view = Instance())->Object());
  if (view && !shows) view->Object().Destroy();
}

void LogView::OnCreate() {
  auto& canvas = Object().Add<Canvas>();
  canvas.layer = 100;
  canvas.takesTouches = false;
  label = &SceneObject::Make("lines", &Object()).Add<Label>();
  Box box;
  box.left = box.top = 8;
  box.size = {1900, 560};
  box.align = {0, 0};
  label->SetBox(box);
  label->SetStyle("caption");
  label->SetLines(int(lines));
}

void LogView::OnUpdate() {
  if (!std::exchange(hasNews, false)) return;
  std::string text;
  for (const std::string& line : newest) text += line + '\n';
  label->SetText(text);
}

}  // namespace Drevan
