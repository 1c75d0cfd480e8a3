#include "game/battle/units/figure.h"

#include "engine/motion/skeleton.h"
#include "engine/time/frame.h"
#include "engine/widgets/camera.h"
#include "game/battle/units/bars.h"
#include "game/battle/units/battle_field.h"
#include "game/battle/units/effects.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/base/math_utils.h"

namespace Drevan {

using namespace Engine;

static constexpr float recoilTime = 0.22f, mostAside = 1.6f, tall = 1.2f;

void Figure::OnCreate() {
  unit = Get<Dummy>();
  foe = dynamic_cast<const EnemyBase*>(unit);
  barHeight = unit->BarAnchor().y;
  Crowd::Get();  // it must come before all that it moves
}

void Figure::OnEnable() {
  aside = push = kick = {};
  struckAt = -1;
  way = 0;
  isMoved = isTurned = false;
  switch (unit->mySize) {
    case UnitSize::MiniBoss:
      halfWidth = 0.7f;
      break;
    case UnitSize::Boss:
      halfWidth = 1;
      break;
    default:
      halfWidth = unit->unitType == UnitType::Enemy ? 0.48f : 0.66f;
  }
  Crowd::Get().figures.push_back(this);
}

void Figure::OnDisable() {
  if (Crowd* crowd = Crowd::Find()) std::erase(crowd->figures, this);
}

// The head of a big one may touch the upper edge, where the counters are.
void Figure::KeepBarOnScreen() const {
  const Camera* camera = Camera::Main();
  if (!camera || !unit->HealthBar()) return;
  constexpr Vec2 screen{1920, 1080};  // in units of the battle's window
  constexpr float counters = 112;
  const Rect view = camera->View();
  const float top = view.y + view.h - counters * std::min(view.w / screen.x, view.h / screen.y);
  SceneObject& bar = unit->HealthBar()->Object();
  const Vec3 place = bar.LocalPosition();
  const float height = std::min(barHeight, top - unit->Place().y);
  if (height != place.y) bar.SetLocalPosition({place.x, height, place.z});
}

// Where to a foe is on his way, until somebody holds him up.
void Figure::NoteWay() {
  if (way == 0 || (unit->State().Current() == ActionState::Move && !foe->BlockCollider().Blocker()))
    way = unit->Object().LocalScale().x < 0 ? -1.f : 1.f;
}

// Heavy ones stir up dust.
void Figure::OnUpdate() {
  if (foe) NoteWay();
  if (unit->mySize == UnitSize::Boss) KeepBarOnScreen();
  constexpr double step = 0.5;
  if (unit->mySize == UnitSize::Small || Time::Now() - steppedAt < step) return;
  if (unit->State().Current() != ActionState::Move || unit->GetMoveType() == MoveType::Fly) return;
  static const EffectLink dust("Battle/step_dust");
  steppedAt = Time::Now();
  if (SceneObject* shown = dust.Show(unit->Place())) shown->SetLocalScale(unit->EffectScale());
}

void Figure::Recoil(const DamageInfo& hit, float share) {
  if (hit.attackType == AttackType::DOT) return;
  const float strength = std::min(1.f, 0.25f + 2 * share);
  if (Since() < 0.6f && strength <= light) return;  // many small ones are no long one
  const Unit* creator = hit.creator.Get();
  const float from = creator ? creator->Place().x : unit->Place().x;
  light = strength;
  struckAt = Time::Now();
  if (unit->mySize != UnitSize::Boss) kick = {(from <= unit->Place().x ? 0.2f : -0.2f) * strength, 0};
}

float Figure::Since() const {
  return struckAt < 0 ? 1 : std::clamp(float(Time::Now() - struckAt) / recoilTime, 0.f, 1.f);
}

Vec2 Figure::Offset() const {
  const float left = 1 - Since();
  return aside + kick * (left * left);
}

// Who walks keeps to the road, a boss to the place where his marks lie, and who stands on a tower to that.
bool Figure::MakesRoom() const {
  const ActionState state = unit->State().Current();
  return unit->GetBodyCollider() && unit->mySize != UnitSize::Boss && unit->IsAlive() &&
         unit->GetMoveType() != MoveType::Fly && state != ActionState::Move && state != ActionState::Rally &&
         state != ActionState::Terrify;
}

// --- all of them

static Ref<Crowd> crowd;

Crowd* Crowd::Find() { return crowd.Get(); }

Crowd& Crowd::Get() {
  if (!crowd) crowd = SceneObject::Make("crowd").Add<Crowd>();
  return *crowd;
}

void Crowd::OnDisable() {
  Hide();
  StagePart::OnDisable();
}

// Defenders who fight together stand on one side, the one that most foes around them come from being the other.
void Crowd::ChooseSides() {
  constexpr Vec2 near{1.8f, 1.2f};
  constexpr float habit = 2.5f;
  for (Figure* one : pressed) {
    if (one->IsFoe()) continue;
    float votes = one->way * habit;
    bool isHeldUp = false;
    for (const Figure* other : pressed) {
      const Vec2 away = other->unit->Place() - one->unit->Place();
      if (std::abs(away.x) > near.x || std::abs(away.y) > near.y) continue;
      votes += other->way;
      isHeldUp |= other->IsFoe();
    }
    one->way = !isHeldUp ? 0 : votes < 0 ? -1.f : 1.f;
  }
}

// Those who stand press each other aside, softly, and come back when there is room.
void Crowd::Press(float seconds) {
  pressed.clear();
  for (Figure* one : figures) {
    one->push = one->aside * -0.1f;
    if (one->MakesRoom())
      pressed.push_back(one), one->shown = one->unit->Place() + one->aside;
    else
      one->push = one->aside * -1.f;
  }
  ChooseSides();
  std::ranges::sort(pressed, {}, [](const Figure* one) { return one->shown.x; });
  constexpr float widest = 2, foesShare = 0.9f;  // defenders stay where the player wants them
  for (std::size_t i = 0; i < pressed.size(); i++)
    for (std::size_t j = i + 1; j < pressed.size(); j++) {
      Figure &a = *pressed[i], &b = *pressed[j];
      Vec2 between{b.shown.x - a.shown.x, (b.shown.y - a.shown.y) * tall};
      if (between.x > widest) break;
      const float room = a.halfWidth + b.halfWidth, distance = between.Length();
      if (a.IsFoe() != b.IsFoe()) {
        const float side = a.IsFoe() ? b.way : -a.way;  // 1: as they should stand
        if (side == 0 || std::abs(between.y) > room || between.x * side >= room) continue;
        const Vec2 by{room * side - between.x, 0};
        a.push -= by * (a.IsFoe() ? foesShare : 1 - foesShare);
        b.push += by * (b.IsFoe() ? foesShare : 1 - foesShare);
        continue;
      }
      if (distance >= room) continue;
      // Two at one place part upwards and downwards.
      const Vec2 way = distance > 0.02f ? between / distance : Vec2{0.5f, a.LifeId() < b.LifeId() ? 0.86f : -0.86f};
      const Vec2 by = Vec2{way.x, way.y / tall} * ((room - distance) / 2);
      a.push -= by;
      b.push += by;
    }
  const float share = 1 - std::exp(-7 * seconds);
  for (Figure* one : figures) {
    one->aside += one->push * share;
    const float length = one->aside.Length();
    if (length > mostAside) one->aside *= mostAside / length;
  }
}

// At once, also those who have a motion for it.
void Figure::Turn() {
  const float side = unit->Object().LocalScale().x < 0 ? 1.f : -1.f;
  unit->Dummy::Flip(unit->Place().x + side);
  isTurned = !isTurned;
}

void Crowd::Show() {
  for (Figure* one : figures) {
    const float side = one->unit->Object().LocalScale().x < 0 ? -1.f : 1.f;
    const bool fights = one->way != 0 && one->unit->State().Current() == ActionState::AttackMelee;
    if (fights && !one->isTurned && side != (one->IsFoe() ? one->way : -one->way)) one->Turn();
    const Vec2 offset = one->Offset();
    if (one->isMoved || offset.LengthSquared() < 1e-5f) continue;
    one->isMoved = true;
    one->home = one->unit->Position();
    one->unit->Object().SetPosition(one->home +
                                    Vec3{offset, UnitPositionUtils::ComputeZCoordinateFollowYCoordinate(offset.y)});
  }
}

void Crowd::Hide() {
  for (Figure* one : figures) {
    if (std::exchange(one->isMoved, false)) one->unit->Object().SetPosition(one->home);
    if (one->isTurned) one->Turn();
  }
}

// Long screens show where the roads begin and end: enemies come into sight there, and go out of it, little by little.
static float SeenShare(const Rect& border, Vec2 place) {
  constexpr float outside = 0.9f;
  if (border.w <= 0) return 1;
  const float away = std::max(
      {border.x - place.x, place.x - border.x - border.w, border.y - place.y, place.y - border.y - border.h, 0.f});
  return std::max(1 - away / outside, 0.f);
}

void Crowd::Enter() {
  Press(std::clamp(float(Time::Now() - std::exchange(seen, Time::Now())), 0.f, 0.1f));
  Show();
  const Rect border = Port<BattleField>::Get().Border();
  for (Figure* one : figures) {
    const float left = 1 - one->Since(), seen = one->IsFoe() ? SeenShare(border, one->unit->Place()) : 1;
    if (left <= 0 && seen >= 1) continue;
    const auto light = std::uint8_t(230 * one->light * left);
    if (Skeleton* skeleton = one->unit->Spine().GetSkeleton())
      skeleton->AddLook({.tint = white.Faded(seen), .flash = {255, 255, 255, light}});
  }
  Join({.layer = std::numeric_limits<int>::max()});  // when all is drawn
}

void Crowd::DrawInWorld(DrawList&, const Affine&, int) { Hide(); }

}  // namespace Drevan
