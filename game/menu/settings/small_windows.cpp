#include "game/menu/settings/small_windows.h"

#include "engine/draw/graphics.h"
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
#include "game/data/reward.h"
#include "game/data/reward_popups.h"
#include "game/localization_catalogue/common.h"
#include "game/localization_catalogue/popup.h"
#include "game/localization_catalogue/social.h"
#include "game/menu/settings/languages.h"
#include "game/profile/events/user_event_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

using namespace Engine;

// --- languages

void SelectLanguageController::OnPropertiesSet() {
  container->Show(Languages::Offered(), [this](Button& button, int language) {
    const std::string culture = Locale::GetCultureInfoByLanguage(language);
    const bool isChosen = culture == Localization::Current().LocalCultureInfo();
    button.GetLabel()->SetText(Languages::NativeName(culture));
    button.SetTint(isChosen ? Colour{} : Graphics::Get().theme.ColourOf("disabled"));  // darker, as tabs are
    button.onClick.Set(this, [language, isChosen] {
      if (!isChosen) Languages::Change(language);
    });
  });
}

// --- the community

static std::string LinkOf(CommunityChannel channel) {
  return channel == CommunityChannel::Facebook  ? GameConfig::FacebookFanpage()
         : channel == CommunityChannel::Discord ? GameConfig::DiscordLink()
                                                : GameConfig::LinkCommunity();
}

void CommunityWindowController::AddListeners() {
  for (const auto& [button, channel] : {std::pair(facebookBtn, CommunityChannel::Facebook),
                                        {discordBtn, CommunityChannel::Discord},
                                        {groupBtn, CommunityChannel::FacebookGroup}}) {
    button->onClick.Add(this, [channel = channel] { Visit(channel); });
    button->Object().SetActive(!LinkOf(channel).empty());
  }
}

static const Reward& Gift() { return GameContainer::Instance().GetCommunityReward().joinCommunity; }

void CommunityWindowController::OnPropertiesSet() {
  subtitle->SetText(L::social::welcome_to_game_txt(L::common::game_name_txt(), Gift().number));
}

void CommunityWindowController::Visit(CommunityChannel channel) {
  static constexpr const char* names[] = {"facebook", "discord", "group"};
  const char* name = names[int(channel)];
  Port<Analytics>::Get().ButtonClick("profile", name, -1);
  Platform::Current().device->OpenLink(LinkOf(channel));
  if (channel == CommunityChannel::FacebookGroup) Events::Emit(GamePlayEvent::OnJointFanpage);
  UserData& user = User();
  if (!user.userEventData->communityEventUserData->SetAsClaimedReward(channel)) return;
  PopupUtils::ShowReward(std::vector{Gift()});
  Events::Emit(GamePlayEvent::CLICK_COMMUNITY);
  Reward::AddToUserData({&Gift(), 1}, "community", name);
}

void CommunityGetRewardPrompt::OnCreate() {
  Events::Listen(GamePlayEvent::CLICK_COMMUNITY, this, &CommunityGetRewardPrompt::Notice);
}

void CommunityGetRewardPrompt::Notice() {
  icon->SetEnabled(!UserEvents().communityEventUserData->IsReceivedReward(channel));
}

// --- what is new

void GamePatchNoteWindowController::OnPropertiesSet() {
  txtVersion->SetText(L::popup::version_txt() + " " + Platform::Current().device->facts.appVersion);
}

// --- an account

void PopupLogin::AddListeners() {
  btnLogin->onClick.Add(this, [this] {
    if (auto act = Properties().loginClick) act();
  });
}

void PopupLogin::OnPropertiesSet() { iconGoogleLogin->SetActive(Properties().isGoogleLogin); }

}  // namespace Drevan
