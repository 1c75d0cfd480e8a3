/*
 * Sets up a small battle for tests of units and counts what comes of it. The fixture is itself the
 * BattleField: its constructor installs effects and units and then puts itself into the port, so
 * that kills and departures are added up in gold and left. Tests spawn enemies from prefabs by id
 * and heroes from JSON, then let time run in frames of 0.02 seconds.
 */
#pragma once

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/base/random.h"
#include "engine/contacts/contacts.h"
#include "engine/object/fields.h"
#include "engine/paths/walkable_ground.h"
#include "game/battle/units/battle_field.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/hero_base.h"
#include "game/core/assets/resource_utils.h"
#include "game/install.h"
#include "tests/game/core/game_world.h"

namespace Drevan {

// A hero without skills of his own.
struct TestHero : HeroBase {
  void OnCreate() override {
    HeroBase::OnCreate();
    // Strike hangs on the cancel_anim event of the melee motion, so the blow falls when the
    // animation gets there.
    static const SpineKind kind{.events = {{"cancel_anim", Motion::AttackMelee, &Does<&TestHero::Strike>}}};
    Spine().Use(kind);
    SetInfo(1001);
  }
  float GetCoolDownTime() const override { return 5; }
};
COMPONENT(TestHero, mySize, normalAttackBox)

// An open field of 20 x 20 around the middle, and what units tell the battle.
class BattleTest : public GameTest, protected BattleField {
 protected:
  BattleTest() {
    Context::Current().GetContainer().Register<GlobalUpdateSystem>(*GlobalUpdateSystem::Instance());
    Engine::Contacts::SetLayers(Engine::Json::Read((Engine::Assets::Folder() / "layers.json").string()));
    Engine::Random::Game().Seed(7);
    ResourceUtils::InstallEffects();
    InstallUnits();
    Port<BattleField>::Fill(*this);
  }

  const Engine::WalkableGround* Ground() override { return &ground; }
  void OnEnemyKilled(EnemyBase& enemy) override { gold += enemy.goldDrop; }
  void OnEnemyLeft(EnemyBase&) override { left++; }
  HeroLoadout LoadoutOf(int) override { return loadout; }

  static EnemyBase& Enemy(int id, Engine::Vec2 place, int level = 1) {
    const std::string path = "Art/Prefabs/GamePlays/Units/" + std::to_string(id);
    EnemyBase& enemy = *Engine::Pool::Spawn(Engine::Assets::GetTemplate(path), place).Get<EnemyBase>();
    enemy.SetInfo(id, level);
    enemy.EnableColliderImmediate();
    return enemy;
  }
  template <class Ally>
  static Ally& Make(const char* json, Engine::Vec2 place) {
    // One list for each Ally type, kept until the program ends, so that a template outlives the
    // test that made it. The unique_ptr keeps its address steady when the vector grows.
    static std::vector<std::unique_ptr<Engine::Template>> made;
    made.push_back(Engine::Template::Read(Engine::Json::Parse(json)));
    return *Engine::Pool::Spawn(*made.back(), place).template Get<Ally>();
  }
  static TestHero& Hero(Engine::Vec2 place) {
    return Make<TestHero>(R"({"like": "Art/Prefabs/GamePlays/Units/ally", "name": "1001",
      "components": {"TestHero": {"normalAttackBox": "attack"}}})",
                          place);
  }
  // Rounds, since a quotient a hair below a whole number would otherwise lose a frame: 0.5 seconds
  // are 25 frames.
  static void Seconds(float seconds) { Frames(int(std::lround(seconds / 0.02f))); }

  Engine::WalkableGround ground{{{{-10, -10}, {10, -10}, {10, 10}, {-10, 10}}}};
  HeroLoadout loadout;
  int gold = 0, left = 0;
};

}  // namespace Drevan
