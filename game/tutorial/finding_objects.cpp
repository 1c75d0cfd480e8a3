#include "game/tutorial/finding_objects.h"

#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/hud/battle_window.h"
#include "game/battle/hud/hero_button.h"
#include "game/battle/hud/skill_button.h"
#include "game/battle/hud/tower_ring.h"
#include "game/battle/hud/tower_spots.h"
#include "game/battle/hud/wave_controls.h"
#include "game/battle/orders.h"
#include "game/core/ui/screen_ids.h"
#include "game/menu/heroes/hero_room.h"
#include "game/menu/heroes/hero_skills.h"
#include "game/menu/map/world_map.h"
#include "game/menu/towers/tower_school.h"
#include "game/profile/tower_upgrade_tool.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"
#include "game/profile/user_tower_data.h"
#include "game/screens/rooms.h"

namespace Drevan::FindingObjects {

using namespace Engine;

IWindowController* OpenWindow(std::string_view screenId) {
  const UIFrame* frame = UIFrame::Instance();
  IWindowController* window = frame ? frame->FindWindow(screenId) : nullptr;
  return window && window->IsOpen() ? window : nullptr;
}

Widget* Named(std::string_view screenId, const char* field) {
  const IWindowController* window = OpenWindow(screenId);
  const SceneObject* found = window ? window->Object().Child(field) : nullptr;
  return found && found->IsActive() ? found->Get<Widget>() : nullptr;
}

// --- in a battle

GamePlayWindowController* CalculateGamePlayWindowController() {
  return In<GamePlayWindowController>(ScreenIds::game_play);
}
TowerOption* CalculateTowerOption() {
  auto* battle = GamePlayControllerBase::Instance();
  auto* spots = battle ? battle->Get<TowerSpots>() : nullptr;
  return spots ? spots->Ring() : nullptr;
}
TowerPointController* TowerSpot(int index) {
  const std::vector<TowerPointController*> spots = Orders::Spots();
  return std::size_t(index) < spots.size() ? spots[std::size_t(index)] : nullptr;
}

template <class TButton>
static TButton* ButtonOf(const std::vector<Ref<SceneObject>>& slots, int index) {
  const bool isThere = std::size_t(index) < slots.size() && slots[std::size_t(index)]->IsSwitchedOn();
  return isThere ? slots[std::size_t(index)]->GetInChildren<TButton>(Search::All) : nullptr;
}
HeroButton* HeroButtonAt(int index) {
  auto* window = CalculateGamePlayWindowController();
  return window ? ButtonOf<HeroButton>(window->listButtonHero, index) : nullptr;
}
SkillButton* SkillButtonAt(int index) {
  auto* window = CalculateGamePlayWindowController();
  return window ? ButtonOf<SkillButton>(window->listButtonSkill, index) : nullptr;
}
Widget* CallWaveButton() {
  auto* waves = StartWaveButtonController::Instance();
  StartWaveButton* button = waves ? waves->GetFirstBtnCallWave() : nullptr;
  return button && button->IsOn() ? button->btnCallWave.Get() : nullptr;
}

// --- in the menus

Widget* StageOnMap(int stage) {
  auto* map = In<CampaignWindowController>(ScreenIds::home);
  ButtonStageController* button = map ? map->GetButtonStageController(stage) : nullptr;
  return button ? &button->Button() : nullptr;
}

static bool CanBuy(const TowerSkillItem& lesson) {
  const int price = lesson.Price();
  return lesson.towerLevel == User().userTowerData->GetCurrentLevel(lesson.towerId) + 1 && price > 0 &&
         TowerUpgradeTool::IsEnoughIngredient(price, lesson.StarKind());
}

Widget* LessonToBuy() {
  const auto* school = In<TowerUpgradeWindowController>(ScreenIds::tower_upgrade_system);
  if (!school) return nullptr;
  if (CanBuy(school->CurrentSkillSelected)) return school->infoUi->btnUpgrade.Get();
  for (const auto* cells : {&school->tower2001s, &school->tower2002s, &school->tower2003s, &school->tower2004s})
    for (const auto& cell : *cells)
      if (CanBuy(cell->lesson)) return cell->Object().Get<Button>();
  return nullptr;
}

HeroItem* ShownHero() {
  const auto* room = In<HeroRoomWindowController>(ScreenIds::hero_room_scene);
  return room ? UserHeroes().GetHeroById(room->GetCurrentSelectedHeroId()) : nullptr;
}

static HeroSkillContentController* Skills() { return In<HeroSkillContentController>(ScreenIds::hero_room_scene); }

Widget* LevelUpButton() {
  Button* button = Skills() ? Skills()->BtnLevelUp() : nullptr;
  return button && button->IsOn() && !button->IsTooDear() ? button : nullptr;
}

static Widget* FirstSkill(Ref<SceneObject> ButtonSkillUpgradeController::*sign) {
  if (const HeroSkillContentController* page = Skills())
    for (const auto& skill : page->buttonSkillUpgrade)
      if ((*skill.*sign)->IsSwitchedOn()) return skill->Object().Get<Button>();
  return nullptr;
}
Widget* SkillToChoose() { return FirstSkill(&ButtonSkillUpgradeController::iconRedNoti); }
Widget* ChosenSkill() { return FirstSkill(&ButtonSkillUpgradeController::iconCanUpgrade); }

}  // namespace Drevan::FindingObjects
