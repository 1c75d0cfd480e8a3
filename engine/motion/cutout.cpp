#include "engine/motion/cutout.h"

namespace Engine::Cutout {
namespace {

bool IsArm(std::string_view name) { return name.starts_with("arm_"); }

std::string_view UsualParent(std::string_view name) {
  if (name == "head" || name == "back" || IsArm(name)) return "body";
  return name == "weapon" ? "arm_front" : "all";
}

float& Value(Offset& offset, Channel channel) {
  static constexpr std::array members{&Offset::turn, &Offset::x,    &Offset::y,
                                      &Offset::wide, &Offset::tall, &Offset::alpha};
  return offset.*members[std::size_t(channel)];
}

float Rest(Channel channel) { return channel >= Channel::Wide ? 1.0f : 0.0f; }

}  // namespace

Figure::Figure(std::vector<Part> drawn, float size, std::string_view middle) : size(size) {
  const auto found = std::ranges::find(drawn, middle, &Part::name);
  const Part& centre = found == drawn.end() ? drawn.at(0) : *found;
  Part& all = parts.emplace_back();
  all.name = "all", all.pivot = centre.pivot;
  std::ranges::move(drawn, std::back_inserter(parts));

  for (const Part& part : parts) {
    int parent = Find(part.parent.empty() ? UsualParent(part.name) : std::string_view(part.parent));
    if (part.name == "all" || part.name == "shadow")
      parent = -1;
    else if (parent < 0)
      parent = 0;
    parents.push_back(parent);
    steady.push_back(part.name == "weapon" && IsArm(parts[parent].name));
    if (!steady.back()) continue;
    weaponArm = parent;
    Part& arm = parts[parent];
    arm.points = std::atan2(part.pivot.y - arm.pivot.y, part.pivot.x - arm.pivot.x) / degree;
  }
  if (weaponArm < 0) weaponArm = Find("arm_front");
  freeArm = Find(weaponArm >= 0 && parts[weaponArm].name == "arm_front" ? "arm_back" : "arm_front");

  std::vector<bool> placed(parts.size());
  while (order.size() < parts.size()) {
    const std::size_t before = order.size();
    for (int i = 0; i < int(parts.size()); i++) {
      if (placed[i] || (parents[i] >= 0 && !placed[parents[i]])) continue;
      placed[i] = true;
      order.push_back(i);
    }
    if (order.size() == before) parents[std::ranges::find(placed, false) - placed.begin()] = 0;  // parts in a ring
  }
}

int Figure::Find(std::string_view name) const {
  if (name == "weapon_arm") return weaponArm;
  if (name == "free_arm") return freeArm;
  const auto found = std::ranges::find(parts, name, &Part::name);
  return found == parts.end() ? -1 : int(found - parts.begin());
}

Clip::Clip(const Motion& motion, const Figure& figure, float length) {
  for (const Track& track : motion.tracks) {
    const int part = figure.Find(track.part);
    if (part < 0 || (track.direction && !figure.parts[part].points)) continue;
    std::vector<Key> keys = track.keys;
    float shift = 0, times = 1;
    if (track.channel == Channel::X || track.channel == Channel::Y) times = figure.size;
    if (track.direction) {  // the first way there is the short one
      const float first = track.keys.front().value - *figure.parts[part].points;
      shift = std::remainder(first, 360.0f) - track.keys.front().value;
    }
    for (Key& key : keys) key.value = key.value * times + shift;
    const float end = motion.stays                     ? keys.back().value
                      : track.channel == Channel::Turn ? 360 * std::round(keys.back().value / 360)
                                                       : Rest(track.channel);
    Add(part, track.channel, Pieces(std::move(keys), Rest(track.channel), end, motion.loop));
  }
  if (const int shadow = figure.Find("shadow"); shadow >= 0) DropShadow(shadow);
  for (const int part : figure.order)
    if (figure.parts[part].loose > 0 && !Moves(part, Channel::Turn)) Swing(figure, part, length, motion.loop);
}

std::vector<Clip::Piece> Clip::Pieces(std::vector<Key> keys, float start, float end, bool loop) {
  if (keys.empty()) return {};
  if (loop && keys.back().at - keys.front().at < 1) {  // round the end, so that the pieces cover all of it
    const Key first = keys.front(), last = keys.back();
    keys.insert(keys.begin(), {last.at - 1, last.value, last.ease});
    keys.push_back({first.at + 1, first.value, first.ease});
  } else if (!loop) {
    if (keys.front().at > 0) keys.insert(keys.begin(), {0, start});
    if (keys.back().at < 1) keys.push_back({1, end});
  }

  const auto slope = [&](std::size_t i) {
    return (keys[i + 1].value - keys[i].value) / std::max(keys[i + 1].at - keys[i].at, 1e-4f);
  };
  const std::size_t count = keys.size() - 1;
  std::vector<float> speed(keys.size());  // at the keys: none where the way turns back
  for (std::size_t i = 0; i <= count; i++) {
    if ((i == 0 || i == count) && !loop) continue;
    const float before = slope(i == 0 ? count - 1 : i - 1), after = slope(i == count ? 0 : i);
    if (before * after > 0) speed[i] = 2 * before * after / (before + after);
  }

  std::vector<Piece> result;
  for (std::size_t i = 0; i < count; i++) {
    const float from = keys[i].value, way = keys[i + 1].value - from,
                time = std::max(keys[i + 1].at - keys[i].at, 1e-4f);
    const auto piece = [&](float b, float c, float d) {
      result.push_back({keys[i].at, from, way * b / time, way * c / (time * time), way * d / (time * time * time)});
    };
    switch (keys[i + 1].ease) {
      case Ease::Line:
        piece(1, 0, 0);
        break;
      case Ease::In:
        piece(0, 1, 0);
        break;
      case Ease::Out:
        piece(2, -1, 0);
        break;
      case Ease::Over:
        piece(4.70158f, -6.40316f, 2.70158f);
        break;
      case Ease::Hold:
        piece(0, 0, 0);
        break;
      case Ease::Smooth:
        result.push_back({keys[i].at, from, speed[i], (3 * way / time - 2 * speed[i] - speed[i + 1]) / time,
                          (speed[i] + speed[i + 1] - 2 * way / time) / (time * time)});
    }
  }
  if (!loop) result.push_back({1, keys.back().value, 0, 0, 0});
  return result;
}

void Clip::Add(int part, Channel channel, const std::vector<Piece>& added) {
  if (added.empty()) return;
  const auto first = std::uint32_t(pieces.size());
  pieces.insert(pieces.end(), added.begin(), added.end());
  curves.push_back({static_cast<std::uint16_t>(part), channel, first, std::uint32_t(pieces.size()) - 1});
}

bool Clip::Moves(int part, Channel channel) const {
  return std::ranges::any_of(curves,
                             [&](const Curve& curve) { return curve.part == part && curve.channel == channel; });
}

// The shadow stays on the ground under the figure and shrinks while it is in the air.
void Clip::DropShadow(int shadow) {
  const auto derive = [&](Channel source, Channel target, float rest, float times) {
    if (Moves(shadow, target)) return;
    const auto curve = std::ranges::find_if(curves, [&](const Curve& c) { return c.part == 0 && c.channel == source; });
    if (curve == curves.end()) return;
    std::vector<Piece> copy(pieces.begin() + curve->first, pieces.begin() + curve->last + 1);
    for (Piece& piece : copy)
      piece = {piece.start, rest + piece.a * times, piece.b * times, piece.c * times, piece.d * times};
    Add(shadow, target, copy);
  };
  derive(Channel::X, Channel::X, 0, 1);
  derive(Channel::Y, Channel::Wide, 1, 0.005f);
  derive(Channel::Y, Channel::Tall, 1, 0.005f);
  derive(Channel::Alpha, Channel::Alpha, 0, 1);
}

// Works out once how a loose part stays behind its neighbour and swings on: as a damped spring, shaken by the motion.
void Clip::Swing(const Figure& figure, int part, float length, bool loop) {
  constexpr int stepsPerKey = 6, rounds = 4;  // a loop needs some rounds until it repeats itself
  const int steps = stepsPerKey * std::max(6, int(std::ceil(length * 20)));
  const float time = length / float(steps);

  struct Spot {
    float x, y, turn;
  };
  std::vector<Spot> pivot;
  std::vector<Offset> pose(figure.parts.size());
  std::vector<Placement> placements(pose.size());
  const Part& own = figure.parts[part];
  for (int i = 0; i <= steps; i++) {
    Sample(float(i) / float(steps), pose);
    Place(figure, pose, placements);
    const Affine& now = placements[part].affine;
    float turn = std::atan2(-now.yx, now.yy) / degree;
    if (i > 0) turn = pivot.back().turn + std::remainder(turn - pivot.back().turn, 360.0f);
    const Vec2 spot = now(own.pivot);
    pivot.push_back({spot.x, spot.y, turn});
  }

  const float stiffness = std::pow(2 * pi * (5 - 3.5f * own.loose), 2.0f);
  const float damping = 0.5f * std::sqrt(stiffness), reach = 12 + 30 * own.loose, weightAway = 45, strongest = 9000;
  std::vector<Key> keys;
  float turn = 0, speed = 0;
  for (int i = loop ? 0 : (rounds - 1) * steps; i < rounds * steps; i++) {
    const int now = i % steps;
    if (i >= (rounds - 1) * steps && now % stepsPerKey == 0)
      keys.push_back({float(now) / float(steps), reach * std::tanh(turn / reach)});
    const Spot& before = pivot[now > 0 ? now - 1 : loop ? steps - 1 : 0];
    const auto shake = [&](float Spot::*member) {
      return (pivot[now + 1].*member - 2 * pivot[now].*member + before.*member) / (time * time);
    };
    const float angle = own.points.value_or(90) * degree + pivot[now].turn * degree;
    const float thrown = (std::sin(angle) * shake(&Spot::x) - std::cos(angle) * shake(&Spot::y)) / weightAway / degree;
    const float push = std::clamp(thrown - shake(&Spot::turn), -strongest, strongest);
    speed += (push - stiffness * turn - damping * speed) * time;
    turn += speed * time;
  }
  Add(part, Channel::Turn, Pieces(std::move(keys), 0, 0, loop));
}

void Clip::Sample(float at, std::span<Offset> pose) const {
  std::ranges::fill(pose, Offset{});
  for (const Curve& curve : curves) {
    std::uint32_t i = curve.first;
    while (i < curve.last && pieces[i + 1].start <= at) ++i;
    const Piece& piece = pieces[i];
    const float t = at - piece.start;
    Value(pose[curve.part], curve.channel) = piece.a + t * (piece.b + t * (piece.c + t * piece.d));
  }
}

void Blend(std::span<Offset> pose, std::span<const Offset> next, float weight) {
  for (std::size_t i = 0; i < pose.size(); i++) {
    Offset& a = pose[i];
    const Offset& b = next[i];
    a.turn += std::remainder(b.turn - a.turn, 360.0f) * weight;
    a.x += (b.x - a.x) * weight;
    a.y += (b.y - a.y) * weight;
    a.wide += (b.wide - a.wide) * weight;
    a.tall += (b.tall - a.tall) * weight;
    a.alpha += (b.alpha - a.alpha) * weight;
  }
}

void Overlay(std::span<Offset> pose, std::span<const Offset> above) {
  for (std::size_t i = 0; i < pose.size(); i++) {
    pose[i].turn += above[i].turn;
    pose[i].x += above[i].x;
    pose[i].y += above[i].y;
    pose[i].wide *= above[i].wide;
    pose[i].tall *= above[i].tall;
    pose[i].alpha *= above[i].alpha;
  }
}

void Place(const Figure& figure, std::span<const Offset> pose, std::span<Placement> placements) {
  for (const int i : figure.order) {
    const Part& part = figure.parts[i];
    const Offset& offset = pose[i];
    const int parent = figure.parents[i];
    const float turn = (figure.steady[i] ? offset.turn - pose[parent].turn : offset.turn) * degree;
    const float sine = std::sin(turn), cosine = std::cos(turn);
    Affine own{cosine * offset.wide, sine * offset.wide, -sine * offset.tall, cosine * offset.tall};
    const Vec2 away = part.pivot + Vec2{offset.x, offset.y} - own.Direction(part.pivot);
    own.x0 = away.x, own.y0 = away.y;
    if (parent < 0)
      placements[i] = {own, offset.alpha};
    else
      placements[i] = {placements[parent].affine * own, offset.alpha * placements[0].alpha};
  }
}

}  // namespace Engine::Cutout
