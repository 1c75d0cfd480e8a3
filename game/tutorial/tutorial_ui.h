#pragma once

#include <functional>

#include "engine/widgets/controls.h"
#include "game/core/services/singleton.h"
#include "game/tutorial/hold.h"

namespace Drevan {

// Somebody says something. The text types itself; a click anywhere on the box, Space or Enter first finishes it, then
// the step is done.
class DialogUI final : public Engine::Component {
 public:
  Engine::Ref<Engine::Label> heroTitleTxt, dialogTxt, txtGoTo;
  Engine::Ref<Engine::Image> heroIconImage;
  Engine::Ref<Engine::Button> boxBtn, nextBtn, gotoBtn;
  Engine::Ref<Engine::SceneObject> dialogElement, goGotoBtnContent;

  void ShowDialog(int heroId, const std::string& text);
  void HideDialog();
  bool IsShowing() const { return isShowing; }
  // Another way on, in place of Next.
  void SetUpGotoBtn(const std::string& text, std::function<void()> gotoEvent);
  void HideGotoBtn() { goGotoBtnContent->SetActive(false); }

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void OnNext();

  bool isShowing = false;
  float written = 1;  // of the text
};
COMPONENT(DialogUI, heroTitleTxt, dialogTxt, txtGoTo, heroIconImage, boxBtn, nextBtn, gotoBtn, dialogElement,
          goGotoBtnContent)

// A hand shows where to tap, and a word says why. Both follow their target.
class FocusUI final : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> focusElement, focusTransform, dusk, hand, tooltipTransform;
  Engine::Ref<Engine::Label> tooltipTxt;
  Engine::Ref<Engine::Blocker> blockRegion;

  // The tooltip is a key of the sheet "tutorial", or none. An offer leaves all else as it is.
  void ShowFocus(const Engine::Widget& target, const std::string& tooltip, bool isOffer);
  void HideFocus();
  bool IsShowing() const { return isShowing; }
  const Engine::Widget* Target() const { return target.Get(); }

  void OnLateUpdate() override;

 private:
  Engine::Ref<const Engine::Widget> target;
  bool isShowing = false;
};
COMPONENT(FocusUI, focusElement, focusTransform, dusk, hand, tooltipTransform, tooltipTxt, blockRegion)

// Rings that swell round a target, also while the battle stands still.
class CircleFocusTarget final : public Engine::Component {
 public:
  std::vector<Engine::Ref<Engine::Image>> circles;
  void OnUpdate() override;
};
COMPONENT(CircleFocusTarget, circles)

// The lessons' layer, over every screen. What a lesson points at is lifted above it; nothing else can be tapped.
class TutorialUI final : public Singleton<TutorialUI> {
 public:
  static constexpr bool isBuiltElsewhere = true;
  static TutorialUI& Get();  // makes it when it is first needed

  Engine::Ref<Engine::Blocker> blockRegion;
  DialogUI& Dialog() const { return *Object().GetInChildren<DialogUI>(Engine::Search::All); }
  FocusUI& Focus() const { return *Object().GetInChildren<FocusUI>(Engine::Search::All); }

  void ActiveBlockRegion() { blockRegion->Object().SetActive(true); }
  void InactiveBlockRegion() { blockRegion->Object().SetActive(false); }
  bool IsInTutorial() const { return Dialog().IsShowing() || Focus().IsShowing(); }
  void Hide();
  // Another window has come over what the lesson is about, which may have a target.
  bool IsCovered(const Engine::Widget* target) const;
  // A button that nobody sees, over a place of the map. It goes when the step ends.
  Engine::Button& MakeTapTarget(Engine::Vec2 place, std::function<void()> onTap);
  // Above the dusk, for as long as that is held.
  static void Lift(Engine::SceneObject& object, Hold& hold);

  void OnCreate() override;
  void OnUpdate() override;

  // What is drawn, and tapped, above what.
  enum Order { Dusk = 1, Lifted, Hand };
};
COMPONENT(TutorialUI, blockRegion)

}  // namespace Drevan
