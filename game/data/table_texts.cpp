#include "game/data/table_texts.h"

#include "game/core/utilities/ultilities.h"
#include "game/data/competitive.h"
#include "game/data/game_container.h"
#include "game/data/inventory.h"

namespace Drevan {

std::string Ultilities::GetNameRune(int runeIdConvert) {
  return GetNamed("rune", "rune_name_", std::to_string(InventoryDataBase::GetRuneId(runeIdConvert).first));
}

int Ultilities::GetRankingTournamentByElo(std::int64_t point) {
  return GameContainer::Instance().Get<TournamentDataBase>().Get<TournamentEloConfig>().GetRankByElo(point);
}

bool Ultilities::CheckMapIsTrial(int campaignId) {
  return GameContainer::Instance().Get<MapDataBase>().GetTrialHeroData().GetDataTrial(campaignId);
}

}  // namespace Drevan
