#include "engine/widgets/controls.h"

#include "engine/draw/graphics.h"
#include "engine/object/scene_object.h"
#include "engine/time/frame.h"
#include "engine/widgets/canvas.h"

namespace Engine {

// --- Button

bool Button::CanUse() const { return interactable && IsEnabled() && Canvas::CanBeUsed(*this); }

void Button::Click() {
  if (CanUse()) Act();
}

void Button::Act() {
  const auto& close = WidgetKit::Get().close;
  closes&& close&& onClick.Empty() ? close(*this) : onClick();
}

Label* Button::GetLabel() const { return Object().GetInChildren<Label>(Search::All); }

void Button::OnPointerDown(Vec2) { pressed = CanUse(); }

void Button::OnPointerUp(Vec2) {
  if (!pressed) return;
  pressed = false;
  releasedAt = Time::RealNow();
  const WidgetKit& kit = WidgetKit::Get();
  const std::string& heard = tooDear ? kit.states.tooDearSound : sound;
  if (kit.playSound && !heard.empty()) kit.playSound("Sounds/Sfx/UI/" + heard);
}

void Button::OnPointerClick(Vec2) { Click(); }

Pose Button::GetPose() const {
  Pose pose = Image::GetPose();
  if (pressed) return pose * WidgetKit::Get().states.pressed;
  if (releasedAt >= 0 && Time::RealNow() - releasedAt < WidgetKit::Get().states.releasedSeconds)
    return pose * WidgetKit::Get().states.released;
  return pose;
}

Colour Button::StateTint() const { return interactable ? Colour() : WidgetKit::Get().states.disabled; }

// --- Toggle

void Toggle::Act() {
  SetOn(!isOn);
  onClick();
}

void Toggle::SetOn(bool on) {
  bool changed = isOn != on;
  isOn = on;
  if (tick) tick->Object().SetActive(isOn);
  if (changed) onChanged(isOn);
}

void Toggle::OnEnable() {
  Button::OnEnable();
  if (tick) tick->Object().SetActive(isOn);
}

Colour Toggle::StateTint() const {
  return isOn || tick ? Button::StateTint() : Button::StateTint() * WidgetKit::Get().states.off;
}

// --- Slider

void Slider::SetValue(float wanted) {
  if (whole) wanted = std::round(wanted);
  wanted = std::clamp(wanted, least, std::max(least, most));
  if (wanted == value) return;
  value = wanted;
  ShowValue();
  onChanged(value);
}

void Slider::SetBounds(float from, float to) {
  least = from, most = to;
  SetValue(value);
  ShowValue();
}

void Slider::SetWhole(bool onlyWhole) {
  whole = onlyWhole;
  SetValue(value);
}

void Slider::ShowValue() {
  float share = most > least ? (value - least) / (most - least) : 0;
  if (fill) fill->SetAmount(share);
  if (handle) handle->SetOffset({share * (Size().x - handle->Size().x), 0});
}

void Slider::Arranged(const Rect&, float) {
  if (handle && !handle->GetBox().left) {  // it starts at the left end, wherever the layout puts it
    Box box = handle->GetBox();
    box.left = 0, box.right.reset();
    handle->SetBox(box);
  }
  ShowValue();
}

void Slider::DragTo(Vec2 pixel) {
  Rect room = OnScreen();
  float ends = handle ? handle->OnScreen().w / 2 : 0;
  float way = room.w - 2 * ends;
  if (way > 0) SetValue(Lerp(least, most, std::clamp((pixel.x - room.x - ends) / way, 0.f, 1.f)));
}

void Slider::OnDrag(Vec2 at, Vec2) { DragTo(at); }

// --- Blocker

void Blocker::Draw(const Brush& brush) const {
  if (!shade.empty()) brush.list.Fill(brush.rect, Graphics::Get().theme.ColourOf(shade) * brush.look.tint);
  DrawFrame(brush);
}

}  // namespace Engine
