#include "engine/widgets/screen_check.h"

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/draw/graphics.h"
#include "engine/object/scene_object.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/layouts.h"
#include "engine/widgets/text_field.h"

namespace Engine {

namespace {

std::vector<Label*> LabelsOn(Canvas& canvas) {
  std::vector<Label*> labels;
  canvas.EachShown([&](Widget& widget, const Rect&) {
    auto* label = dynamic_cast<Label*>(&widget);
    if (label && !dynamic_cast<TextField*>(label)) labels.push_back(label);
  });
  return labels;
}

// Where its letters stand, in pixels.
Rect Written(const Label& label) {
  Rect rect = label.OnScreen();
  const float unit = label.Unit();
  const Box& box = label.GetBox();
  rect = {rect.x + box.pad.left * unit, rect.y + box.pad.top * unit, rect.w - (box.pad.left + box.pad.right) * unit,
          rect.h - (box.pad.top + box.pad.bottom) * unit};
  Vec2 size{rect.w, rect.h};
  if (const auto high = label.HeightFor(rect.w / unit, unit)) {
    size.y = *high * unit;
  } else {
    LabelStyle style = Graphics::Get().theme.Label(label.StyleName());
    style.font = label.Font();
    const float height = label.ShownSize();
    size = {Graphics::Get().texts.Measure(label.Text(), style).x * unit * height / style.size, 0.75f * height * unit};
  }
  return {rect.x + (rect.w - size.x) * box.align.x, rect.y + (rect.h - size.y) * box.align.y, size.x, size.y};
}

// How deep, in pixels.
float Overlap(const Rect& a, const Rect& b) {
  return std::min(std::min(a.x + a.w, b.x + b.w) - std::max(a.x, b.x),
                  std::min(a.y + a.h, b.y + b.h) - std::max(a.y, b.y));
}

bool IsIn(const SceneObject& object, const SceneObject& other) {
  for (const SceneObject* one = &object; one; one = one->Parent())
    if (one == &other) return true;
  return false;
}

}  // namespace

std::vector<std::string> FaultsOn(Canvas& canvas, const ScreenTexts& texts) {
  std::vector<std::string> faults;
  float touch = WidgetKit::Get().touch;
  canvas.EachShown([&](Widget& widget, const Rect&) {
    Vec2 size = widget.Size() * (widget.Unit() / canvas.PixelsPerUnit());
    if (dynamic_cast<Button*>(&widget) && std::min(size.x, size.y) < touch - 1)
      faults.push_back(widget.Object().GetName() + " is only " + std::to_string(int(size.x)) + " x " +
                       std::to_string(int(size.y)));
  });
  for (Label* label : LabelsOn(canvas)) {
    const std::string key = label->Key();
    ScreenTexts::Said shown{key, label->Text()};
    if (key.empty() && texts.instead) shown = texts.instead(shown.text).value_or(shown);
    std::vector<ScreenTexts::Said> all{shown};
    std::string_view patterns = label->MayShow();
    while (!patterns.empty()) {
      std::size_t end = std::min(patterns.size(), patterns.find(' '));
      for (auto& said : texts.like(patterns.substr(0, end))) all.push_back(std::move(said));
      patterns.remove_prefix(std::min(patterns.size(), end + 1));
    }
    for (const auto& said : all) {
      label->SetText(said.text);
      canvas.Refresh();
      if (!label->HasRoom())
        faults.push_back(label->Object().GetName() + " has no room for " + (said.key.empty() ? "" : said.key + " ") +
                         "\"" + said.text + "\"");
    }
    key.empty() ? label->SetText(shown.text) : label->SetKey(key);
  }
  return faults;
}

std::set<std::string> CollisionsOn(Canvas& canvas) {
  struct Thing {
    const Widget* widget;
    Rect rect;
  };
  std::vector<Thing> things;
  canvas.EachShown([&](Widget& widget, const Rect&) {
    const auto* label = dynamic_cast<const Label*>(&widget);
    if (label && !label->Text().empty() && !dynamic_cast<const TextField*>(label))
      things.push_back({label, Written(*label)});
    else if (dynamic_cast<const Button*>(&widget))
      things.push_back({&widget, widget.OnScreen()});
  });
  std::set<std::string> collisions;
  const Vec2 glass = Glass::Size();
  for (std::size_t i = 0; i < things.size(); i++) {
    const auto& [one, rect] = things[i];
    const std::string& name = one->Object().GetName();
    if (rect.x < -1 || rect.x + rect.w > glass.x + 1) collisions.insert(name + " reaches out of the screen");
    for (std::size_t j = i + 1; j < things.size(); j++) {
      if (Overlap(rect, things[j].rect) > 2 && !IsIn(one->Object(), things[j].widget->Object()) &&
          !IsIn(things[j].widget->Object(), one->Object()))
        collisions.insert(name + " lies over " + things[j].widget->Object().GetName());
    }
  }
  return collisions;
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
