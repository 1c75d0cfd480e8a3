#pragma once

#include <functional>
#include <optional>

#include "engine/widgets/widget.h"
#include "game/data/tutorial.h"
#include "game/localization_catalogue/text_key.h"
#include "game/tutorial/hold.h"

namespace Drevan {

struct AnyTutorialConstants {
  static constexpr int DEFAULT_CUSTOMIZE_TUTORIAL_ID = 0, MAX_TUTORIAL_ID = 999;
  // The groups: two guided battles, tower school, the third stage, hero room, guests, and how to get and to wear runes
  // and spells.
  enum Group : int {
    GROUP_0 = 0,
    GROUP_1 = 1,
    GROUP_3 = 3,
    GROUP_4 = 4,
    GROUP_5 = 5,
    GROUP_7 = 7,
    GROUP_9 = 9,
    GROUP_10 = 10,
    GROUP_11 = 11,
    GROUP_12 = 12,
  };
};

// A step of a lesson. Its row in the table says whose it is, what is said, and what follows. What it changes for the
// time that it lasts, it keeps in the manager's `Step()`.
class TutorialBase : public Engine::Tracked {
 public:
  enum class Then : std::uint8_t {
    Next,   // the following step begins at once
    Later,  // something else begins it
    End,    // the lesson is over, and its group is complete
  };

  explicit TutorialBase(int id) : tutorialId(id) {}
  virtual void Execute();
  virtual void Complete();  // is recorded, saved and reported
  virtual bool IsPassed() const { return isPassed && isPassed(); }
  virtual bool IsOver() const { return isDone && isDone(); }
  bool MayBegin() const;

  const int tutorialId;
  Then then = Then::Next;
  std::function<void()> begins, ends;  // what else happens
  std::function<bool()> isPassed;      // there is nothing left to do: it counts as done when it would begin
  std::function<bool()> mayBegin;      // until then the player is free
  std::function<bool()> isDone;        // how it ends by itself
  bool pauses = false;                 // the battle stands still until the lesson lets it go on

 protected:
  virtual bool GoesOn() const { return false; }  // with what the step before has opened
  const StepTutorialData& Row() const;
};

// Somebody speaks until the player goes on. Who has nothing to say is passed over.
class DialogType : public TutorialBase {
 public:
  using TutorialBase::TutorialBase;
  void Execute() override;
  bool IsPassed() const override { return TutorialBase::IsPassed() || Line().empty(); }

  std::vector<TextKey> words;             // for the places of its text, two at most
  std::function<std::string()> text;      // in place of the row's
  std::function<int()> speaker;           // the same
  std::optional<TextKey> goTo, goToWord;  // the button leads somewhere: what it says
  bool isOverPopups = false;              // else they close

 private:
  std::string Line() const;
};

// A hand shows what to tap.
class FocusType : public TutorialBase {
 public:
  using TutorialBase::TutorialBase;
  void Execute() override;
  bool IsOver() const override { return isDone ? isDone() : wasTapped; }

  std::function<Engine::Widget*()> target;             // none until it is there
  std::function<std::optional<Engine::Vec2>()> place;  // or a place of the map
  std::function<void()> onTap;                         // what a tap on that place does
  std::function<void(Engine::Vec2)> onOwnPlace;        // and one on any other where heroes can go
  bool isOffer = false;                                // the player may do anything else
  int back = -1;                                       // where to begin again when the target has gone
  float delay = 0;                                     // real seconds before the hand shows

  // Points at the target as soon as it is there. False while it is missing, or can't be tapped.
  bool Look();

 protected:
  bool GoesOn() const override { return back >= 0; }

 private:
  void Point(Engine::Widget& widget);
  void Tapped();
  void TappedBeside(Engine::Vec2 pixel);
  void StepAside();

  bool wasTapped = false;
  double shownAt = 0;
  Engine::Ref<Engine::Widget> shown;  // that the hand is at
  Hold pointing;
};

// Only acts.
class BasicTutorial : public TutorialBase {
 public:
  using TutorialBase::TutorialBase;
};

}  // namespace Drevan
