#pragma once

#include "engine/object/component.h"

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

  // In state Rally: the tower around which its soldiers gather.
  virtual Engine::Vec2 RallyCentre() const { return {}; }
};

}  // namespace Drevan
