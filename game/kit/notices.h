#pragma once

#include "engine/record/date.h"
#include "engine/widgets/controls.h"
#include "game/core/ui/common_properties.h"
#include "game/core/ui/screen_controller.h"

namespace Drevan {

// Tells or asks something, with up to two answers.
class PopupNoticeWindowController : public AWindowController<PopupNoticeWindowProperties> {
 public:
  Engine::Ref<Engine::Label> txtTile, txtContent;
  Engine::Ref<Engine::Button> btnClose, btnYes, btnNo;
  Engine::Ref<Engine::SceneObject> panelButton;
  bool isHideCloseButton = false;

  void OnCreate() override;

 protected:
  using Act = PopupNoticeWindowProperties::Act;

  void OnPropertiesSet() override;
  virtual void NoOnClick() { CloseAnd(Properties().noOnClick, false); }
  virtual void OkOnClick();
  // The answer may open the next notice, this one included.
  void CloseAnd(Act act, bool animated);

 private:
  void CloseOnClick();
  void Swap(bool swapped);
  bool isSwappedButtons = false;  // confirming stands last
};
COMPONENT(PopupNoticeWindowController, txtTile, txtContent, btnClose, btnYes, btnNo, panelButton, isHideCloseButton)

// The same on a screen of its own.
class PopupNoticeForm2WindowController : public PopupNoticeWindowController {};
COMPONENT_OF(PopupNoticeForm2WindowController, PopupNoticeWindowController)

// When the player last wished not to be asked again that day. Kept among the preferences.
struct DontAskToday {
  static constexpr const char* DISMANTLE_DONT_ASK_TODAY = "DontAskTodayDismantle";

  std::string feature;
  Engine::Date lastAskTime{};

  static void Remember(const std::string& feature);
  static bool IsSet(const std::string& feature);
};
RECORD(DontAskToday, feature, lastAskTime)

class PopupNoticeDontAskAgainTodayWindowController : public PopupNoticeWindowController {
 public:
  Engine::Ref<Engine::Toggle> checkbox;

 protected:
  void OnPropertiesSet() override;
  void NoOnClick() override;
  void OkOnClick() override;

 private:
  void RecordAnswer() const;
};
COMPONENT_OF(PopupNoticeDontAskAgainTodayWindowController, PopupNoticeWindowController, checkbox)

}  // namespace Drevan
