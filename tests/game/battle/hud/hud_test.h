#pragma once

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/contacts/contacts.h"
#include "game/battle/flow/battle_screens.h"
#include "game/battle/flow/game_play_controller.h"
#include "game/battle/spells/spell_book.h"
#include "game/core/assets/resource_utils.h"
#include "game/install.h"
#include "tests/game/menu/menu_test.h"

namespace Drevan {

// The whole program with a battle of the first stage.
class HudTest : public MenuTest {
 protected:
  HudTest() {
    Engine::Contacts::SetLayers(Engine::Json::Read((Engine::Assets::Folder() / "layers.json").string()));
    InstallUnits();
    ResourceUtils::InstallEffects();
    InstallBattleFlow();
    InstallBattleHud();
    InstallSpells();
  }

  void SetUp() override {
    MenuTest::SetUp();
    StartAtHome();
  }
  static void StartBattle(std::vector<int> heroes = {1001}, int campaignId = 0) {
    BattleEntry::gameMode = GameMode::CampaignMode;
    BattleEntry::CampaignId = campaignId;
    BattleEntry::heroList = std::move(heroes);
    LoadSceneUtils::LoadScene(SceneName::GamePlay);
    Frames(200);
  }
  static GamePlayController& Battle() { return static_cast<GamePlayController&>(*GamePlayControllerBase::Instance()); }
};

}  // namespace Drevan
