#include "game/profile/unlock_flow_data.h"

#include "game/core/assets/resource_utils.h"
#include "game/core/ui/screen_ids.h"
#include "game/core/ui/ui_frame.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/other_user_data.h"
#include "game/profile/user_data.h"
#include "game/screens/notices.h"

namespace Drevan {

void UnlockFlowData::StartUnlockFlow() {
  canShow = false;
  isInUnlockFlow = true;
}

void UnlockFlowData::Show(bool isFirst) {
  // A state may be replaced while the popup is open, so it finds its flow anew.
  static constexpr auto find = [](Feature feature) -> UnlockFlowData& {
    OtherUserData& other = *User().otherUserData;
    if (feature == Feature::Rune) return other.unlockRuneData;
    return other.unlockSpellData;
  };
  bool isRune = feature == Feature::Rune;
  UnlockSystemWindowProperties properties;
  properties.title = L::popup::notice_txt();
  properties.lbButtonYes = L::button::go_to_btn();
  properties.noOnClick = [kind = feature] { find(kind).FinishedOrEndedFlow(); };
  if (isFirst) {
    properties.content1 = isRune ? L::popup::unlock_rune_txt() : L::popup::unlock_spell_txt();
    properties.content2 = isRune ? L::popup::unlock_rune_txt_1() : L::popup::unlock_spell_txt_1();
    properties.icon = ResourceUtils::GetSpriteTab(isRune ? "icon_rune" : "icon_spell");
    properties.okOnClick = [isRune] { Port<Shortcuts>::Get().GotoGacha(isRune); };
    StartUnlockFlow();
  } else {
    properties.content1 = isRune ? L::popup::equip_rune_remind_txt() : L::popup::equip_spell_remind_txt();
    properties.okOnClick = [isRune, kind = feature] {
      Port<Shortcuts>::Get().GotoHeroRoom(isRune);
      find(kind).FinishedOrEndedFlow();
    };
    isFirstTimeGaCha = false;
  }
  Open(ScreenIds::popup_notice_unlock_system, std::move(properties));
}

}  // namespace Drevan
