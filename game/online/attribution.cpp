#include "game/online/attribution.h"

#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/services/platform.h"
#include "engine/services/reports.h"
#include "game/core/base/text_format.h"
#include "game/data/campaign.h"
#include "game/profile/account_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

using Engine::Platform;
using Engine::Log::Info;

AppsflyerUtils& AppsflyerUtils::Instance() {
  static AppsflyerUtils utils;
  return utils;
}

void AppsflyerUtils::Init(bool isDebugMode) {
  if (std::exchange(_started, true)) return;
  const Engine::Settings& settings = Platform::Current().settings;
  Platform::Current().attribution->Start({.key = settings.Text("attribution.key"),
                                          .appId = settings.Text("attribution.app"),
                                          .isDebug = isDebugMode,
                                          .isAnonymous = isDebugMode,
                                          .news = [](std::string_view name, std::string_view text) {
                                            Info(std::string(name) + ": " + std::string(text));
                                          }});
}

std::string AppsflyerUtils::GetAppsflyerId() const { return Platform::Current().attribution->InstallId(); }

void AppsflyerUtils::TrackingEvent(const std::string& eventName, const Values& eventValues) {
  Engine::Guarded(nullptr, [&] { Platform::Current().attribution->Log(eventName, eventValues); });
}

void AppsflyerUtils::Milestone(const std::string& eventName, Values eventValues) {
  eventValues["player_id"] = User().accountData->userId;
  TrackingEvent(eventName, eventValues);
}

void AppsflyerUtils::SetFirstOpen() { TrackingEvent("af_first_open"); }
void AppsflyerUtils::CompleteTutorialEvent() { Milestone("af_complete_tut"); }

void AppsflyerUtils::CompleteStageEvent(int stageId) {
  const int map = std::get<1>(MapCampaignInfo::GetWorldMapModeId(stageId));
  if (map <= 14) Milestone("af_complete_stage_" + std::to_string(map + 1));
}

void AppsflyerUtils::CompleteAdsEvent(const std::string& location) {
  Milestone("af_ad_complete", {{"ad_type", "reward"}, {"ad_location", location}});
}

void AppsflyerUtils::PurChase(const std::string& productId, const std::string& revenue) {
  Info("purchase: " + productId + " " + revenue);
  Milestone("af_purchase", {{"product_id", productId}, {"revenue", revenue}});
}

void AppsflyerUtils::EndAppSessionEvent(int times) { Milestone("af_complete_" + std::to_string(times) + "_sessions"); }

void AppsflyerUtils::OnlineTimeEvent(int timeInSeconds) {
  Milestone(Format("af_complete_first_{0}_minutes", float(timeInSeconds) / 60));
}

void AppsflyerUtils::CountedEvent(const char* what, int times) {
  Milestone(std::string("af_") + what + "_" + std::to_string(times) + "_times");
}

}  // namespace Drevan
