#include "engine/widgets/finder.h"

#include "engine/base/random.h"
#include "engine/object/scene_object.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/input.h"
#include "engine/widgets/pointer_target.h"
#include "engine/widgets/widget.h"

namespace Engine::Finder {

namespace {

struct Seen {
  Widget* widget;
  Rect part;  // of the window
};

std::vector<Seen> All() {
  std::vector<Seen> all;
  for (Canvas* canvas : Canvas::All())
    canvas->EachShown([&](Widget& widget, const Rect& part) { all.push_back({&widget, part}); });
  return all;
}

// Markup aside, in lower case.
std::string Plain(std::string_view text) {
  std::string plain;
  bool tag = false;
  for (char c : text) {
    tag = tag || c == '<';
    if (!tag) plain += char(c >= 'A' && c <= 'Z' ? c + 32 : c == '\n' ? ' ' : c);
    tag = tag && c != '>';
  }
  return plain;
}

const Label* AsText(const Widget& widget) {
  auto* label = dynamic_cast<const Label*>(&widget);
  return label && !label->ShownText().empty() ? label : nullptr;
}

SceneObject* TargetAbove(SceneObject* object) {
  for (; object; object = object->Parent())
    if (auto* target = object->Get<PointerTarget>(); target && target->WantsPointer()) return object;
  return nullptr;
}

bool IsIn(const SceneObject& object, const SceneObject& outer) {
  const SceneObject* one = &object;
  while (one && one != &outer) one = one->Parent();
  return one != nullptr;
}

bool CanBeUsed(const Widget& widget) {
  const SceneObject* target = TargetAbove(&widget.Object());
  auto* button = target ? target->Get<Button>() : nullptr;
  return Canvas::CanBeUsed(widget) && (!button || button->IsInteractable());
}

// Where in its part that shows a tap meets it, or what the object takes touches for.
bool FindPoint(const Seen& one, Vec2& at, std::string& coveredBy) {
  SceneObject* wanted = TargetAbove(&one.widget->Object());
  for (Vec2 share : {Vec2{0.5f, 0.5f}, Vec2{0.25f, 0.5f}, Vec2{0.75f, 0.5f}, Vec2{0.5f, 0.2f}, Vec2{0.5f, 0.8f}}) {
    Vec2 pixel{one.part.x + one.part.w * share.x, one.part.y + one.part.h * share.y};
    auto under = Input::Under(pixel);
    if (under.empty()) continue;
    if (wanted && TargetAbove(&under.front()->Object()) == wanted) return at = pixel, true;
    // A cell is tapped by the button in it, and many cells put their button over what it says.
    SceneObject* top = TargetAbove(&under.front()->Object());
    const SceneObject& own = one.widget->Object();
    if (!wanted && top && (top->Parent() == own.Parent() || IsIn(*top, own))) return at = pixel, true;
    coveredBy = under.front()->Object().GetName();
  }
  return false;
}

}  // namespace

Found ToTap(std::string_view name) {
  std::string text = Plain(name), why = "nothing called \"" + std::string(name) + "\" shows";
  auto all = All();
  for (bool byText : {false, true})
    for (std::size_t i = all.size(); i-- > 0;) {
      const Seen& one = all[i];
      const Label* label = byText ? AsText(*one.widget) : nullptr;
      bool fits = byText ? label && Plain(label->ShownText()) == text : one.widget->Object().GetName() == name;
      if (!fits) continue;
      Vec2 at;
      std::string cover;
      if (!FindPoint(one, at, cover)) {
        why = "\"" + std::string(name) + "\" " + (cover.empty() ? "takes no taps" : "is covered by " + cover);
      } else if (!CanBeUsed(*one.widget)) {
        why = "\"" + std::string(name) + "\" can't be used now";
      } else {
        return {one.widget, at, ""};
      }
    }
  return {nullptr, {}, why};
}

Found AnyToTap(Random& chance, const std::function<bool(const Widget&)>& isSpared) {
  std::vector<Seen> all = All();
  std::erase_if(all, [&](const Seen& one) {
    auto* target = one.widget->Object().Get<PointerTarget>();
    return !target || !target->WantsPointer() || !CanBeUsed(*one.widget) || isSpared(*one.widget);
  });
  for (; !all.empty(); all.pop_back()) {
    std::swap(all[std::size_t(chance.Int(0, int(all.size())))], all.back());
    Vec2 at;
    std::string cover;
    if (FindPoint(all.back(), at, cover)) return {all.back().widget, at, ""};
  }
  return {nullptr, {}, "nothing can be tapped"};
}

bool CanTap(const Widget& widget) {
  for (const Seen& one : All()) {
    Vec2 at;
    std::string cover;
    if (one.widget == &widget) return CanBeUsed(widget) && FindPoint(one, at, cover);
  }
  return false;
}

std::vector<std::string> Texts() {
  std::vector<std::string> texts;
  for (const Seen& one : All())
    if (const Label* label = AsText(*one.widget)) texts.push_back(label->ShownText());
  return texts;
}

bool ShowsText(std::string_view part) {
  std::string wanted = Plain(part);
  for (const std::string& text : Texts())
    if (Plain(text).find(wanted) != std::string::npos) return true;
  return false;
}

}  // namespace Engine::Finder
