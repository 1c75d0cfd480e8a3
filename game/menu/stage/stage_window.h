#pragma once

#include "game/core/ui/screen_controller.h"
#include "game/menu/stage/hero_bar.h"
#include "game/menu/stage/hero_slots.h"
#include "game/menu/stage/mode_selector.h"
#include "game/menu/stage/power_up_row.h"
#include "game/menu/stage/stage_bar.h"
#include "game/menu/stage/stage_host.h"
#include "game/screens/stage.h"

namespace Drevan {

struct MapCampaignInfo;

// The last window before a campaign battle: which stage, which mode, who comes along.
class CampaignInfoWindowController : public AWindowController<CampaignInfoWindowProperties>,
                                     public CampaignInfo::StageHost {
 public:
  Engine::Ref<CampaignInfo::StageSelect::StageBarController> stageBarController;
  Engine::Ref<CampaignInfo::PowerUpSelect::PowerUpBarController> powerUpBarController;
  Engine::Ref<CampaignInfo::HeroSelect::HeroBarController> heroBarController;
  Engine::Ref<CampaignInfo::ModeSelect::SelectModeController> selectModeController;
  Engine::Ref<CampaignInfo::HeroSelect::HeroSelectedController> heroSelectedController;
  Engine::Ref<Engine::Button> btnStart, btnGetMoreSpell;
  Engine::Ref<Engine::Label> txtStamina, txtStageName;
  Engine::Ref<Engine::SceneObject> blockPanel, night;
  Engine::Ref<Engine::Image> view;  // of its world

  Engine::Button* StartButton() const { return btnStart.Get(); }
  CampaignInfo::HeroSelect::HeroSelectedController* HeroSelectedController() const {
    return heroSelectedController.Get();
  }

  int CampaignId() const override { return Properties().campaignId; }
  void SetStage(int stageId) override;
  void SetMode(int modeId) override;
  void SetHero(const HeroSelectedData& hero) override;
  void SetHeroTrial() override;
  bool CanAddHero() const override { return heroSelectedController->CanAddHero(); }
  std::vector<int> Team() const override { return heroSelectedController->GetHeroList(); }
  void OnClickPowerUpSelected() override;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  void AddListeners() override;
  void OnPropertiesSet() override;

 private:
  void RefreshUi();  // all that follows from the stage, its mode and the player's heroes
  void RefreshListHero();
  void ShowTeam(const CampaignInfo::StageTeam& team);
  void ShowStageBar(bool shows);
  void SetStamina();
  int Cost() const;  // in energy
  bool HasStamina() const;
  void CheckStamina();
  bool CanStart() const;  // says what is missing
  void StartOnClick();
  void GetMoreSpell();
  void StartBattle();
  void ConfigGamePlay() const;
  void Gone() const;

  bool isStarted = false, showStaminaPopup = false;
};
COMPONENT(CampaignInfoWindowController, stageBarController, powerUpBarController, heroBarController,
          selectModeController, heroSelectedController, btnStart, btnGetMoreSpell, txtStamina, txtStageName, blockPanel,
          night, view)

}  // namespace Drevan
