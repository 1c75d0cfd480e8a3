#pragma once

#include "engine/base/signal.h"
#include "engine/widgets/pointer_target.h"
#include "engine/widgets/widget.h"

namespace Engine {

// Something to tap. It may show a frame and a picture itself, or just cover what its neighbours show.
class Button : public Image, public PointerTarget {
 public:
  Signal<> onClick;
  // As if it had been tapped, whether or not it shows; does nothing when it can't be used.
  void Click();

  bool IsInteractable() const { return interactable; }
  void SetInteractable(bool can) { interactable = can; }
  bool IsTooDear() const override { return tooDear; }
  void SetTooDear(bool isTooDear) { tooDear = isTooDear; }
  bool IsWayOut() const { return closes; }                // of its screen
  void SetSound(std::string_view name) { sound = name; }  // of Sounds/Sfx/UI; empty: the code plays its own
  // The first text in it, whether or not it shows.
  Label* GetLabel() const;

  bool WantsPointer() const override { return IsOn(); }
  void OnPointerDown(Vec2 at) override;
  void OnPointerUp(Vec2 at) override;
  void OnPointerClick(Vec2 at) override;
  Pose GetPose() const override;
  Colour StateTint() const override;
  bool IsGrey() const override { return grey || !interactable; }
  bool IsPainted() const override { return true; }  // switched off as a component it only can't be used

 protected:
  friend class LayoutBuilder;
  template <class>
  friend const Record& DescribeRecord(const Button*);
  virtual void Act();
  bool CanUse() const;

  std::string sound;
  bool interactable = true, tooDear = false;
  bool closes = false;  // its screen, as long as nobody listens to it

 private:
  bool pressed = false;
  double releasedAt = -1;
};
COMPONENT_OF(Button, Image, sound, interactable, tooDear, closes)

// A button that is on or off. The part named "tick" shows when it is on.
class Toggle : public Button {
 public:
  Signal<bool> onChanged;  // also when code changes it
  bool IsOnState() const { return isOn; }
  void SetOn(bool on);

  void OnEnable() override;
  Colour StateTint() const override;

  Ref<Widget> tick;

 protected:
  friend class LayoutBuilder;
  template <class>
  friend const Record& DescribeRecord(const Toggle*);
  void Act() override;
  bool isOn = true;
};
COMPONENT_OF(Toggle, Button, tick, isOn)

// A value between two bounds, to be dragged. Its parts are named "fill" and "handle".
class Slider : public Widget, public PointerTarget, public DragTarget {
 public:
  Slider() { wantsPlace = true; }
  Signal<float> onChanged;  // when it has changed, also by code

  float Value() const { return value; }
  void SetValue(float wanted);  // kept within the bounds
  void SetBounds(float from, float to);
  void SetWhole(bool onlyWhole);

  void OnPointerDown(Vec2 at) override { DragTo(at); }
  bool TakesDrag(Vec2) const override { return IsOn(); }
  bool TakesAtOnce() const override { return true; }
  void OnDrag(Vec2 at, Vec2 by) override;
  void Arranged(const Rect& content, float unit) override;

  Ref<Image> fill;
  Ref<Widget> handle;

 protected:
  friend class LayoutBuilder;
  template <class>
  friend const Record& DescribeRecord(const Slider*);
  void DragTo(Vec2 pixel);
  void ShowValue();
  float value = 0, least = 0, most = 1;
  bool whole = false;
};
COMPONENT_OF(Slider, Widget, fill, handle, value, least, most, whole)

// Keeps touches from what lies behind it, and may darken it.
class Blocker : public Widget, public PointerTarget {
 public:
  Blocker() { solid = true; }
  Signal<> onClick;                                           // for what a tap beside it closes
  void SetShade(std::string_view colour) { shade = colour; }  // of the theme
  void OnPointerClick(Vec2) override { onClick(); }
  void Draw(const Brush& brush) const override;

 protected:
  friend class LayoutBuilder;
  template <class>
  friend const Record& DescribeRecord(const Blocker*);
  std::string shade;
};
COMPONENT_OF(Blocker, Widget, shade)

}  // namespace Engine
