/*
 * Measures the average time of a frame in a crowded battle. Measure fills a field with enemies on
 * long routes, soldiers and simple shooting towers, runs some frames untimed and then times a
 * fixed number of them. The units have so much health that their number holds throughout, and a
 * fixed seed repeats the same layout. Two sizes are registered as benches when the program starts.
 */
#include "engine/base/json.h"
#include "engine/base/random.h"
#include "engine/object/pool.h"
#include "engine/object/scenes.h"
#include "engine/object/template.h"
#include "engine/program/bench.h"
#include "engine/time/frame.h"
#include "game/battle/units/contact/projectile.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/rally_soldier.h"
#include "game/core/services/context.h"

namespace Drevan {

using namespace Engine;

// Shoots at the nearest, as the simplest towers do.
struct BenchTower : Unit {
  Ref<TowerRangeTargetCollection> range;
  void Remove() override {}
  void OnUpdate(float deltaTime) override { attack.Execute(deltaTime); }
  void Shoot() {
    static const TemplateLink shot("Art/Prefabs/GamePlays/Units/bullet_3002");
    EnemyBase* target = range->SelectTarget();
    // Without a target no bullet is spawned at all.
    if (BaseBullet* bullet = target ? SpawnBullet(shot, Place()) : nullptr) bullet->Launch(*this, *target);
  }
  TowerAttackRange attack{*this, [this] { Shoot(); }};
};
COMPONENT(BenchTower, range)

namespace {

constexpr Vec2 field{8, 4};  // half of the map

template <class T>
T& Make(const char* json, Vec2 place) {
  // Keyed by the address of the text, not its content: a call that passes the same literal again
  // finds its template already parsed.
  static std::map<const char*, std::unique_ptr<Template>> made;
  auto& of = made[json];
  if (!of) of = Template::Read(Json::Parse(json));
  return *Pool::Spawn(*of, place).template Get<T>();
}

// One frame of a battle in which nobody falls, in milliseconds.
double Measure(int enemies, int allies, int towers) {
  // The service is registered only if it is missing, as Measure may run several times in one
  // program.
  if (!Context::Current().GetService<GlobalUpdateSystem>())
    Context::Current().GetContainer().Register<GlobalUpdateSystem>(*GlobalUpdateSystem::Instance());
  // Seeded anew in each call, so places and routes don't depend on what ran before.
  Random random(1);
  const auto anywhere = [&] { return Vec2{random.Float(-field.x, field.x), random.Float(-field.y, field.y)}; };
  std::vector<SceneObject*> all;
  for (int i = 0; i < enemies; i++) {
    // Every third enemy is a 3002: of 200 enemies 67 are, and 133 are 3001.
    const int id = i % 3 ? 3001 : 3002;
    const std::string path = "Art/Prefabs/GamePlays/Units/" + std::to_string(id);
    EnemyBase& enemy = *Pool::Spawn(Assets::GetTemplate(path), anywhere()).Get<EnemyBase>();
    enemy.SetInfo(id, 1);
    enemy.Stats().SetBase(RPGStatType::Health, 1e9f);
    PathLine::Points route;
    // Fifty random corners keep the enemies walking; the whole run covers only 420 frames, 7
    // seconds of game time.
    for (int corner = 0; corner < 50; corner++) route.push_back(anywhere());
    enemy.MoveToEndPoint(route);
    enemy.EnableColliderImmediate();
    all.push_back(&enemy.Object());
  }
  for (int i = 0; i < allies; i++) {
    auto& soldier = Make<RallySoldier>(R"({"like": "Art/Prefabs/GamePlays/Units/ally", "name": "soldier_2004",
      "components": {"RallySoldier": {"normalAttackBox": "attack"}}})",
                                       anywhere());
    SoldierData row;
    // With blows of 5 damage against health of 1e9, nobody comes near to falling.
    row.health = 1e9f, row.moveSpeed = 2, row.attackSpeed = 1, row.damage = 5, row.blockEnemy = 3;
    soldier.SetRow(row);
    // The soldier's default position is the spot where it was put, so that it has no other place
    // to return to.
    soldier.posDefault = soldier.Place();
    all.push_back(&soldier.Object());
  }
  for (int i = 0; i < towers; i++) {
    auto& tower = Make<BenchTower>(R"({"name": "tower", "components": {"BenchTower": {"range": "range"}}, "children": [
      {"name": "range", "layer": "find_enemies",
       "components": {"CircleCollider": {"radius": 2.8}, "TowerRangeTargetCollection": {}}}]})",
                                   anywhere());
    tower.Stats().SetBase(RPGStatType::AttackSpeed, 1);
    tower.Stats().SetBase(RPGStatType::Damage, 5);
    all.push_back(&tower.Object());
  }

  constexpr float delta = 1 / 60.f;
  constexpr int frames = 300;
  // Two seconds of game time pass first, so that first spawns and the finding of targets weigh
  // less on the result.
  for (int i = 0; i < 120; i++) Frame::Run(delta);
  const double took = Bench::Milliseconds([] {
    for (int i = 0; i < frames; i++) Frame::Run(delta);
  });
  for (SceneObject* one : all) one->Destroy();
  // One more frame runs after the destroying, outside the timed part.
  Frame::Run(delta);
  return took / frames;
}

// The constant exists for its initializer, which registers the benches; Measure itself runs only
// when a bench is called.
[[maybe_unused]] const bool added = [] {
  Bench::Add("battle_200", "ms", 0.5, [] { return Measure(200, 30, 12); });
  Bench::Add("battle_1000", "ms", 3, [] { return Measure(1000, 30, 12); });
  return true;
}();

}  // namespace

}  // namespace Drevan
