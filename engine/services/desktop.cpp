#include "engine/services/desktop.h"

#include <SDL.h>
#include <sys/utsname.h>

#include <ctime>

#include "engine/base/log.h"
#include "engine/net/http.h"
#include "engine/services/mailbox.h"

namespace Engine {

namespace {

bool HasWindow() {
  const char* driver = SDL_GetCurrentVideoDriver();
  return driver && std::string_view(driver) != "dummy";
}

}  // namespace

DesktopDevice::DesktopDevice(Mailbox& mailbox, std::string id, bool hasNetwork)
    : hasNetwork(hasNetwork), mailbox(mailbox) {
  utsname system{};
  uname(&system);
  facts.model = std::string(system.sysname) + ' ' + system.machine;
  facts.name = system.nodename;
  facts.id = std::move(id);
  facts.systemMemory = SDL_GetSystemRAM();
  facts.graphicsMemory = facts.systemMemory / 2;  // what a graphics chip without its own may take
}

bool DesktopDevice::IsOnline() const { return hasNetwork && IsNetworkReachable(); }

void DesktopDevice::OpenLink(const std::string& newLink) {
  // Some links come from servers: a file or another program is none of them.
  if (!newLink.starts_with("https://") && !newLink.starts_with("http://"))
    return Log::Warning("no web link: " + newLink);
  link = newLink;
  if (HasWindow() && SDL_OpenURL(link.c_str()) != 0) Log::Warning("a link can't be opened: " + link);
}

void DesktopDevice::SetClipboard(const std::string& text) {
  clipboard = text;
  if (HasWindow()) SDL_SetClipboardText(text.c_str());
}

void DesktopDevice::AskAdvertisingId(std::function<void(std::string)> done) {
  mailbox.Reply(std::move(done), advertisingId);
}
void DesktopDevice::AskPushToken(std::function<void(std::string)> done) { mailbox.Reply(std::move(done), pushToken); }
void DesktopDevice::RequestReview(std::function<void(bool)> done) { mailbox.Reply(std::move(done), hasReviews); }
void DesktopDevice::LaunchReview(std::function<void()> done) { mailbox.Reply(std::move(done)); }

void DesktopLogin::LogIn(std::function<void(bool)> done) {
  mailbox.Post([this, done = std::move(done)] {
    isLoggedIn = isOn;
    if (done) done(isLoggedIn);
  });
}

void DesktopSocial::Start(std::function<void(bool)> done) {
  mailbox.Post([this, done = std::move(done)] {
    isStarted = isOn;
    if (done) done(isStarted);
  });
}

void DesktopSocial::LogIn(const std::vector<std::string>&, std::function<void(bool)> done) {
  mailbox.Post([this, done = std::move(done)] {
    isLoggedIn = isOn && isStarted;
    if (done) done(isLoggedIn);
  });
}

void DesktopAnalytics::Start(std::function<void(std::string)> done) {
  mailbox.Reply(std::move(done), std::string(isOn ? "" : "switched off"));
}

void DesktopAnalytics::Log(std::string_view event, std::span<const Parameter> parameters) {
  if (onEvent) onEvent(event, parameters);
}

void DesktopAnalytics::SetProperty(std::string_view name, std::string_view value) {
  if (onProperty) onProperty(name, value);
}

void DesktopCrashReports::Log(std::string_view error) { Log::Error("reported: " + std::string(error)); }

void DesktopRemoteConfig::SetDefaults(Values values, std::function<void()> done) {
  defaults = std::move(values);
  mailbox.Reply(std::move(done));
}

void DesktopRemoteConfig::Fetch(double, std::function<void(Fetched)> done) {
  if (end == Fetched::End::Success) {
    fetched = remote;
    for (const auto& [name, common] : defaults) {
      const int set = settings.Int("remoteConfig." + name, -1);
      if (set >= 0) fetched[name] = set;
    }
  }
  mailbox.Reply(std::move(done), Fetched{end, std::time(nullptr)});
}

void DesktopRemoteConfig::Activate(std::function<void(bool)> done) {
  active = fetched;
  mailbox.Reply(std::move(done), true);
}

std::int64_t DesktopRemoteConfig::Int(std::string_view name) const {
  for (const Values* values : {&active, &defaults})
    if (auto found = values->find(name); found != values->end()) return found->second;
  return 0;
}

}  // namespace Engine
