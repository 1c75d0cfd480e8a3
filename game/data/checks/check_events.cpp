/*
 * Checks the tables behind events, quests, passes, check-ins and the tutorial, and reports what
 * doesn't fit through the TableCheck that is handed from function to function. CheckEventTables is
 * the way in and runs the groups one after the other. Small templates hold the rules that several
 * tables share: ids stand once, steps cost more and more, days point at quests that exist. A
 * failed Expect doesn't end a function, so the code after it still guards against null and short
 * lists.
 */
#include "engine/assets/assets.h"
#include "game/core/assets/read_asset.h"
#include "game/data/checks/table_check.h"
#include "game/data/encyclopedia.h"
#include "game/data/event_tables.h"
#include "game/data/game_container.h"
#include "game/data/hero_events.h"
#include "game/data/offers.h"
#include "game/data/open_events.h"
#include "game/data/pass_tracks.h"
#include "game/data/season_events.h"
#include "game/data/skins.h"
#include "game/data/tutorial.h"

namespace Drevan {

namespace {

const std::string events = "CSV/GameOpsEvent/";

template <class Quests>
const Quests& CheckQuests(TableCheck& check, std::string_view list, const Quests& quests) {
  // insert says false for an id that is already in the set, so of the ids 1, 2, 2 the third row is
  // reported. The list itself goes back by reference, which lets callers check it and go on with
  // it in one expression.
  std::set<int> ids;
  for (const QuestBase& quest : quests) {
    check.Expect(ids.insert(quest.questId).second, std::string(list) + ", quest_id", "{0} stands here twice",
                 quest.questId);
    check.Expect(!quest.infoQuests.empty(), list, "quest {0} has no level", quest.questId);
    for (const InfoQuest& level : quest.infoQuests)
      check.Expect(level.numberRequire > 0, std::string(list) + ", number_require", "quest {0} asks for nothing",
                   quest.questId);
  }
  return quests;
}

// number and price are pointers to members: the battle pass hands in level and token, the glory
// road tierId and point, and both go through the same rules.
template <class Step>
void CheckTrack(TableCheck& check, const std::vector<Step>& steps, std::size_t count, int Step::*number,
                int Step::*price) {
  check.Expect(steps.size() == count, "items", "{0} steps in place of {1}", steps.size(), count);
  for (std::size_t i = 0; i < steps.size(); i++) {
    std::string place = Format("items {0}", i + 1);
    check.Expect(steps[i].*number == int(i) + 1, place, "this isn't step {0}", i + 1);
    // Prices must truly rise: 0, 50, 50 fails at the third step. The first step has no neighbour
    // to compare with.
    check.Expect(i == 0 || steps[i].*price > steps[i - 1].*price, place, "it must cost more than the one before");
    // criticalRewards runs beside rewards, so a step with two gifts needs two entries there.
    check.Expect(!steps[i].rewards.empty() && steps[i].rewards.size() == steps[i].criticalRewards.size(), place,
                 "each gift says whether it is shown off");
  }
}

template <class Days, class Quests>
void CheckDays(TableCheck& check, std::string_view list, const Days& days, const Quests& quests) {
  for (std::size_t i = 0; i < days.size(); i++) {
    // These days count from 0, unlike those of the daily check-in, which start at 1.
    check.Expect(days[i].day == int(i), std::string(list) + ", day", "{0} in place of {1}", days[i].day, i);
    // The decltype only asks for the type of a row and never calls front(), so the quest list may
    // be empty: each id is then reported as missing.
    for (const DayQuestInfo& info : days[i].dayQuestInfos)
      check.Expect(FindRow(quests, &std::decay_t<decltype(quests.front())>::questId, info.questId),
                   std::string(list) + ", quest_id", "there is no quest {0}", info.questId);
  }
}

void CheckTips(TableCheck& check, std::string_view sheet, const auto& tips) {
  for (const TipsProperties& tip : tips) {
    check.NeedText(sheet, tip.keyLocalize);
    check.NeedText(sheet, tip.keyTipName);
  }
}

void CheckServerTables(TableCheck& check) {
  // For each event type the row readers, in the order in which VisitEventTables names them. That
  // order is a rule: reader i gets the i-th name in list_csv, so swapping two tables on one side
  // alone would read them as the wrong rows.
  std::map<int, std::vector<void (TableCheck::*)(const std::string&)>> kinds;
  // rows isn't called here. The element type of what it would return picks the ReadRows that fits.
  VisitEventTables([&](int event, auto rows) {
    kinds[event].push_back(&TableCheck::ReadRows<typename std::decay_t<decltype(rows())>::value_type>);
  });
  auto& sources = check.Read<CorvelUtils::CorvelEventCsvDatabase>("CSV/GameOpsEvent/");
  // All CSV text of an event, joined over its tables and their variants. The outfits are looked up
  // in it at the end, so it must be filled first.
  std::map<int, std::string> texts;
  const auto read = [&](int event, auto rows, const std::string& table) {
    (check.*rows)(table);
    texts[event] += ReadAsset(table, ".csv").value_or("");
  };
  for (auto& [event, rows] : kinds) {
    const auto* source = sources.GetDataByEventType(event);
    check.Expect(source && source->listCsv.size() == rows.size(), "items, list_csv", "event {0} needs {1} tables",
                 event, rows.size());
    // Stops at the shorter list, as the counts may still differ after the report above; without a
    // source the loop doesn't start.
    for (std::size_t i = 0; source && i < std::min(rows.size(), source->listCsv.size()); i++) {
      const std::string table = "CSV/Server/" + source->listCsv[i];
      read(event, rows[i], table);
      // A table may have up to ten variants, with "-0" to "-9" after its name. Absent ones are
      // passed over, but those found must have the same kind of rows.
      for (int set = 0; set < 10; set++)  // of other seasons
        if (const std::string own = Format("{0}-{1}", table, set); !Engine::Assets::Find(own, ".csv").empty())
          read(event, rows[i], own);
    }
  }
  for (const Skin::SkinItem& skin : check.Read<Skin::SkinDatabase>("CSV/HeroRoom/").items) {
    // The comma after the id matters: a search for outfit 30 must not stop at 301. An event
    // without tables gets an empty text here, so it gives no outfit.
    const bool isGiven = texts[skin.eventId].find(Format("SkinHero,{0},", skin.skinId)) != std::string::npos;
    // Both ways count: an outfit marked as an event's but not given fails, and so does one that is
    // given but not marked.
    check.Expect(skin.isUnlockEvent == isGiven, "items, event_id", "outfit {0} isn't one of event {1}", skin.skinId,
                 skin.eventId);
  }
}

// The catalogue is made before a server says anything, and must know what it will sell.
template <class Table>
void CheckSold(TableCheck& check, const std::string& serverTable) {
  const std::string name(Corvel::ContextSystem::ShortName<Table>());
  auto& known = check.Read<Table>(events).shopItemData;
  // This goes one way: each product in the server's table must be in the catalogue, while the
  // catalogue may hold more.
  for (const ShopItemData& row : check.RowsOf<ShopItemData>("CSV/Server/" + serverTable))
    check.Expect(FindRow(known, &ShopItemData::productId, row.productId), "product_id", "{0} doesn't know {1}", name,
                 row.productId);
}

void CheckTracks(TableCheck& check) {
  CheckTrack(check, check.Read<BattlePassLevelDatabase>(events + "BattlePass/").items, 30, &BattlePassLevelItem::level,
             &BattlePassLevelItem::token);
  check.ExpectRows(check.Read<BattlePassCondition>(events + "BattlePass/"), "battlePassConditions", 1);
  check.Read<BattlePassBuyTokenDatabase>(events + "BattlePass/");
  auto& missions = CheckQuests(check, "battlePassQuestBases",
                               check.Read<BattlePassQuestDataBase>(events + "BattlePass/").battlePassQuestBases);
  for (const char* difficulty : {"easy", "normal", "hard"}) {  // each day draws one that wasn't there yesterday
    auto isIt = [&](const BattlePassQuestBase& quest) { return quest.difficult == difficulty; };
    check.Expect(std::count_if(missions.begin(), missions.end(), isIt) >= 2, "battlePassQuestBases, difficult",
                 "it needs two that are {0}", difficulty);
  }

  auto& road = check.Read<GloryRoadDatabase>(events + "GloryRoad/").items;
  CheckTrack(check, road, 11, &GloryRoadTierItem::tierId, &GloryRoadTierItem::point);
  // Of the 11 steps, index 0 to 7 needs two gifts and index 8 to 10 needs one. The loop follows
  // the real size, so a road of the wrong length is still gone through.
  for (std::size_t i = 0; i < road.size(); i++)  // the free gifts end with the eighth step
    check.Expect(road[i].rewards.size() == (i < 8 ? 2 : 1), Format("items {0}", i + 1), "{0} gifts",
                 road[i].rewards.size());

  auto& days = check.Read<DailyCheckin::DailyCheckinDatabase>("CSV/DailyCheckin/").rewardItems;
  check.Expect(days.size() == 30, "rewardItems", "{0} days in place of 30", days.size());
  for (std::size_t i = 0; i < days.size(); i++)
    check.Expect(days[i].day == int(i) + 1, "rewardItems, day", "{0} in place of {1}", days[i].day, i + 1);
  check.Read<FirstPurchaseRewardDatabase>(events + "FirstPurchase/");
  check.Read<CommunityRewardDatabase>(events);
  check.Read<PreRegisterData>("CSV/PreRegister/");
}

void CheckAllQuests(TableCheck& check) {
  CheckQuests(check, "questDaily", check.Read<DailyQuestDataBase>("CSV/Quest/").questDaily);
  CheckQuests(check, "achievementDatas", check.Read<AchievementDataBase>("CSV/Quest/").achievementDatas);
  check.Read<AchievementDailyQuest>("CSV/Quest/");

  check.ExpectRows(check.Read<HeroAcademyCondition>(events), "packConditions", 1);
  CheckQuests(check, "heroAcademyCheckInDatas", check.Read<HeroAcademyCheckIn>(events).heroAcademyCheckInDatas);
  auto& challenge =
      CheckQuests(check, "heroChallengeQuestBases", check.Read<HeroChallengeQuest>(events).heroChallengeQuestBases);
  CheckDays(check, "heroChallengeDayQuestDatas", check.Read<HeroChallengeDayQuest>(events).heroChallengeDayQuestDatas,
            challenge);
  check.ExpectRows(check.Read<NewHeroEventCondition>(events), "eventConditions", 1);
  check.ExpectRows(check.Read<NewHeroEventBundle>(events), "shopLitmitItemDatas", 5);
  CheckQuests(check, "newHeroEventQuestBases", check.Read<NewHeroEventQuestDataBase>(events).newHeroEventQuestBases);
  check.Read<TrialHeroData>(events + "TrialNewHeroConfig");
  check.Read<UpcomingHeroEventDayQuest>(events);
  check.Read<UpcomingHeroProcessData>(events);
  check.Read<AchievementHeroBox>(events);

  CheckQuests(check, "onlineTimeQuestBases", check.Read<OnlineTimeQuestData>(events).onlineTimeQuestBases);
  check.ExpectRows(check.Read<OnlineTimeConditionData>(events), "onlineTimeConditions", 1);
  // Seven is the least that works: every other one of the first six makes three, and the seventh
  // closes the day. The size is tested first because back() needs a list that isn't empty.
  auto& evening = CheckQuests(check, "sevenQuestBases", check.Read<SevenDaysQuestDataBase>(events).sevenQuestBases);
  // Each day draws three from every other one, and ends with the last.
  check.Expect(evening.size() >= 7 && evening.back().targetType == TargetType::CompleteSevenDaysQuest,
               "sevenQuestBases", "it needs seven, and the quest of every day at the end");
}

void CheckGuide(TableCheck& check) {
  // A step may have a dialog, a tooltip, both or neither; for an empty key no text is looked up.
  for (const StepTutorialData& step : check.Read<TutorialData>("CSV/Tutorials/tutorial_data").anyStepTutorialData) {
    // The speaker's name and the player's.
    if (!step.dialog.empty()) check.NeedText("tutorial", step.dialog, 2);
    if (!step.tooltip.empty()) check.NeedText("tutorial", step.tooltip);
  }
  CheckTips(check, "status", check.Read<GameStatusData>("CSV/Encyclopedia/").status);
  auto& tips = check.Read<GameTipsData>("CSV/Encyclopedia/");
  // Pointers, so that the five lists are walked in place instead of being copied.
  for (auto* list : {&tips.heroTips, &tips.towerTips, &tips.runeTips, &tips.spellTips, &tips.assetTips})
    CheckTips(check, "tips", *list);
}

}  // namespace

void CheckEventTables(TableCheck& check) {
  CheckTracks(check);
  CheckAllQuests(check);
  CheckServerTables(check);
  CheckSold<UpcomingHeroBuyKeyData>(check, "mail-openers");
  CheckSold<SevenDayBuyGiftData>(check, "evening-pack");
  CheckSold<EventLuckyWheelBuyTokenData>(check, "wheel-coins");
  CheckGuide(check);
}

}  // namespace Drevan
