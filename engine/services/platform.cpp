#include "engine/services/platform.h"

#include "engine/base/log.h"
#include "engine/files/codec.h"
#include "engine/services/desktop.h"
#include "engine/services/test_ads.h"
#include "engine/services/test_store.h"

namespace Engine {

namespace {

Platform* current = nullptr;

std::string PasswordOf(const Settings& settings, const std::string& installKey) {
  std::string password = settings.Text("save.password");
  return password.empty() ? installKey : password;
}

// Two machines with this setting know the same player.
std::string LoginKey(const Settings& settings, const std::string& installKey) {
  const std::string key = settings.Text("login.key");
  if (key.size() >= 20) return key;
  if (!key.empty()) Log::Error("login.key is too short: anybody could guess it");
  return installKey;
}

}  // namespace

Platform::Platform(Settings newSettings, Folders newFolders)
    : settings(std::move(newSettings)),
      folders(std::move(newFolders)),
      claim(folders.data),
      installKey(std::make_shared<InstallKey>(folders.data)),
      savePassword(PasswordOf(settings, installKey->Text())),
      preferences(folders.data / "preferences.dat", installKey),
      http(mailbox),
      outer(current) {
  auto isOn = [&](const char* name) { return settings.Flag(std::string("services.") + name, true); };
  // The key itself must not get out, and what one service knows must not lead to another.
  auto idFor = [&](const char* purpose) { return Sha256Hex(purpose + installKey->Text()).substr(0, 32); };

  device = std::make_unique<DesktopDevice>(mailbox, idFor("device"), isOn("network"));
  store = std::make_unique<TestStore>(mailbox, preferences, isOn("store"));
  ads = std::make_unique<TestAds>(mailbox, isOn("ads"));
  login =
      std::make_unique<DesktopLogin>(mailbox, Sha256Hex("login" + LoginKey(settings, installKey->Text())).substr(0, 32),
                                     device->facts.name, isOn("login"));
  social = std::make_unique<DesktopSocial>(mailbox, idFor("social"), isOn("social"));
  analytics = std::make_unique<DesktopAnalytics>(mailbox, isOn("analytics"));
  attribution = std::make_unique<DesktopAttribution>(idFor("attribution"));
  crashReports = std::make_unique<DesktopCrashReports>();
  remoteConfig = std::make_unique<DesktopRemoteConfig>(mailbox, settings);
  current = this;
}

Platform::~Platform() { current = outer; }

Platform& Platform::Current() {
  if (!current) throw std::logic_error("there is no platform yet");
  return *current;
}

void Platform::Deliver(double realSeconds) {
  http.Poll();
  mailbox.Deliver(realSeconds);
}

}  // namespace Engine
