#include "game/profile/events/pass_tracks.h"

#include "engine/base/log.h"
#include "game/core/event_ids.h"
#include "game/data/open_events.h"
#include "game/data/pass_tracks.h"
#include "game/data/reward.h"
#include "game/data/tables.h"
#include "game/profile/lists.h"
#include "game/profile/user_data.h"
#include "game/profile/user_shop_data.h"

namespace Drevan {

namespace {

// A step opens once the balance covers it and all before.
template <class Row>
int CountUnlocked(const std::vector<Row>& rows, int Row::*need, int moneyType, int more = 0) {
  std::int64_t balance = User().GetMoney(moneyType) + more;
  auto locked = std::find_if(rows.begin(), rows.end(), [&](const Row& row) { return row.*need > balance; });
  return int(locked - rows.begin());
}

template <class Row>
int PointsFor(const std::vector<Row>& rows, int Row::*need, int moneyType, int step, bool isUnlocked) {
  if (isUnlocked) return RowAt(rows, step - 1).*need;
  std::int64_t points = User().GetMoney(moneyType);
  for (int i = 0; i < std::min(step - 1, int(rows.size())); i++) points -= rows[std::size_t(i)].*need;
  return int(points);
}

const std::vector<BattlePassLevelItem>& Levels() { return GameContainer::Instance().GetBattlePassLevelData().items; }

}  // namespace

RECORD_OF(BattlePassUserData, SeasonEventUserData, clammedFreeRewards, clammedPremiumRewards, premiumKey,
          timeResetNewDay, dictQuestData, timePurchaseToken, receivedExchange, listRewardYesterday, usedToOpen,
          oldPasses)
static const AddLiveEvent<BattlePassUserData> lampTrail{EventIds::BATTLEPASS, "battle_pass_title",
                                                        "BattlePassUserData"};

int BattlePassUserData::UnlockedLevel(int moreTokens) const {
  return CountUnlocked(Levels(), &BattlePassLevelItem::token, MoneyType::BattlePassToken, moreTokens);
}

bool BattlePassUserData::HasFree(int index) const {
  return index < int(Levels().size()) && Levels()[std::size_t(index)].GetFreeReward();
}

bool BattlePassUserData::HasPremium(int index) const {
  return index < int(Levels().size()) && !Levels()[std::size_t(index)].GetPremiumReward().empty();
}

bool BattlePassUserData::IsAllPremiumRewardTaken() const {
  for (int i = 0; i < NUMBER_OF_LEVEL; i++)
    if (!clammedPremiumRewards[std::size_t(i)] && HasPremium(i)) return false;
  return true;
}

bool BattlePassUserData::CanPurchaseToken() const {
  return timePurchaseToken < int(GameContainer::Instance().GetBattlePassBuyTokenData().items.size());
}

int BattlePassUserData::TokensToPurchase() const {
  const auto& packs = GameContainer::Instance().GetBattlePassBuyTokenData().items;
  return packs.empty() ? 0 : packs[std::min(std::size_t(timePurchaseToken), packs.size() - 1)].valueToken;
}

int BattlePassUserData::GetUserPointForLevel(const std::vector<BattlePassLevelItem>& totalNeededPoints,
                                             int forLevel) const {
  return PointsFor(totalNeededPoints, &BattlePassLevelItem::token, MoneyType::BattlePassToken, forLevel,
                   IsLevelUnlocked(forLevel));
}

void BattlePassUserData::HandleResetNewDay() {
  SetTimeResetNewDay();
  const std::vector<Reward> rewards =
      TakeRewards(GetListQuestUserData(), GameContainer::Instance().GetBattlePassQuestDataBase().battlePassQuestBases);
  dictQuestData.Clear();
  if (rewards.empty()) return;
  listRewardYesterday = Reward::MergeRewards({listRewardYesterday, rewards});  // it may wait for many days
  Reward::AddToUserData(rewards, "mission_battle_pass");
}

std::int64_t BattlePassUserData::SpareTokens() const {
  return User().GetMoney(MoneyType::BattlePassToken) -
         GameContainer::Instance().GetBattlePassLevelData().GetAllTokens();
}

void BattlePassUserData::PayWaiting(const PayGifts& pay) {
  pay(TakeRewards(GetListQuestUserData(), GameContainer::Instance().GetBattlePassQuestDataBase().battlePassQuestBases),
      "mission_battle_pass");
  PaySteps(Levels(), pay, "battle_pass_free", "battle_pass_premium");
  const auto& conditions = GameContainer::Instance().GetBattlePassConditionData().battlePassConditions;
  const std::int64_t spare = SpareTokens();
  const int price = conditions.empty() ? 0 : conditions.front().valueExchange;
  if (price < 1 || spare < price) return;
  receivedExchange = true;
  User().SubMoney(MoneyType::BattlePassToken, spare, "mission_battle_pass");  // others keep lamps lit
  pay({Reward::Create(ResourceType::Money, conditions.front().moneyTypeExchange, int(spare / price))},
      "mission_battle_pass");
}

// A season may come again when the clock was wrong. Whoever had bought its pass has it then.
void BattlePassUserData::HandleResetNewSeason(std::int64_t newSeasonId) {
  if (!premiumKey.empty()) oldPasses[int(seasonId)] = premiumKey;
  SeasonEventUserData::HandleResetNewSeason(newSeasonId);
  const std::string* bought = oldPasses.Find(int(newSeasonId));
  premiumKey = bought ? *bought : "";
}

void BattlePassUserData::ForgetProgress() {
  SetTimeResetNewDay();
  dictQuestData.Clear();
  clammedFreeRewards = clammedPremiumRewards = {};
  timePurchaseToken = 0;
  receivedExchange = false;
  DropMoney(MoneyType::BattlePassToken, "mission_battle_pass");
  std::erase_if(listRewardYesterday, [](const Reward& gift) {  // nobody is shown what burned with the old season
    return gift.type == ResourceType::Money && gift.id == MoneyType::BattlePassToken;
  });
}

// The new season begins with its missions: those of yesterday pay first.
void BattlePassUserData::HandleOpen(std::int64_t) { receivedExchange = false; }

bool BattlePassUserData::CheckCanShow() {
  if (!Condition()) return false;
  const bool wasOpen = isOpen, canShow = SeasonEventUserData::CheckCanShow();
  if (isOpen != wasOpen) Engine::Log::Info(isOpen ? "First open true" : " open false");
  return canShow;
}

int GloryRoadUserData::UnlockedTier() const {
  return CountUnlocked(GameContainer::Instance().GetGloryRoadData().items, &GloryRoadTierItem::point,
                       MoneyType::GloryRoadPoint);
}

int GloryRoadUserData::GetUserPointForTier(const std::vector<GloryRoadTierItem>& totalNeededPoints, int forTier) const {
  return PointsFor(totalNeededPoints, &GloryRoadTierItem::point, MoneyType::GloryRoadPoint, forTier,
                   IsTierUnlocked(forTier));
}

void GloryRoadUserData::PayWaiting(const PayGifts& pay) {
  const auto& tiers = GameContainer::Instance().GetGloryRoadData().items;
  const bool hadFirst = clammedPremiumRewards[0];
  PaySteps(tiers, pay, "glory_road_basic", "glory_road_premium");
  if (!hadFirst && clammedPremiumRewards[0] && RowAt(tiers[0].GetPremiumReward(), 0).type == ResourceType::Hero)
    SetGetHeroFromThis();
}

bool GloryRoadUserData::IsUnlockPremium() const {
  if (PassTrack::IsUnlockPremium()) return true;
  const auto& products = ShopTable<BuyNowData>().shopItemDatas;
  return !products.empty() && User().userShopData->CheckPackNonconsumePurchased(products.front().productId);
}

}  // namespace Drevan
