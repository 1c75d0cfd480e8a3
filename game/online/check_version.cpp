#include "game/online/check_version.h"

#include "engine/base/log.h"
#include "engine/events/events.h"
#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/launch_flags.h"
#include "game/core/ports/online.h"
#include "game/core/ui/common_properties.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/popup_utils.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/popup.h"
#include "game/online/event_sync.h"
#include "game/screens/notices.h"

namespace Drevan {

using Engine::Log::Info;

void CheckVersion::VerifyGameVersion(std::function<void()> callback) {
  _callback = std::move(callback);
  Info("Verify Game Version");
  if (Port<ServerQuestions>::Get().IsReachable()) return HandleVersion();
  Info("Network Not Reachable");
  GoOn();
}

void CheckVersion::GoOn() {
  if (auto callback = std::exchange(_callback, nullptr)) callback();
}

std::size_t CheckVersion::BuildIndex() {
  const std::vector<std::string> bundles = Engine::Platform::Current().settings.Texts("version.bundles");
  const auto found = std::find(bundles.begin(), bundles.end(), Engine::Platform::Current().device->facts.appPackage);
  return found != bundles.end() && found != bundles.begin() ? 1 : 0;
}

int CheckVersion::GetVersionForCheck() {
  return GetVersionForCheck(Engine::Platform::Current().device->facts.appVersion);
}

int CheckVersion::GetVersionForCheck(std::string_view version) {
  std::string digits;
  int parts = 0;
  while (true) {
    const std::size_t dot = version.find('.');
    const int number = std::atoi(std::string(version.substr(0, dot)).c_str());
    if (++parts == 3 && number <= 9) digits += '0';
    digits += std::to_string(std::max(number, 0));
    if (dot == version.npos) break;
    version.remove_prefix(dot + 1);
  }
  return parts < 3 ? 0 : int(std::min(std::atoll(digits.c_str()), 2'000'000'000ll));
}

ParseVerifyGameVersion CheckVersion::Decide(int version, int current, int minimum, std::string storeUrl) {
  if (version >= current) return {VerifyResponseCode::Normal, {}};
  if (version < minimum)
    return {VerifyResponseCode::ForceUpdate, {"Please update new game version!", std::move(storeUrl)}};
  return {VerifyResponseCode::ShouldUpdate,
          {"New game version available, do you want to update?", std::move(storeUrl)}};
}

void CheckVersion::HandleVersion() {
  GameEventHandler* handler = GameEventHandler::Instance();
  const std::size_t build = BuildIndex();
  if (!handler || build >= handler->currentVer.size() || build >= handler->minVer.size()) {
    if (handler) handler->checkGameVersion = true;
    return GoOn();
  }
  const std::vector<std::string> links = Engine::Platform::Current().settings.Texts("version.links");
  HandleVerifyGameVersion(Decide(GetVersionForCheck(), handler->currentVer[build], handler->minVer[build],
                                 build < links.size() ? links[build] : ""));
}

void CheckVersion::HandleVerifyGameVersion(const ParseVerifyGameVersion& outcome) {
  UIFrame* frame = UIFrame::Instance();
  if (outcome.code == VerifyResponseCode::Normal) return GoOn();
  if (outcome.code == VerifyResponseCode::None || !frame) return;
  frame->CloseAllPopup(false);
  const auto update = [this, url = outcome.data.storeUrl] { GotoStore(url); };
  if (outcome.code == VerifyResponseCode::ForceUpdate)
    return frame->OpenWindow(ScreenIds::popup_force_update, {.okOnClick = update});
  const auto goOn = [this] { GoOn(); };
  frame->OpenWindow(ScreenIds::popup_notice,
                    {L::popup::notice_txt(), L::popup::notify_update_client(), PopupNoticeWindowProperties::TwoOption,
                     L::button::btn_ok(), update, L::button::btn_no(), goOn, true, goOn});
  Engine::Events::Emit(GamePlayEvent::OnCheckVersionSuccess);
}

void CheckVersion::GotoStore(const std::string& url) {
  Engine::Platform::Current().device->OpenLink(url);
  Engine::Frame::Quit();
}

void CheckVersion::CheckGameVersion(std::function<void(std::string, int)> callback) {
  std::string url =
      Engine::Platform::Current().settings.Text(LaunchFlags::Current().isCheat ? "version.sandbox" : "version.server");
  url += "?version=" + std::to_string(GetVersionForCheck()) + "&product=" + (BuildIndex() == 1 ? "True" : "False");
  Info("[Get] Url=" + url + " \nHeader=");
  Engine::Platform::Current().http.Send(
      {.url = url}, [url, callback = std::move(callback)](const Engine::HttpReply& reply) {
        using End = Engine::HttpReply::End;
        const bool isGood = reply.HasResponse() && reply.status == 200;
        const std::string line =
            reply.HasResponse()
                ? "[Get][Response] Url=" + url + " \nCode=" + std::to_string(reply.status) + ", \nData=" + reply.body
            : reply.end == End::Aborted         ? "Request Aborted!"
            : reply.end == End::ConnectTimedOut ? "Connection Timed Out!"
            : reply.end == End::TimedOut        ? "Processing the request Timed Out!"
                                                : "Request Finished with Error! " + reply.error;
        isGood ? Info(line) : Engine::Log::Error(line);
        if (!callback) return;
        if (!reply.HasResponse()) return callback("NETWORK_UNAVAILABLE", 500);
        if (!isGood) PopupUtils::ShowToastNoti("Error: " + std::to_string(reply.status));
        callback(reply.body, reply.status);
      });
}

}  // namespace Drevan
