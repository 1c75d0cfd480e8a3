#pragma once

#include "engine/widgets/controls.h"

namespace Engine {

// One of several choices; the others fold out below it, or above when there is more room. Its layout is
// "cells/dropdown".
class DropDown : public Component {
 public:
  Signal<int> onChanged;  // also when code changes it

  void SetOptions(std::vector<std::string> texts);  // keeps the choice, as far as there is one of that number
  int Index() const { return index; }
  void SetIndex(int wanted);
  void SetCaption(std::string_view text);
  bool IsOpen() const;
  void Open(bool open);

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override;

  Ref<Button> button;
  Ref<Label> caption;
  Ref<Widget> list;     // what folds out
  Ref<Widget> content;  // where the choices stand

 private:
  void MakeRoom();

  std::vector<std::string> options;
  int index = 0;
};
COMPONENT(DropDown, button, caption, list, content)

// A choice in the list that folds out.
class DropDownItem : public Component {
 public:
  Ref<Toggle> item;
  Ref<Label> itemLabel;
};
COMPONENT(DropDownItem, item, itemLabel)

}  // namespace Engine
