#pragma once

namespace Engine {
class SceneObject;
}

namespace Drevan {

class HeroBase;

// Puts the map, its gold and waves, and the heroes into a battle.
struct BattleSetup {
  static void Begin(int campaignId);  // all of it, for a stage of the campaign
  // The map with this id of any mode, in place of another one. False when it is there already, or
  // can't be made.
  static bool SpawnMap(int mapId, Engine::SceneObject* (*make)(int mapId));
  static void SpawnHeroesLater();  // a second after the map
  static void SpawnHeroList();
  static HeroBase* SpawnHero(int heroId, bool isFromCallHero);  // one more; none when there is no such hero
};

}  // namespace Drevan
