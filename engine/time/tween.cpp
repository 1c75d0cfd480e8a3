#include "engine/time/tween.h"

#include "engine/base/guard.h"
#include "engine/object/pool.h"
#include "engine/object/scene_object.h"
#include "engine/time/frame.h"

namespace Engine {

namespace {

struct Tween {
  Tweens::Id id;
  LifeRef<const Tracked> owner;
  float seconds, at;
  std::function<void(float)> set;
  Tweens::How how;
  std::uint32_t frame;
};

struct Running {
  std::vector<std::unique_ptr<Tween>> all;
  Tweens::Id last = 0;
};

Running running;

bool Lives(const Tracked* owner) {
  if (!owner || owner->IsGone()) return false;
  auto* object = dynamic_cast<const SceneObject*>(owner);
  if (auto* component = dynamic_cast<const Component*>(owner)) object = &component->Object();
  for (; object; object = object->Parent())
    if (Pool::IsResting(*object)) return false;
  return true;
}

float Bounced(float t) {
  float k = 7.5625f;
  if (t < 1 / 2.75f) return k * t * t;
  if (t < 2 / 2.75f) return t -= 1.5f / 2.75f, k * t * t + 0.75f;
  if (t < 2.5f / 2.75f) return t -= 2.25f / 2.75f, k * t * t + 0.9375f;
  return t -= 2.625f / 2.75f, k * t * t + 0.984375f;
}

}  // namespace

float Eased(Ease ease, float t) {
  switch (ease) {
    case Ease::Line:
      return t;
    case Ease::In:
      return t * t;
    case Ease::Out:
      return t * (2 - t);
    case Ease::InOut:
      return t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    case Ease::OverOut:
      return t -= 1, 1 + t * t * (2.70158f * t + 1.70158f);
    case Ease::Bounce:
      return Bounced(t);
    case Ease::Elastic:
      return t <= 0 || t >= 1 ? t : std::exp2(-10 * t) * std::sin((t - 0.075f) * 2 * pi / 0.3f) + 1;
  }
  return t;
}

Tweens::Id Tweens::Run(const Tracked& owner, float seconds, std::function<void(float)> set, How how) {
  float begin = -how.delay;
  running.all.push_back(std::make_unique<Tween>(
      Tween{++running.last, owner, std::max(seconds, 0.f), begin, std::move(set), std::move(how), Time::Frame()}));
  return running.last;
}

Tweens::Id Tweens::Number(const Tracked& owner, float from, float to, float seconds, std::function<void(float)> set,
                          How how) {
  return Run(
      owner, seconds, [=, set = std::move(set)](float t) { set(Lerp(from, to, t)); }, std::move(how));
}

Tweens::Id Tweens::Scale(SceneObject& object, Vec2 to, float seconds, How how) {
  Vec2 from = object.LocalScale();
  return Run(
      object, seconds, [&object, from, to](float t) { object.SetLocalScale(Lerp(from, to, t)); }, std::move(how));
}

Tweens::Id Tweens::Move(SceneObject& object, Vec3 to, float seconds, How how) {
  Vec3 from = object.Position();
  return Run(
      object, seconds, [&object, from, to](float t) { object.SetPosition(Lerp(from, to, t)); }, std::move(how));
}

Tweens::Id Tweens::Path(SceneObject& object, std::span<const Vec3> corners, float seconds, How how) {
  std::vector<Vec3> way{object.Position()};
  way.insert(way.end(), corners.begin(), corners.end());
  std::vector<float> reached{0};
  for (std::size_t i = 1; i < way.size(); i++) reached.push_back(reached.back() + (way[i] - way[i - 1]).Length());
  return Run(
      object, seconds,
      [&object, way = std::move(way), reached = std::move(reached)](float t) {
        float at = t * reached.back();
        std::size_t i = std::size_t(std::upper_bound(reached.begin(), reached.end(), at) - reached.begin());
        if (i >= way.size()) return object.SetPosition(way.back());
        object.SetPosition(Lerp(way[i - 1], way[i], (at - reached[i - 1]) / (reached[i] - reached[i - 1])));
      },
      std::move(how));
}

Tweens::Id Tweens::Jump(SceneObject& object, Vec3 to, float height, float seconds, How how) {
  Vec3 from = object.Position();
  return Run(
      object, seconds,
      [&object, from, to, height](float t) {
        object.SetPosition(Lerp(from, to, t) + Vec3(0, 4 * height * t * (1 - t)));
      },
      std::move(how));
}

Tweens::Id Tweens::Punch(SceneObject& object, Vec2 by, float seconds, int swings, How how) {
  Vec2 size = object.LocalScale();
  how.ease = Ease::Line;
  return Run(
      object, seconds,
      [&object, size, by, swings](float t) {
        object.SetLocalScale(size + by * (std::sin(t * float(swings) * pi) * (1 - t) * (1 - t)));
      },
      std::move(how));
}

void Tweens::Kill(Id id) {
  for (auto& one : running.all)
    if (one->id == id) one->id = 0;
}

void Tweens::KillAll(const Tracked& owner) {
  for (auto& one : running.all)
    if (one->owner == &owner) one->id = 0;
}

void Tweens::Advance() {
  for (std::size_t i = 0, end = running.all.size(); i < end; i++) {
    Tween& one = *running.all[i];
    if (one.id && !Lives(one.owner.Get())) one.id = 0;
    if (!one.id || one.frame == Time::Frame()) continue;
    one.at += one.how.realTime ? Time::RealDelta() : Time::Delta();
    if (one.at < 0) continue;
    float rounds = one.seconds > 0 ? one.at / one.seconds : float(std::max(one.how.rounds, 1));
    bool ends = one.how.rounds > 0 && rounds >= float(one.how.rounds);
    if (ends) rounds = float(one.how.rounds);
    float t = std::fmod(rounds, 2.f);
    if (t > 1) t = 2 - t;
    Guarded(one.owner.Get(), [&] { one.set(Eased(one.how.ease, t)); });
    if (!ends || !one.id) continue;
    one.id = 0;
    if (one.how.done) Guarded(one.owner.Get(), one.how.done);
  }
  std::erase_if(running.all, [](const auto& one) { return !one->id; });
}

void Tweens::Clear() { running.all.clear(); }

}  // namespace Engine
