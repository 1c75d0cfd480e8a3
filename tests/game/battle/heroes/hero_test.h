#pragma once

#include "game/battle/units/hero_slot.h"
#include "game/data/heroes.h"
#include "tests/game/battle/units/battle_world.h"

namespace Drevan {

// The open field with the heroes that can be played.
class HeroTest : public BattleTest {
 protected:
  HeroBase& Spawn(int id, Engine::Vec2 place, std::array<int, 4> levelSkills = {1, 0, 0, 0}) {
    loadout.levelSkills = levelSkills;
    const std::string path = "Art/Prefabs/GamePlays/Units/" + std::to_string(id);
    HeroBase& hero = *Engine::Pool::Spawn(Engine::Assets::GetTemplate(path), place).Get<HeroBase>();
    hero.Object().SetActive(false);  // he may come from the pool, and know the levels of an earlier one
    hero.SetInfo(id);
    hero.Object().SetActive(true);
    loadout = {};  // for his friends
    Engine::SceneObject::Make("slot").Add<HeroSlot>().InitData(hero);
    return hero;
  }
  // One that stands where it is and outlives everything.
  static EnemyBase& Sturdy(Engine::Vec2 place) {
    EnemyBase& enemy = Enemy(3001, place);
    enemy.Stats().SetBase(RPGStatType::Health, 1e6f);
    for (RPGStatType stat : {RPGStatType::MoveSpeed, RPGStatType::Armor, RPGStatType::Resistance})
      enemy.Stats().SetBase(stat, 0);
    return enemy;
  }
  static float Lost(const Dummy& unit) {
    return unit.Stats().GetHealth()->StatValue() - unit.Stats().GetHealth()->CurrentValue();
  }
  static void Beat(Dummy& unit, Unit& by) { unit.GetHurt(DamageInfo(by, 1e9f)); }
  template <class Table>
  static const Table& Rows(const HeroBase& hero) {
    return dynamic_cast<const Table&>(hero.GetHeroData());
  }
};

}  // namespace Drevan
