#include "engine/widgets/drop_down.h"

#include "engine/object/scene_object.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input.h"

namespace Engine {

void DropDown::OnCreate() {
  if (button) button->onClick.Add(this, [this] { Open(!IsOpen()); });
  if (list) list->Object().GetOrAdd<DrawOrder>();  // above whatever comes after it
  Open(false);
}

// A tap beside it closes it.
void DropDown::OnUpdate() {
  if (!IsOpen() || !Input::WentDown()) return;
  Vec2 at = Input::Pointer();
  if (!list->OnScreen().Contains(at) && !(button && button->OnScreen().Contains(at))) Open(false);
}

void DropDown::OnDisable() { Open(false); }

bool DropDown::IsOpen() const { return list && list->Object().IsSwitchedOn(); }

void DropDown::Open(bool open) {
  if (!list || open == IsOpen()) return;
  if (open && content) {
    content->Object().DestroyChildren();
    for (std::size_t i = 0; i < options.size(); i++) {
      auto* choice = content->AddCell().Get<DropDownItem>();
      if (!choice || !choice->item) continue;
      if (choice->itemLabel) choice->itemLabel->SetText(options[i]);
      choice->item->SetOn(int(i) == index);
      choice->item->onClick.Add(this, [this, i] {
        Open(false);
        SetIndex(int(i));
      });
    }
  }
  list->Object().SetActive(open);
  if (open) MakeRoom();
}

void DropDown::MakeRoom() {
  auto* canvas = Object().GetInParents<Canvas>();
  if (!canvas || !content || !button) return;
  canvas->Refresh();
  Rect own = button->OnScreen();
  float unit = std::max(list->Unit(), 1e-3f), below = (Glass::Size().y - own.y - own.h) / unit, above = own.y / unit;
  float edges = list->Size().y - content->Size().y, entries = 0;
  for (SceneObject* one : content->Object().Children()) entries += one->Get<Widget>()->Size().y;
  float reach = entries + edges + 20;
  bool goesUp = reach > below && above > below;
  content->SetSize({0, std::min(entries, (goesUp ? above : below) - edges - 20)});
  Box box = list->GetBox();
  std::optional<float> distance = box.top ? box.top : box.bottom;
  box.top = goesUp ? std::nullopt : distance;
  box.bottom = goesUp ? distance : std::nullopt;
  list->SetBox(box);
}

void DropDown::SetCaption(std::string_view text) {
  if (caption) caption->SetText(text);
}

void DropDown::SetOptions(std::vector<std::string> texts) {
  options = std::move(texts);
  index = std::clamp(index, 0, std::max(0, int(options.size()) - 1));
  SetCaption(options.empty() ? "" : options[std::size_t(index)]);
}

void DropDown::SetIndex(int wanted) {
  if (options.empty()) return;
  wanted = std::clamp(wanted, 0, int(options.size()) - 1);
  SetCaption(options[std::size_t(wanted)]);
  if (std::exchange(index, wanted) != wanted) onChanged(index);
}

}  // namespace Engine
