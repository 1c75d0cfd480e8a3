#pragma once

#include "game/battle/units/stats.h"
#include "game/profile/hero_item.h"

namespace Drevan {

struct HeroData;

// A hero's numbers for the screens that show him, also while he isn't owned: as he is, and a level further.
class HeroCacheData {
 public:
  void InitData(int heroId);
  void UpdateData();                           // his level, runes or outfit changed
  void ResetStat();                            // without what his skills do
  void InsertData(const HeroCacheData& data);  // the other's numbers as they are now, to compare later ones with

  const RPGStatCollection& StatData() const { return statData; }
  const RPGStatCollection& StatDataNextLvl() const { return statDataNextLvl; }
  const HeroItem& HeroItemData() const { return *heroItemData; }  // the player's own, if there is one
  int HeroId() const { return heroId; }

 private:
  void TakeHero();
  void Configure(RPGStatCollection& stats, int level) const;

  RPGStatCollection statData, statDataNextLvl;
  std::shared_ptr<const HeroItem> blank;  // for who isn't owned
  const HeroItem* heroItemData = nullptr;
  const HeroData* heroDataBase = nullptr;
  int heroLevel = 1, heroId = 0;
};

}  // namespace Drevan
