#pragma once

#include "engine/files/settings.h"
#include "engine/services/accounts.h"
#include "engine/services/device.h"
#include "engine/services/remote_config.h"
#include "engine/services/reports.h"

// What stands on a desktop for the services of a phone. Each can be switched off, and scripted by tests.
namespace Engine {

class Mailbox;

class DesktopDevice : public DeviceService {
 public:
  DesktopDevice(Mailbox& mailbox, std::string id, bool hasNetwork = true);

  bool hasNetwork;              // false: offline whatever the machine says
  std::string link, clipboard;  // the last ones; without a window this is all that happens to them
  std::string advertisingId, pushToken;
  bool hasReviews = false;

  bool IsOnline() const override;
  void OpenLink(const std::string& link) override;
  void SetClipboard(const std::string& text) override;
  void Vibrate() override {}
  void AskAdvertisingId(std::function<void(std::string)> done) override;
  void AskPushToken(std::function<void(std::string)> done) override;
  void RequestReview(std::function<void(bool)> done) override;
  void LaunchReview(std::function<void()> done) override;

 private:
  Mailbox& mailbox;
};

// Knows one player: whoever uses this installation.
class DesktopLogin : public LoginService {
 public:
  DesktopLogin(Mailbox& mailbox, std::string id, std::string name, bool isOn = true)
      : isOn(isOn), id(std::move(id)), name(std::move(name)), mailbox(mailbox) {}

  bool isOn;
  std::string id, name;

  void LogIn(std::function<void(bool)> done) override;
  std::string UserId() const override { return isLoggedIn ? id : ""; }
  std::string UserName() const override { return isLoggedIn ? name : ""; }

 private:
  Mailbox& mailbox;
  bool isLoggedIn = false;
};

class DesktopSocial : public SocialService {
 public:
  DesktopSocial(Mailbox& mailbox, std::string id, bool isOn = true) : isOn(isOn), id(std::move(id)), mailbox(mailbox) {}

  bool isOn;
  std::string id;

  void Start(std::function<void(bool)> done) override;
  bool IsStarted() const override { return isStarted; }
  void ReportActivation() override {}
  void LogIn(const std::vector<std::string>& permissions, std::function<void(bool)> done) override;
  void LogOut() override { isLoggedIn = false; }
  std::string UserId() const override { return isLoggedIn ? id : ""; }

 private:
  Mailbox& mailbox;
  bool isStarted = false, isLoggedIn = false;
};

// Reports go nowhere but to whoever listens here.
class DesktopAnalytics : public AnalyticsService {
 public:
  explicit DesktopAnalytics(Mailbox& mailbox, bool isOn = true) : isOn(isOn), mailbox(mailbox) {}

  bool isOn;
  std::function<void(std::string_view event, std::span<const Parameter> parameters)> onEvent;
  std::function<void(std::string_view name, std::string_view value)> onProperty;

  void Start(std::function<void(std::string)> done) override;
  void SetCollection(bool) override {}
  void SetSessionTimeout(double) override {}
  void Log(std::string_view event, std::span<const Parameter> parameters) override;
  void SetProperty(std::string_view name, std::string_view value) override;
  void SetUser(std::string_view id) override { SetProperty("user", id); }

 private:
  Mailbox& mailbox;
};

class DesktopAttribution : public AttributionService {
 public:
  explicit DesktopAttribution(std::string id) : id(std::move(id)) {}

  std::function<void(std::string_view event, const std::map<std::string, std::string>& values)> onEvent;

  void Start(const Setup&) override {}
  void Log(std::string_view event, const std::map<std::string, std::string>& values) override {
    if (onEvent) onEvent(event, values);
  }
  std::string InstallId() const override { return id; }

 private:
  std::string id;
};

// Crashes are reported to the program's own log.
class DesktopCrashReports : public CrashReportService {
 public:
  std::map<std::string, std::string, std::less<>> keys;

  void SetKey(std::string_view name, std::string_view value) override {
    keys.insert_or_assign(std::string(name), value);
  }
  void Log(std::string_view error) override;
};

class DesktopRemoteConfig : public RemoteConfigService {
 public:
  explicit DesktopRemoteConfig(Mailbox& mailbox, Settings settings = {})
      : mailbox(mailbox), settings(std::move(settings)) {}

  Fetched::End end = Fetched::End::Success;
  Values remote;  // what a fetch brings; `remoteConfig.<name>` in the settings goes before it

  void SetDefaults(Values values, std::function<void()> done) override;
  void Fetch(double cacheSeconds, std::function<void(Fetched)> done) override;
  void Activate(std::function<void(bool)> done) override;
  std::int64_t Int(std::string_view name) const override;

 private:
  Mailbox& mailbox;
  const Settings settings;
  Values defaults, fetched, active;
};

}  // namespace Engine
