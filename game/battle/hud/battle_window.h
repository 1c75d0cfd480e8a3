#pragma once

#include "engine/time/routine.h"
#include "engine/widgets/controls.h"
#include "game/battle/hud/game_play_properties.h"
#include "game/battle/hud/new_enemy.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

class HeroBase;
class UIGameplay;

// What the windows of all kinds of battles share: the counters, the way to a pause, and a place for each hero.
class GamePlayWindowCommon : public AWindowController<GamePlayWindowProperties> {
 public:
  std::vector<Engine::Ref<Engine::SceneObject>> listButtonHero, listButtonSkill;  // each a HeroView, from the left
  Engine::Ref<Engine::Button> btnSetting, btnCheat;
  Engine::Ref<Engine::Label> lbGold, lbHealth, lbWave, titleWave;
  Engine::Ref<ButtonNewEnemyController> btnNewEnemy;
  Engine::Ref<Engine::Image> IconGold, IconHealth;
  Engine::Ref<Engine::SceneObject> spellBarController;
  Engine::Ref<Engine::SceneObject> onMap, overMap;  // for what stands on the map: below and above everything else

  virtual void SpawnHeroList();
  HeroBase* SpawnHero(int heroId, bool isFromCallHero);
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
  void PutOnMap();  // what can be touched there, once there is a map
  void SpawnHeroesLater();
  void PlayAmbienceMusic();

 private:
  // Tells its widgets only what has changed.
  struct Counter {
    std::int64_t shown = -1;
    // By how much it has grown; none when it is new or unchanged.
    std::int64_t Show(Engine::Label& label, std::int64_t value);
  };

  static void CloseAll(const std::vector<Engine::Ref<Engine::SceneObject>>& slots);
  void FillSlots();
  void ResetButtons();
  void ShowCounters();
  void ShowLowLife();
  Engine::Routine AmbienceLater();

  Counter gold, lives;
  std::int64_t most = 0;  // lives
  Engine::LifeRef<Engine::SceneObject> lowLife;
  int wave = -1, _numberHeroInScene = 0;
};
COMPONENT(GamePlayWindowCommon, listButtonHero, listButtonSkill, btnSetting, btnCheat, btnNewEnemy, lbGold, lbHealth,
          lbWave, titleWave, IconGold, IconHealth, spellBarController, onMap, overMap)

}  // namespace Drevan
