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

// More than a number or a time.
bool SaysWords(std::string_view text) {
  int letters = 0;
  bool isMark = false;  // <color=…>
  for (const unsigned char c : text) {
    isMark = c == '<' || (isMark && c != '>');
    if (isMark) continue;
    letters = std::isalpha(c) || c >= 0x80 ? letters + 1 : 0;
    if (letters == 3) return true;
  }
  return false;
}

const Widget* Around(const Widget& widget) {
  const SceneObject* above = widget.Object().Parent();
  while (above && !above->Get<Widget>()) above = above->Parent();
  return above ? above->Get<Widget>() : nullptr;
}

// Whether it stays as wide as it is, however long its text becomes. In a row texts give way, when the row itself can't
// grow.
bool HasLimit(const Widget& label) {
  for (const Widget* one = &label; one; one = Around(*one)) {
    const Box& box = one->GetBox();
    if (box.size.x > 0 || (box.left && box.right)) return true;
    const Widget* around = Around(*one);
    const bool isInRow = around && around->GetBox().flow == Flow::Row && !box.loose;
    if (!isInRow && one->Natural().x > 0) return false;
    if (!isInRow && box.flow != Flow::Free) return false;
  }
  return true;
}

// What a text has to stay in: the frame, the picture or the button around it that doesn't grow with it.
const Widget* HolderOf(const Label& label) {
  const Widget* one = Around(label);
  const auto holds = [](const Widget& around) {
    return (around.PaintsItself() || around.Clips() || dynamic_cast<const Button*>(&around)) && HasLimit(around);
  };
  while (one && !holds(*one)) one = Around(*one);
  return one;
}

bool RunsOut(const Label& label) {
  const Widget* holder = HasLimit(label) ? nullptr : HolderOf(label);
  if (!holder) return false;
  const Rect text = label.PaintsItself() ? label.OnScreen() : Written(label), room = holder->OnScreen();
  return text.x < room.x - 1 || text.x + text.w > room.x + room.w + 1;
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
    const std::string key = label->Key() == label->Text() ? "" : label->Key();  // samples say plain texts, too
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
      const char* fault = !label->HasRoom() ? " has no room for "
                          : RunsOut(*label) ? " runs out of its frame with "
                                            : "";
      if (*fault)
        faults.push_back(label->Object().GetName() + fault + (said.key.empty() ? "" : said.key + " ") + "\"" +
                         said.text + "\"");
    }
    if (key.empty() && label->MayShow().empty() && SaysWords(shown.text) && !HasLimit(*label))
      faults.push_back(label->Object().GetName() + " has neither a size nor \"fits\", and says \"" + shown.text + "\"");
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
