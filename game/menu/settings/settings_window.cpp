#include "game/menu/settings/settings_window.h"

#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "engine/sound/sound.h"
#include "game/core/app/device_utils.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/game_config.h"
#include "game/core/utilities/popup_utils.h"
#include "game/localization_catalogue/common.h"
#include "game/profile/setting_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

using namespace Engine;

static SettingData& Chosen() { return *User().settingData; }

// --- switches

void ButtonSetting::OnCreate() {
  Get<Button>()->onClick.Add(this, [this] { OnClick(); });
  if (typeBtnSetting == TypeBtnSetting::Rate && GameConfig::LinkGoogleStore().empty()) Object().SetActive(false);
}

bool* ButtonSetting::State() const {
  switch (typeBtnSetting) {
    case TypeBtnSetting::Sound:
      return &Chosen().sound;
    case TypeBtnSetting::Music:
      return &Chosen().music;
    case TypeBtnSetting::Shake:
      return &Chosen().shake;
    case TypeBtnSetting::Notification:
      return &Chosen().notification;
    case TypeBtnSetting::BatterySaver:
      return &Chosen().batterySave;
    default:
      return nullptr;
  }
}

void ButtonSetting::ShowState() {
  const bool* state = State();
  if (!state) return;
  Get<Button>()->SetGrey(!*state);
  icon->SetPicture(ResourceUtils::GetSpriteAtlas("setting_icon",
                                                 Format("icon_{0}_{1}", int(typeBtnSetting), *state ? "on" : "off")));
}

void ButtonSetting::OnClick() {
  switch (typeBtnSetting) {
    case TypeBtnSetting::Notification:
    case TypeBtnSetting::BatterySaver:
      return PopupUtils::ShowToastNoti(L::common::coming_soon());
    case TypeBtnSetting::Rate: {
      DeviceService& device = *Platform::Current().device;
      return device.OpenLink(Format(GameConfig::LinkGoogleStore(), device.facts.appPackage));
    }
    case TypeBtnSetting::None:
      return;
    default:
      break;
  }
  bool& state = *State();
  state = !state;
  GameSettings::InitSoundSettings();
  ShowState();
}

// --- pictures

void GraphicPanel::OnEnable() {
  currQuality = Chosen().graphicQuality;
  tabsManager->InitTabManager(this, currQuality);
}

void GraphicPanel::OnTabBarChanged(int indexActive) {
  if (std::exchange(currQuality, indexActive) == indexActive) return;
  Chosen().isFirstSetGraphic = true;
  Chosen().graphicQuality = indexActive;
  DeviceUtils::SetUpQualityLevel(indexActive);
}

}  // namespace Drevan
