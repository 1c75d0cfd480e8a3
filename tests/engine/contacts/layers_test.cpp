#include "engine/base/json.h"
#include "engine/contacts/collider.h"
#include "engine/contacts/contacts.h"
#include "tests/engine/world.h"

namespace Engine {
namespace {

struct Sensor : Component {
  void OnContactEnter(Collider&, Collider& other) override { met += other.Object().layer.Text() + " "; }
  std::string met;
};

// The units' handlers take a collider that they didn't expect for broken content.
TEST(Layers, SensorsMeetOnlyWhatTheyAskFor) {
  struct Case {
    const char *sensor, *meets;
  };
  const Case cases[] = {
      {"ally_body_box", "enemy_damage_box field find_allies "},
      {"enemy_body_box", "gate ally_damage_box field "},
      {"enemy_block", "find_enemies "},
      {"tower", "find_towers "},
      {"find_enemies", "enemy_block "},
      {"find_allies", "ally_body_box "},
      {"find_towers", "tower "},
      {"gate", "enemy_body_box find_gate "},
      {"ally_damage_box", "enemy_body_box "},
      {"enemy_damage_box", "ally_body_box "},
      {"Default", ""},
      {"effect", ""},
  };
  Json table = Json::Read("assets/layers.json");
  Contacts::SetLayers(table);
  Frame::World world;
  for (Json::Member layer : table) {
    SceneObject& object = SceneObject::Make("");
    object.layer = layer.key;
    object.Add<CircleCollider>();
  }
  for (const Case& c : cases) {
    SceneObject& object = SceneObject::Make("");
    object.layer = c.sensor;
    object.Add<CircleCollider>();
    Sensor& sensor = object.Add<Sensor>();
    Frame::Run(Time::step);
    EXPECT_EQ(sensor.met, c.meets) << c.sensor;
    object.Destroy();
  }
}

}  // namespace
}  // namespace Engine
