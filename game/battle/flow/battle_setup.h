#pragma once

namespace Drevan {

class HeroBase;

// Puts the map, its gold and waves, and the heroes into a campaign battle. The battle's window does it; a battle
// without one does it by itself.
struct BattleSetup {
  static void Begin(int campaignId);  // all of it; the heroes come a second later

  static void SpawnMap(int campaignId);
  static void SpawnHeroList();
  static HeroBase* SpawnHero(int heroId, bool isFromCallHero);  // one more; none when there is no such hero
};

}  // namespace Drevan
