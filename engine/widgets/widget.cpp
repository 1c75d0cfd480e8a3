#include "engine/widgets/widget.h"

#include "engine/base/guard.h"
#include "engine/base/silence.h"
#include "engine/draw/graphics.h"
#include "engine/object/pool.h"
#include "engine/time/frame.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/layouts.h"

namespace Engine {

std::uint32_t Widget::changes = 0;

namespace {

// Those that appear in the same frame with the same motion come one after the other.
struct Turn {
  std::uint32_t frame = 0;
  int count = 0;
};
std::map<const Motion*, Turn> turns;

double Now() { return Time::RealNow(); }

}  // namespace

// --- where it stands

void Widget::SetBox(const Box& wanted) {
  box = wanted;
  Changed();
}

Vec2 Widget::Size() const { return unit > 0 ? Vec2{screen.w / unit, screen.h / unit} : box.size; }

void Widget::SetSize(Vec2 wanted) {
  if (box.size == wanted) return;
  box.size = wanted;
  Changed();
}

Vec2 Widget::Offset() const { return Object().LocalPosition().Flat() - placed; }

void Widget::SetOffset(Vec2 wanted) {
  Vec3 now = Object().LocalPosition();
  Object().SetLocalPosition({placed + wanted, now.z});
}

Rect Widget::OnScreen() const { return canvas ? canvas->OnScreen(*this) : Rect(); }

// --- how it looks

void Widget::SetFrame(std::string_view style) {
  if (frame == style) return;
  frameLook = style.empty() ? nullptr : &Graphics::Get().theme.FrameOf(style);
  frame = style;
  Changed();
}

const FrameStyle* Widget::FrameLook() const {
  if (!frameLook && !frame.empty()) frameLook = &Graphics::Get().theme.FrameOf(frame);
  return frameLook;
}

void Widget::SetSelected(bool isSelected) {
  SceneObject* mark = nullptr;
  for (SceneObject* child : Object().Children())
    if (child->GetName() == "selectedMark") mark = child;
  if (!mark) {
    if (!isSelected) return;
    Json look = Graphics::Get().theme["states"]["selected"];
    mark = &SceneObject::Make("selectedMark", &Object());
    auto& image = mark->Add<Image>();
    image.box.loose = true;
    image.SetFrame(look["frame"].View());
    image.SetIdle(look["idle"].View());
  }
  mark->SetActive(isSelected);
}

SceneObject& Widget::AddCell() { return Layouts::Get().Make(cell, &Object()); }

SceneObject& Widget::CellAt(int index) {
  const auto& cells = Object().Children();
  if (index >= int(cells.size())) return AddCell();
  cells[std::size_t(index)]->SetActive(true);
  return *cells[std::size_t(index)];
}

void Widget::SwitchOffCellsFrom(int index) {
  const auto& cells = Object().Children();
  for (std::size_t i = std::size_t(index); i < cells.size(); i++) cells[i]->SetActive(false);
}

Vec2 Widget::Natural() const {
  const FrameStyle* look = FrameLook();
  return look ? look->size : Vec2();
}

void Widget::DrawFrame(const Brush& brush, Look::Fill fill, float amount) const {
  const FrameStyle* style = FrameLook();
  if (!style) return;
  Rect rect = brush.rect;
  if (fill == Look::Fill::Right) {
    if (amount <= 0) return;
    float ends = style->stretch ? rect.h / std::max(Graphics::Get().pictures.Box(style->picture).h, 1.f) : brush.unit;
    rect.w = std::max(rect.w * std::min(amount, 1.f), (style->border.left + style->border.right) * ends);
  }
  Look look = brush.look;
  if (brush.tooDear) {
    look.tint = look.tint * WidgetKit::Get().states.tooDearFrame;
    look.grey = true;
  }
  brush.list.DrawFrame(*style, rect, brush.unit, look);
}

void Widget::Draw(const Brush& brush) const { DrawFrame(brush); }

// --- motions

void Widget::SetIdle(std::string_view motion) {
  idle = motion;
  idling = WidgetKit::Get().MotionOf(idle);
  idleSince = Now();
}

void Widget::Appear() {
  appearing = WidgetKit::Get().MotionOf(appear);
  if (!appearing) return;
  Turn& turn = turns[appearing];
  if (turn.frame != Time::Frame()) turn = {Time::Frame(), 0};
  since = Now() + appearing->after * float(turn.count++);
}

void Widget::OnEnable() {
  if (!appear.empty()) Appear();
  if (!idle.empty()) SetIdle(idle);
}

void Widget::OnDisable() { Finish(); }

void Widget::OnDespawn() {
  if (Pool::IsResting(Object())) placed = {};  // the pool puts it back to where its template has it
}

Pose Widget::GetPose() const {
  Pose pose = passing;
  if (appearing) pose = pose * appearing->At(float(Now() - since));
  if (idling) pose = pose * idling->At(float(Now() - idleSince));
  return pose;
}

void Widget::Finish() {
  if (passingTween) Tweens::Kill(std::exchange(passingTween, 0));
  passing = {};
  if (auto done = std::exchange(passed, nullptr); done && !Silence::Reigns()) Guarded(this, done);
}

void Widget::Play(std::string_view transition, bool opens, std::function<void()> done) {
  Finish();
  passed = std::move(done);
  const Transition* how = WidgetKit::Get().TransitionOf(transition);
  if (!how || !IsOn()) return Finish();
  auto set = [this, how, opens](float t) {
    float share = opens ? t : 1 - t;
    passing.scale = how->scales ? std::max(share, 0.f) : 1;
    passing.alpha = how->fades ? std::clamp(share, 0.f, 1.f) : 1;
  };
  set(0);
  passingTween = Tweens::Run(*this, how->seconds, set, {.ease = how->ease, .realTime = true, .done = [this] {
                                                          passingTween = 0;
                                                          Finish();
                                                        }});
}

// --- Image

Picture Image::GetPicture() const {
  if (!address.empty()) {
    picture = Graphics::Get().pictures.Find(address);
    address.clear();
  }
  return picture;
}

void Image::SetPicture(Picture shown) {
  if (picture == shown && address.empty()) return;
  picture = shown;
  address.clear();
  Changed();
}

void Image::SetPicture(std::string_view wanted) {
  address = wanted;
  picture = {};
  Changed();
}

Tweens::Id Image::FillTo(float share, float seconds, Tweens::How how) {
  return Tweens::Number(
      *this, amount, share, seconds, [this](float now) { amount = now; }, std::move(how));
}

Vec2 Image::Natural() const {
  if (FrameLook()) return Widget::Natural();
  Picture shown = GetPicture();
  if (!shown) return {};
  Rect whole = Graphics::Get().pictures.Box(shown);
  return {whole.w, whole.h};
}

void Image::Draw(const Brush& brush) const {
  DrawFrame(brush, fill, amount);
  Picture shown = GetPicture();
  if (!shown) return;
  Rect whole = Graphics::Get().pictures.Box(shown);
  const Rect& room = brush.rect;
  float k = std::min(room.w / whole.w, room.h / whole.h);
  Vec2 size{whole.w * k, whole.h * k}, middle = room.Middle();
  Look look = brush.look;
  look.flip = flip;
  look.fill = fill;
  look.amount = amount;
  brush.list.Draw(shown, Rect{middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y}, look);
}

// --- Label

void Label::SetText(std::string_view wanted) {
  key.clear();
  if (text == wanted) return;
  text = wanted;
  measured.reset();
  Changed();
}

void Label::SetKey(std::string_view sheetAndKey) {
  key = sheetAndKey;
  Translate();
}

void Label::Translate() {
  if (key.empty()) return;
  const auto& localize = WidgetKit::Get().localize;
  std::string said = (localize ? localize(key) : std::nullopt).value_or(key);
  if (said == text) return;
  text = std::move(said);
  measured.reset();
  Changed();
}

void Label::OnEnable() {
  Widget::OnEnable();
  Translate();
}

const LabelStyle& Label::GetLook() const {
  if (!look) {
    auto made = std::make_shared<LabelStyle>(Graphics::Get().theme.Label(style));
    if (colour) made->colour = *colour;
    if (outlineColour) made->outlineColour = *outlineColour;
    made->capitals |= capitals;
    look = made;
  }
  return *look;
}

void Label::Restyle() {
  look = nullptr;
  measured.reset();
  Changed();
}

void Label::SetStyle(std::string_view name) {
  if (style == name) return;
  Graphics::Get().theme.Label(name);  // an unknown one is the caller's fault, not a later frame's
  style = name;
  Restyle();
}

void Label::SetColour(std::optional<Colour> wanted) {
  if (colour == wanted) return;
  colour = wanted;
  Restyle();
}

void Label::SetCapitals(bool shows) {
  if (capitals == shows) return;
  capitals = shows;
  Restyle();
}

void Label::SetOutlineColour(std::optional<Colour> wanted) {
  if (outlineColour == wanted) return;
  outlineColour = wanted;
  Restyle();
}

const std::string& Label::Font() const { return GetLook().font; }

void Label::SetRevealed(float share) { revealed = share; }

float Label::ShownSize() const {
  if (Unit() == 0) return GetLook().size;
  return Graphics::Get().texts.Lay(text, GetLook(), RoomIn(RestRect(), Unit())).height / Unit();
}

void Label::SetLines(int most) {
  if (lines == most) return;
  lines = most;
  Changed();
}

Vec2 Label::Natural() const {
  if (lines > 1) return {Widget::Natural().x, -1};
  if (!measured) measured = Graphics::Get().texts.Measure(text, GetLook());
  return *measured;
}

std::optional<float> Label::HeightFor(float width, float unit) const {
  if (lines == 1) return std::nullopt;
  const TextBlock& block = Graphics::Get().texts.Lay(
      text, GetLook(), {.size = {width * unit, 1e5f}, .align = box.align, .lines = lines, .unit = unit});
  return float(block.lines) * block.height * 1.3f / unit;
}

void Label::Draw(const Brush& brush) const {
  DrawFrame(brush);
  if (!text.empty()) Write(brush, text, GetLook());
}

TextRoom Label::RoomIn(const Rect& rect, float unit) const {
  const auto& [left, top, right, bottom] = box.pad;
  Vec2 size{rect.w - (left + right) * unit, rect.h - (top + bottom) * unit};
  return {.size = size, .align = box.align, .lines = lines, .unit = unit};
}

bool Label::HasRoom() const {
  TextRoom room = RoomIn(RestRect(), Unit());
  if (lines > 1 && box.size.y == 0) room.size.y = 1e5f;  // it grows with its text
  return text.empty() || Unit() == 0 || Graphics::Get().texts.Lay(text, GetLook(), room).fits;
}

void Label::Write(const Brush& brush, std::string_view words, const LabelStyle& style) const {
  Vec2 at{brush.rect.x + box.pad.left * brush.unit, brush.rect.y + box.pad.top * brush.unit};
  LabelStyle other;
  if (brush.tooDear || brush.look.grey) {
    other = style;
    if (brush.tooDear) other.colour = WidgetKit::Get().states.tooDear;
    if (brush.look.grey) other.colour = other.colour.Grey(), other.outlineColour = other.outlineColour.Grey();
  }
  const TextBlock& block = Graphics::Get().texts.Lay(words, brush.tooDear || brush.look.grey ? other : style,
                                                     RoomIn(brush.rect, brush.unit));
  if (revealed >= 1) return brush.list.Write(block, at, brush.look.tint);
  // Whole lines first, then the part of the next one.
  const Rect& rect = brush.rect;
  float step = block.height * 1.3f, high = step * float(block.lines),
        rows = std::max(revealed, 0.f) * float(block.lines);
  float top = at.y + (rect.y + rect.h - box.pad.bottom * brush.unit - at.y - high) * box.align.y;
  float full = top + std::floor(rows) * step, margin = 0.2f * block.height;
  float reach = (rows - std::floor(rows)) * block.size.x;
  float left = at.x + (rect.x + rect.w - box.pad.right * brush.unit - at.x - block.size.x) * box.align.x;
  for (const Rect& part : {Rect{rect.x - margin, rect.y - rect.h, rect.w + 2 * margin, full - rect.y + rect.h},
                           Rect{left - margin, full, reach + margin, step}}) {
    Rect before = brush.list.Clip(part);
    brush.list.Write(block, at, brush.look.tint);
    brush.list.SetClip(before);
  }
}

}  // namespace Engine
