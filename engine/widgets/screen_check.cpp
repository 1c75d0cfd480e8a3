#include "engine/widgets/screen_check.h"

#include "engine/object/scene_object.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/text_field.h"

namespace Engine {

std::vector<std::string> FaultsOn(Canvas& canvas,
                                  const std::function<std::vector<std::string>(std::string_view)>& textsLike) {
  std::vector<std::string> faults;
  std::vector<Label*> labels;
  float touch = WidgetKit::Get().touch;
  canvas.EachShown([&](Widget& widget, const Rect&) {
    auto* label = dynamic_cast<Label*>(&widget);
    if (label && !dynamic_cast<TextField*>(label)) labels.push_back(label);
    Vec2 size = widget.Size() * (widget.Unit() / canvas.PixelsPerUnit());
    if (dynamic_cast<Button*>(&widget) && std::min(size.x, size.y) < touch - 1)
      faults.push_back(widget.Object().GetName() + " is only " + std::to_string(int(size.x)) + " x " +
                       std::to_string(int(size.y)));
  });
  for (Label* label : labels) {
    std::string shown = label->Text();
    std::vector<std::string> texts{shown};
    std::string_view patterns = label->MayShow();
    while (!patterns.empty()) {
      std::size_t end = std::min(patterns.size(), patterns.find(' '));
      for (std::string& text : textsLike(patterns.substr(0, end))) texts.push_back(std::move(text));
      patterns.remove_prefix(std::min(patterns.size(), end + 1));
    }
    for (const std::string& text : texts) {
      label->SetText(text);
      canvas.Refresh();
      if (!label->HasRoom()) faults.push_back(label->Object().GetName() + " has no room for \"" + text + "\"");
    }
    label->SetText(shown);
  }
  return faults;
}

}  // namespace Engine
