#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/base/random.h"
#include "engine/contacts/collider.h"
#include "engine/contacts/contacts.h"
#include "engine/object/scene_object.h"
#include "engine/program/bench.h"

namespace Engine {

namespace {

struct Watch : Component {
  int inside = 0;
  void OnContactEnter(Collider&, Collider&) override { inside++; }
  void OnContactLeave(Collider&, Collider&) override { inside--; }
};

// Walkers that cross a field full of ranges, in milliseconds a step.
double Measure(int walkers, int ranges) {
  constexpr int steps = 200;
  const Vec2 field{10, 5.5f};
  Random random(1);
  Contacts::SetLayers(Json::Parse(R"({"range": ["walker"], "walker": []})"));
  SceneObject& root = SceneObject::Make("bench");
  auto make = [&](const char* layer, float radius) -> SceneObject& {
    SceneObject& made = SceneObject::Make(layer, &root);
    made.layer = layer;
    made.SetLocalPosition({random.Float(-field.x, field.x), random.Float(-field.y, field.y)});
    made.Add<CircleCollider>().radius = radius;
    return made;
  };
  for (int i = 0; i < ranges; i++) make("range", 2.8f).Add<Watch>();
  std::vector<std::pair<SceneObject*, Vec2>> walks;
  for (int i = 0; i < walkers; i++) walks.emplace_back(&make("walker", 0.25f), random.InCircle(0.04f));

  double sum = 0;
  for (int step = 0; step < steps; step++) {
    for (auto& [walker, pace] : walks) {
      Vec2 at = walker->LocalPosition().Flat() + pace;
      if (std::abs(at.x) > field.x) pace.x = -pace.x;
      if (std::abs(at.y) > field.y) pace.y = -pace.y;
      walker->SetLocalPosition(at);
    }
    sum += Bench::Milliseconds(Contacts::Step);
  }
  root.Destroy();
  Contacts::SetLayers(Json::Read((Assets::Folder() / "layers.json").string()));
  return sum / steps;
}

[[maybe_unused]] const bool added = [] {
  Bench::Add("contacts_200", "ms", 0.02, [] { return Measure(200, 30); });
  Bench::Add("contacts_1000", "ms", 0.25, [] { return Measure(1000, 60); });
  return true;
}();

}  // namespace

}  // namespace Engine
