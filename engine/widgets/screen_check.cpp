#include "engine/widgets/screen_check.h"

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/object/scene_object.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/layouts.h"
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
    std::string shown = label->Text(), key = label->Key();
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
    key.empty() ? label->SetText(shown) : label->SetKey(key);
  }
  return faults;
}

std::vector<std::string> ScreenSamples::Names() const {
  std::vector<std::string> all;
  for (const auto& file : std::filesystem::directory_iterator(folder))
    if (!file.is_directory()) all.push_back(file.path().stem());
  std::sort(all.begin(), all.end());
  return all;
}

void ScreenSamples::Open(const std::string& sample, Canvas& canvas, bool over) {
  const std::string file = folder + "/" + sample + ".json";
  const Json values = std::filesystem::exists(file) ? Json::Read(file) : Json();
  if (const Json below = values["over"]; below && over) Open(below.Text(), canvas, over);
  std::string name = sample.substr(0, sample.find('+'));
  if (!layouts.Has(name)) name = layouts.PathTo(folder + "/scenes/" + name);
  const Json window = layouts.File(name)["window"];
  if (window["isPopup"].Bool() && !window["backgroundTransparent"].Bool()) {
    auto& dusk = SceneObject::Make("dusk", &canvas.Object()).Add<Blocker>();
    Box box;
    box.bleed = true;
    dusk.SetBox(box);
    dusk.SetShade("screen_dim");
  }
  canvas.Object().SetActive(false);
  SceneObject& made = layouts.Make(name, &canvas.Object(), values);
  for (Component* component : made.GetAllInChildren<Component>(Search::All))
    if (!std::string_view(component->Kind().type->name()).starts_with("N6Engine"))
      component->Object().Destroy(*component);
  canvas.Object().SetActive(true);
}

}  // namespace Engine
