#pragma once

namespace Drevan {

class HeroBase;

// Puts the map, its gold and waves, and the heroes into a campaign battle.
struct BattleSetup {
  static void Begin(int campaignId);  // all of it; the heroes come a second later
  static void SpawnHeroList();
  static HeroBase* SpawnHero(int heroId, bool isFromCallHero);  // one more; none when there is no such hero

 private:
  static void SpawnMap(int campaignId);
};

}  // namespace Drevan
