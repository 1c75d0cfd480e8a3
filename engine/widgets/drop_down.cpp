#include "engine/widgets/drop_down.h"

#include "engine/object/scene_object.h"

namespace Engine {

void DropDown::OnCreate() {
  if (button) button->onClick.Add(this, [this] { Open(!IsOpen()); });
  Open(false);
}

void DropDown::OnDisable() { Open(false); }

bool DropDown::IsOpen() const { return list && list->IsSwitchedOn(); }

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
  list->SetActive(open);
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
