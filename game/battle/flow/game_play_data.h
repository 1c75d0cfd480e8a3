#pragma once

#include <string_view>

#include "game/data/campaign.h"
#include "game/profile/money.h"

namespace Drevan {

// What the running battle owns and what its waves pay: gold and lives, apart from the player's saved state.
class GamePlayData {
 public:
  static GamePlayData& Instance();

  std::int64_t GetMoneyInGame(int moneyInGameType) const { return resources.Get(moneyInGameType); }
  // What `source` "kill_enemy" earns is counted for the reports of the wave.
  void AddMoneyInGame(int moneyInGameType, std::int64_t value, std::string_view source = {});
  void SubMoneyInGame(int moneyInGameType, std::int64_t value);
  void ClearResourceInGame();  // when a battle of any mode is over: nothing of it goes on in the next one

  void SetCampaignMapData();  // from the map below: gold and lives to begin with
  void CalculateGoldDropInWave(int wave, const std::vector<WaveInfo>& waveInfo);
  // Each kind of enemy gets a share by its weight, however many of it come. What can't be split evenly is left for the
  // wave's end.
  void SplitGold(int gold, const std::vector<WaveInfo>& waveInfo);
  int GetGoldDropInWave(int wave) const;
  int GetGoldReceiveKillEnemy(int enemyId) const;                     // in this wave
  int GetGoldRemainAfterWave() const { return goldRemainAfterWave; }  // what no kill pays

  const MapCampaignInfo* CurrentMapCampaign = nullptr;
  const MapWatchAdCallHeroData::MapData* CurrentDataWatchAdCallHero = nullptr;
  // The offer to call one more hero for an advert.
  bool calledHeroWatchAds = false, showHeroWatchAds = false, closedHeroWatchAds = false;
  int heroCalledId = 0;

 private:
  Money resources{ResourceType::MoneyInGame};
  std::vector<int> goldDropInfo;  // by wave
  Engine::Dict<int, int> dictEnemyDropGold;
  int goldRemainAfterWave = 0;
};

}  // namespace Drevan
