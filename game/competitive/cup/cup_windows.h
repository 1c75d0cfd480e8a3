#pragma once

#include "game/battle/hud/battle_window.h"
#include "game/battle/hud/hero_end_battle.h"
#include "game/core/ui/back_key.h"
#include "game/core/ui/screen.h"

namespace Drevan {

// The window of a run for the Cup, with the score.
class TournamentGamePlayWindowController final : public GamePlayWindowCommon {
 public:
  Engine::Ref<Engine::Label> scoreTxt;

  void OnUpdate() override;

 protected:
  void OnPropertiesSet() override;
  std::string WaveText(const CallWave& waves) const override;

 private:
  int shown = -1;
};
COMPONENT_OF(TournamentGamePlayWindowController, GamePlayWindowCommon, scoreTxt)

struct TournamentResultWindowProperties {
  int tournamentMapId = 0, score = 0;
  bool isNewRecord = false, isLate = false;
};
SCREEN(tournament_result, TournamentResultWindowProperties)

class TournamentResultWindowController final : public AWindowController<TournamentResultWindowProperties>,
                                               public Corvel::UIFramework::AnswersBackKey {
 public:
  Engine::Ref<Engine::Label> scoreTxt, tipTxt;
  Engine::Ref<Engine::SceneObject> newRecord;
  Engine::Ref<Engine::Button> backToLobbyBtn;
  std::vector<Engine::Ref<HeroEndBattle>> heroesEndBattle;

  void OnBackKey() override { backToLobbyBtn->Click(); }

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  std::string Tip() const;  // what to try next
};
COMPONENT(TournamentResultWindowController, scoreTxt, tipTxt, newRecord, backToLobbyBtn, heroesEndBattle)

}  // namespace Drevan
