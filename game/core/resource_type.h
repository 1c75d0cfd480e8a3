#pragma once

#include "engine/record/record.h"

namespace Drevan {

// Kinds of things that can be granted.
NAMED_ENUM(ResourceType, None = -1, Money, MoneyInGame, Inventory, Hero, DFSP, GiftCode, SkinHero)

// Currencies are plain numbers everywhere.
struct MoneyType {
  enum : int {
    None = -1,
    Diamond,
    Crystal,
    Exp,
    Stamina,
    GrandMaster,  // what the tournament pays
    KeySpellBasic,
    KeySpellPremium,
    VipPoint,
    SliverStar,
    GoldStar,
    SkillPoint,
    KeyRuneBasic,
    KeyRunePremium,
    ExpRune,
    QuestActivityPoint,
    GloryRoadPoint,
    TournamentTicket,
    BattlePassToken,
    KeyNewHero,
    BoxNewHero,
    UpcomingHeroQuestActivityPoint,
    EventIAPPoolPoint,
    EventSevenDaysCheckPoint,
    EventLuckyWheelToken,
  };
};

struct MoneyInGameType {
  enum : int { None = -1, Gold, LifePoint };
};

}  // namespace Drevan
