#include "game/data/offers.h"

#include "game/data/rows.h"

namespace Drevan {

const OfferPackageItem* OfferPackageDatabase::GetItemById(OfferPackageIds id) const {
  return FindRow(items, &OfferPackageItem::id, id);
}

}  // namespace Drevan
