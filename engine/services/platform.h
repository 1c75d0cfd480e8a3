#pragma once

#include <memory>
#include <string>

#include "engine/files/folders.h"
#include "engine/files/preferences.h"
#include "engine/files/settings.h"
#include "engine/net/http.h"
#include "engine/services/mailbox.h"

namespace Engine {

class AdService;
class AnalyticsService;
class AttributionService;
class CrashReportService;
class DeviceService;
class LoginService;
class RemoteConfigService;
class SocialService;
class StoreService;

// All that the program has around it: its files, settings and the services outside. On a desktop most of these are
// stand-ins; `services.<name>: false` in the settings switches one off. A test may put its own in their place.
class Platform {
 public:
  Platform(Settings settings, Folders folders);  // throws when another process uses the folders
  ~Platform();
  Platform(const Platform&) = delete;
  Platform& operator=(const Platform&) = delete;

  static Platform& Current();  // the last one made that still lives

  void Deliver(double realSeconds);  // once a frame: answers arrive from here only

  const Settings settings;
  const Folders folders;
  const FolderClaim claim;
  const std::shared_ptr<InstallKey> installKey;  // shared with files that are written to the very end
  const std::string savePassword;                // the setting `save.password`, or else the installation's key
  Mailbox mailbox;
  Preferences preferences;
  Http http;

  std::unique_ptr<DeviceService> device;
  std::unique_ptr<StoreService> store;
  std::unique_ptr<AdService> ads;
  std::unique_ptr<LoginService> login;
  std::unique_ptr<SocialService> social;
  std::unique_ptr<AnalyticsService> analytics;
  std::unique_ptr<AttributionService> attribution;
  std::unique_ptr<CrashReportService> crashReports;
  std::unique_ptr<RemoteConfigService> remoteConfig;

 private:
  Platform* const outer;
};

}  // namespace Engine
