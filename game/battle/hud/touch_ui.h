#pragma once

#include <vector>

#include "engine/object/component.h"
#include "engine/time/routine.h"
#include "game/battle/flow/reach.h"
#include "game/core/services/singleton.h"

namespace Drevan {

// What a tap on the map means.
enum class UI_STATE {
  Free,                // only something that stands there answers
  Soft,                // closes what is open
  Normal,              // the same
  SelectHero,          // the selected heroes go there
  Rally,               // a tower's soldiers gather there
  ActiveSkill,         // a hero's skill aims there
  ActiveSpell,         // a spell aims there
  ActiveSkillInRange,  // a hero's skill aims there, or is cancelled
};

// Something that the player opens in a battle to touch it, or to touch the map with it. GamePlayUIManager opens and
// closes it.
class UIGameplay : public Engine::Component {
 public:
  virtual void Open() = 0;   // again, too, while it is open
  virtual void Close() = 0;  // again, too, while it is closed
  virtual UI_STATE GetUIType() const = 0;

  // Where a tap counts, in the states that have a range.
  virtual Reach GetReach() const { return {}; }
};

// Knows which touch UIs of the battle are open: one alone, or several heroes at a time. The battle's object has it.
class GamePlayUIManager final : public Singleton<GamePlayUIManager> {
 public:
  static constexpr bool isBuiltElsewhere = true;  // none outside of a battle

  UI_STATE MyUIState() const { return myUIState; }
  void SetMyUIState(UI_STATE state);  // tells UIStateChanged when it is another one
  bool IsAiming() const;              // the next tap on the map is for what was chosen
  UIGameplay* CurrentUi() const { return currentUI.Get(); }

  // While locked nothing is opened.
  bool IsLock() const { return isLock; }
  void SetLock(bool locked) { isLock = locked; }

  void TryOpenUI(UIGameplay& ui);
  void TryOpenMultiUI(UIGameplay& ui);
  void CloseCurrentUI(bool isFree);   // and the map is free again, without an event
  bool CloseMultiUI(UIGameplay& ui);  // false when it isn't open
  void CloseAllMultiUI();
  void CloseUI(UIGameplay& ui) { CloseMultiUI(ui); }
  void CloseAllUI() { CloseAllMultiUI(); }

  // The map was touched: what is open closes but is still the current one.
  void CloseByMap();

  void OnUpdate() override;

 private:
  std::vector<Engine::Ref<UIGameplay>> multiUI;
  Engine::Ref<UIGameplay> currentUI;
  UI_STATE myUIState = UI_STATE::Free;
  bool isLock = false;
};

// Tells whoever waits for a place on the map where the player tapped it. The battle's object has it.
class HandleGamePlayUI final : public Engine::Component {
 public:
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

 private:
  void HandleCameraOnTap(bool success, Engine::Vec2 place);
  void HandleCameraMove();
  void Lock();
  Engine::Routine Unlock();

  Engine::Vec2 selectHeroPosition;  // where a hero stood when he was last tapped on the map
  Engine::RoutineHandle unlocking;
};

}  // namespace Drevan
