#pragma once

#include "game/battle/orders.h"
#include "game/battle/spells/spell_book.h"
#include "game/battle/units/hero_base.h"
#include "game/install.h"
#include "game/profile/user_campaign_data.h"
#include "game/profile/user_hero_data.h"
#include "game/profile/user_tower_data.h"
#include "tests/game/battle/flow/battle_flow_test.h"

namespace Drevan {

// Whole battles with towers and heroes, for a player who has just begun.
class PlayersTest : public FlowTest {
 protected:
  PlayersTest() {
    InstallEnemies();
    InstallSpells();
  }
  ~PlayersTest() override { Port<BattleSpells>::Fill(nullptr); }

  static void EnterWith(std::vector<int> heroes, int campaignId, std::uint64_t seed = 7) {
    *User().campaignData = {};
    *User().userHeroData = {};
    *User().userTowerData = {};
    Enter(campaignId, seed);
    BattleEntry::heroList = std::move(heroes);
    Seconds(1.2f);  // they come a moment later
  }
};

}  // namespace Drevan
