#include "game/data/ads.h"

#include "game/data/rows.h"

namespace Drevan {

const AdEntity* AdRewardDatabase::GetAdEntity(int id) const { return FindRow(ads, &AdEntity::adId, id); }
const AdEntity& AdRewardDatabase::At(AdPlace place) const { return RowAt(ads, int(place)); }

}  // namespace Drevan
