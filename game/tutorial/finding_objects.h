#pragma once

#include "game/core/ui/ui_frame.h"

namespace Drevan {

using Corvel::UIFramework::IWindowController;
class GamePlayWindowController;
class HeroButton;
class SkillButton;
class TowerOption;
class TowerPointController;
struct HeroItem;

// What lessons point at. Each is none while it isn't there.
namespace FindingObjects {

IWindowController* OpenWindow(std::string_view screenId);  // also one that is still coming in
template <class T>
T* In(std::string_view screenId) {
  const IWindowController* window = OpenWindow(screenId);
  return window ? window->Object().GetInChildren<T>() : nullptr;
}
Engine::Widget* Named(std::string_view screenId, const char* field);

// --- in a battle
GamePlayWindowController* CalculateGamePlayWindowController();
TowerOption* CalculateTowerOption();
TowerPointController* TowerSpot(int index);
HeroButton* HeroButtonAt(int index);
SkillButton* SkillButtonAt(int index);
Engine::Widget* CallWaveButton();

// --- in the menus
Engine::Widget* StageOnMap(int stage);
Engine::Widget* LessonToBuy();    // the first one that can be paid, and once it is chosen the button that buys it
HeroItem* ShownHero();            // in the hero room
Engine::Widget* LevelUpButton();  // while the shown hero's next level can be paid
Engine::Widget* SkillToChoose();
Engine::Widget* ChosenSkill();  // while it can be improved

}  // namespace FindingObjects
}  // namespace Drevan
