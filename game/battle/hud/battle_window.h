#pragma once

#include "engine/time/routine.h"
#include "engine/widgets/controls.h"
#include "game/battle/hud/new_enemy.h"
#include "game/battle/hud/spell_bar.h"
#include "game/core/battle_entry.h"
#include "game/core/ui/properties.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

class CallWave;

// What a battle's window is opened with.
struct GamePlayWindowProperties {
  int campaignId = 0;  // in the other modes the map's id
  GameMode gameMode = GameMode::CampaignMode;
};

// What the windows of all kinds of battles share: the counters, the way to a pause, and a place for each hero.
class GamePlayWindowCommon : public AWindowController<GamePlayWindowProperties> {
 public:
  std::vector<Engine::Ref<Engine::SceneObject>> listButtonHero, listButtonSkill;  // each a HeroView, from the left
  Engine::Ref<Engine::Button> btnSetting, btnCheat;
  Engine::Ref<Engine::Label> lbGold, lbHealth, lbWave, titleWave;
  Engine::Ref<ButtonNewEnemyController> btnNewEnemy;
  Engine::Ref<Engine::Image> IconGold, IconHealth;
  Engine::Ref<SpellBarController> spellBarController;
  Engine::Ref<Engine::SceneObject> onMap, overMap;  // for what stands on the map: below and above everything else

  void ShowHeroes();  // each gets a place, as long as there are places
  void OnClickPause();

  void EnableButtonSetting(bool enable) { btnSetting->Object().SetActive(enable); }
  void DeselectAllHero() { CloseAll(listButtonHero); }
  void DeselectAllButtonSkills() { CloseAll(listButtonSkill); }

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override;
  void SetLocalization() override;

 protected:
  void OnPropertiesSet() override;
  void PlayAmbienceMusic();
  virtual std::string WaveText(const CallWave& waves) const;

 private:
  // Tells its widgets only what has changed.
  struct Counter {
    std::int64_t shown = -1;
    // By how much it has grown; none when it is new or unchanged.
    std::int64_t Show(Engine::Label& label, std::int64_t value, std::string (*text)(std::int64_t));
  };

  static void CloseAll(const std::vector<Engine::Ref<Engine::SceneObject>>& slots);
  void PutOnMap();  // what can be touched there
  void ResetButtons();
  void ShowCounters();
  void ShowLowLife();
  Engine::Routine AmbienceLater();

  Counter gold, lives;
  std::int64_t most = 0;  // lives
  Engine::LifeRef<Engine::SceneObject> lowLife;
  int heartbeat = 0;  // its sound
  int ambience = 0;
  int wave = -1, _numberHeroInScene = 0;
};
COMPONENT(GamePlayWindowCommon, listButtonHero, listButtonSkill, btnSetting, btnCheat, btnNewEnemy, lbGold, lbHealth,
          lbWave, titleWave, IconGold, IconHealth, spellBarController, onMap, overMap)

// The window of a campaign's battle.
class GamePlayWindowController final : public GamePlayWindowCommon {
 public:
  Engine::Ref<Engine::SceneObject> objFinalWave;
  Engine::Ref<Engine::Label> bossName;
  Engine::Ref<Engine::SceneObject> watchAdCallHeroButton, goldAdsButton;  // they know themselves when they are seen

  void ShowWarningFinalWave();
  void AnnounceBoss(int enemyId);

 protected:
  void OnPropertiesSet() override;

 private:
  Engine::Routine FinalWave();
  Engine::Routine AnnounceBosses();
  std::vector<int> toAnnounce;
  Engine::RoutineHandle announcing;
};
COMPONENT_OF(GamePlayWindowController, GamePlayWindowCommon, objFinalWave, bossName, watchAdCallHeroButton,
             goldAdsButton)

}  // namespace Drevan
