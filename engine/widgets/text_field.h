#pragma once

#include "engine/base/signal.h"
#include "engine/widgets/pointer_target.h"
#include "engine/widgets/widget.h"

namespace Engine {

// A line that the player types. What the layout gives it as its text stands there until then.
class TextField : public Label, public PointerTarget {
 public:
  Signal<const std::string&> onChanged;  // also when code changes it
  Signal<const std::string&> onEnd;      // Enter, or a tap elsewhere
  Signal<> onEnter;                      // while somebody listens, Enter doesn't end the typing

  const std::string& Value() const { return value; }
  void SetValue(std::string_view wanted);
  enum class Takes : std::uint8_t { Any, Whole, Secret };
  void SetLimit(int letters) { limit = letters; }  // 0: none
  bool HasFocus() const;
  const std::string& ShownText() const override { return value.empty() ? text : value; }

  void OnPointerClick(Vec2 at) override;
  void OnDisable() override;
  bool HasContent() const override { return true; }
  Vec2 Natural() const override;
  void Draw(const Brush& brush) const override;

  // As much of it as has room on so many units, always with the caret. No markup is read.
  struct Part {
    std::string text;
    std::size_t caret = 0;
  };
  Part Visible(float room) const;

  // --- for who reads the keys
  void Type(std::string_view letters);
  bool TakeKey(std::string_view key);  // false: it is of no use here
  void LoseFocus();

 protected:
  friend class LayoutBuilder;
  template <class>
  friend const Record& DescribeRecord(const TextField*);
  std::string value;
  Takes takes = Takes::Any;
  int limit = 0;

 private:
  std::size_t caret = 0;  // in bytes
  double caretSince = 0;
};
ENUM(TextField::Takes, Any, Whole, Secret)
COMPONENT_OF(TextField, Label, value, takes, limit)

}  // namespace Engine
