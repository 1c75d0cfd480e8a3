#include "game/menu/settings/small_windows.h"

#include "engine/events/events.h"
#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "game/core/events/game_play_event.h"
#include "game/core/game_config.h"
#include "game/core/ports/online.h"
#include "game/core/text/localization.h"
#include "game/core/utilities/popup_utils.h"
#include "game/data/game_container.h"
#include "game/data/offers.h"
#include "game/data/reward_popups.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/common.h"
#include "game/localization_catalogue/patch_note.h"
#include "game/localization_catalogue/popup.h"
#include "game/localization_catalogue/social.h"
#include "game/menu/settings/languages.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

using namespace Engine;

// --- languages

void SelectLanguageController::OnCreate() {
  AWindowController::OnCreate();
  btnClose->onClick.Add(this, [this] { UIClose(); });
}

void SelectLanguageController::OnPropertiesSet() {
  txtTitle->SetText(L::popup::language_txt());
  container->Object().DestroyChildren();
  for (int language : Languages::Offered()) {
    const std::string culture = Locale::GetCultureInfoByLanguage(language);
    auto& button = *container->AddCell().Get<Button>();
    button.GetLabel()->SetText(Languages::NativeName(culture));
    if (culture == Localization::Current().LocalCultureInfo()) continue;
    button.SetGrey(true);
    button.onClick.Add(this, [language] { Languages::Change(language); });
  }
}

// --- the community

void CommunityWindowController::OnCreate() {
  AWindowController::OnCreate();
  closeBtn->onClick.Add(this, [this] { UIClose(); });
  for (const auto& [button, channel] : {std::pair(facebookBtn, CommunityChannel::Facebook),
                                        {discordBtn, CommunityChannel::Discord},
                                        {groupBtn, CommunityChannel::FacebookGroup}})
    button->onClick.Add(this, [channel = channel] { Visit(channel); });
}

static const Reward& Gift() { return GameContainer::Instance().GetCommunityReward().joinCommunity; }

void CommunityWindowController::SetLocalization() {
  for (const auto& [label, text] :
       {std::pair(title, L::social::community_title_txt()),
        {subtitle, L::social::welcome_to_game_txt(L::common::game_name_txt(), Gift().number)},
        {fbText, L::social::facebook_title()},
        {discordTxt, L::social::discord_title()},
        {groupTxt, L::social::group_title()}})
    if (label) label->SetText(text);
}

void CommunityWindowController::Visit(CommunityChannel channel) {
  struct Place {
    const char* name;
    std::string link;
  };
  const Place places[] = {{"facebook", GameConfig::FacebookFanpage()},
                          {"discord", GameConfig::DiscordLink()},
                          {"group", GameConfig::LinkCommunity()}};
  const Place& place = places[int(channel)];
  Port<Analytics>::Get().ButtonClick("profile", place.name, -1);
  if (place.link.empty()) return PopupUtils::ShowToastNoti(L::common::coming_soon());
  Platform::Current().device->OpenLink(place.link);
  if (channel == CommunityChannel::FacebookGroup) Events::Emit(GamePlayEvent::OnJointFanpage);
  UserData& user = UserData::Instance();
  if (!user.userEventData->communityEventUserData->SetAsClaimedReward(channel)) return;
  PopupUtils::ShowReward(std::vector{Gift()});
  Events::Emit(GamePlayEvent::CLICK_COMMUNITY);
  Reward::AddToUserData({&Gift(), 1}, "community", place.name);
  user.Save();
}

void CommunityGetRewardPrompt::OnCreate() {
  Events::Listen(GamePlayEvent::CLICK_COMMUNITY, this, &CommunityGetRewardPrompt::Notice);
}

void CommunityGetRewardPrompt::Notice() {
  icon->SetEnabled(!UserData::Instance().userEventData->communityEventUserData->IsReceivedReward(channel));
}

// --- what is new

void GamePatchNoteWindowController::OnCreate() {
  AWindowController::OnCreate();
  btnClose->onClick.Add(this, [this] { UIClose(); });
}

void GamePatchNoteWindowController::OnPropertiesSet() {
  txtTitle->SetText(L::popup::patch_note_txt());
  txtVersion->SetText(L::popup::version_txt() + " " + Platform::Current().device->facts.appVersion);
  txtContent->SetText(L::patch_note::new_feed());
}

// --- an account

void PopupLogin::OnCreate() {
  AWindowController::OnCreate();
  btnClose->onClick.Add(this, [this] { UIClose(); });
  btnLogin->onClick.Add(this, [this] {
    if (auto act = Properties().loginClick) act();
  });
}

void PopupLogin::OnPropertiesSet() {
  txtTile->SetText(L::popup::notice_txt());
  txtContent->SetText(L::popup::data_save_note());
  btnLogin->GetLabel()->SetText(L::button::btn_cloud_save());
  if (iconGoogleLogin) iconGoogleLogin->SetActive(Properties().isGoogleLogin);
}

}  // namespace Drevan
