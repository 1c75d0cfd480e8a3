#pragma once

#include <functional>
#include <string>

#include "game/core/ui/screen_controller.h"

namespace Drevan {

struct SceneName {
  static constexpr const char* Start = "StartScene";  // title and menus
  static constexpr const char* GamePlay = "GamePlayScene";
  static constexpr const char* HeroDefenseGamePlay = "HeroDefenseGamePlay";
  static constexpr const char* TournamentGameplay = "GamePlayTournament";
  static constexpr const char* RootScene = "RootScene";
};

struct LoadSceneUtils {
  // Covers everything with the loading panel, closes all windows and changes the scene. `onComplete` runs once that
  // scene has started.
  static void LoadScene(const std::string& name, std::function<void()> onComplete = nullptr);
};

// Lights one lamp after the other while a scene loads, and leaves when all are lit.
class LoadingPanelController : public APanelController<> {
 public:
  static constexpr int MaxValue = 100;  // frames

  std::vector<Engine::Ref<Engine::SceneObject>> lamps;
  Engine::Ref<Engine::Image> lamplighter;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override { Show(0); }

 private:
  Engine::Routine Loading(int from);
  void OnCloseLoading();
  void Show(int value);

  bool isProcessing = false;
};
COMPONENT(LoadingPanelController, lamps, lamplighter)

}  // namespace Drevan
