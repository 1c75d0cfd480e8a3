#include "game/battle/flow/game_play_data.h"

#include "game/battle/flow/game_play_controller.h"
#include "game/data/enemies.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

GamePlayData& GamePlayData::Instance() {
  static GamePlayData instance;
  return instance;
}

void GamePlayData::AddMoneyInGame(int moneyInGameType, std::int64_t value, std::string_view source) {
  if (value < 1) return;
  resources.Add(moneyInGameType, value);
  if (moneyInGameType == MoneyInGameType::Gold && source == "kill_enemy") GamePlayController::GoldKillEnemy += value;
}

void GamePlayData::SubMoneyInGame(int moneyInGameType, std::int64_t value) {
  if (value >= 1) resources.Sub(moneyInGameType, value);
}

void GamePlayData::ClearResourceInGame() {
  resources.Clear();
  GamePlayController::GoldKillEnemy = 0;
  CurrentDataWatchAdCallHero = nullptr;
  calledHeroWatchAds = showHeroWatchAds = closedHeroWatchAds = false;
  heroCalledId = 0;
}

void GamePlayData::SetCampaignMapData() {
  if (!CurrentMapCampaign) return;
  const MapCampaignInfo& map = *CurrentMapCampaign;
  AddMoneyInGame(MoneyInGameType::Gold, map.GetMapStatBase().gold);
  AddMoneyInGame(MoneyInGameType::LifePoint, map.GetMapStatBase().lifePoint);
  goldDropInfo = GameContainer::Instance().GetWorldMapGoldDrop(map.worldId, map.modeId).GetGoldDropByMapId(map.stageId);
}

void GamePlayData::CalculateGoldDropInWave(int wave, const std::vector<WaveInfo>& waveInfo) {
  SplitGold(GetGoldDropInWave(wave), waveInfo);
}

void GamePlayData::SplitGold(int gold, const std::vector<WaveInfo>& waveInfo) {
  dictEnemyDropGold.Clear();
  goldRemainAfterWave = gold;
  Engine::Dict<int, int> amounts;
  for (const WaveInfo& row : waveInfo) amounts[row.enemyId] += row.amount;
  auto weightOf = [](int enemyId) {
    const auto* enemy = GameContainer::Instance().Get<UnitDataBase>().GetEnemyById(enemyId);
    return enemy ? std::int64_t(enemy->GetStats(1).weight) : 0;
  };
  std::int64_t total = 0;
  for (auto& [enemyId, amount] : amounts) total += weightOf(enemyId);
  for (auto& [enemyId, amount] : amounts) {
    const int each = total * amount > 0 ? int(gold * weightOf(enemyId) / (total * amount)) : 0;
    dictEnemyDropGold[enemyId] = each;
    goldRemainAfterWave -= each * amount;
  }
}

int GamePlayData::GetGoldDropInWave(int wave) const {
  return wave >= 0 && std::size_t(wave) < goldDropInfo.size() ? goldDropInfo[std::size_t(wave)] : 0;
}

int GamePlayData::GetGoldReceiveKillEnemy(int enemyId) const {
  const int* gold = dictEnemyDropGold.Find(enemyId);
  return gold ? *gold : 0;
}

}  // namespace Drevan
