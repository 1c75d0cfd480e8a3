#include "game/competitive/cup/closed.h"

#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "game/core/base/text_format.h"
#include "game/core/ui/ui_frame.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/user_data.h"
#include "game/profile/user_tournament_data.h"
#include "game/screens/notices.h"

namespace Drevan {

static std::string SupportPage() { return Engine::Platform::Current().settings.Text("support.page"); }

void PopupPlayerBanWindow::AddListeners() {
  btnLink->onClick.Add(this, [] { Engine::Platform::Current().device->OpenLink(SupportPage()); });
}

void PopupPlayerBanWindow::OnPropertiesSet() {
  txtTitle->SetText(L::popup::notice_txt());
  btnLink->Object().SetActive(!SupportPage().empty());
}

void TellCupIsClosed() {
  Open(ScreenIds::popup_server_maintain, {.title = L::popup::notice_txt(),
                                          .content = L::popup::server_maintenance_txt(),
                                          .timeRemain = UserCup().GetTimeRemainResetSeason()});
}

// One that is over closes at once.
void PopupServerMaintainWindow::OnPropertiesSet() {
  txtTitle->SetText(Properties().title);
  txtContent->SetText(Properties().content);
  timeCountDown->titleTimeCountdown->Object().SetActive(false);  // the text above says it
  timeCountDown->SetData(Properties().timeRemain, TimeRemainUi::TimeRemainFormatType::AutoDetect,
                         [this] { UIClose(); });
}

}  // namespace Drevan
