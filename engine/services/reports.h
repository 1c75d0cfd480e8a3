#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <variant>

// Where the program tells what happens in it. Nothing here fails for the caller, and nothing is waited for.
namespace Engine {

class AnalyticsService {
 public:
  struct Parameter {
    std::string_view name;
    std::variant<std::int64_t, double, std::string_view> value;
  };

  virtual ~AnalyticsService() = default;
  virtual void Start(std::function<void(std::string problem)> done) = 0;  // an empty text: it can be used
  virtual void SetCollection(bool isOn) = 0;
  virtual void SetSessionTimeout(double seconds) = 0;
  virtual void Log(std::string_view event, std::span<const Parameter> parameters) = 0;
  // An empty text clears these.
  virtual void SetProperty(std::string_view name, std::string_view value) = 0;
  virtual void SetUser(std::string_view id) = 0;
};

// Credits an installation to what brought the player.
class AttributionService {
 public:
  struct Setup {
    std::string key, appId;
    bool isDebug = false, isAnonymous = false;
    // What the service finds out about the installation, under the name that it gives to the news.
    std::function<void(std::string_view name, std::string_view text)> news;
  };

  virtual ~AttributionService() = default;
  virtual void Start(const Setup& setup) = 0;
  virtual void Log(std::string_view event, const std::map<std::string, std::string>& values) = 0;
  virtual std::string InstallId() const = 0;
};

class CrashReportService {
 public:
  virtual ~CrashReportService() = default;
  virtual void SetKey(std::string_view name, std::string_view value) = 0;
  virtual void Log(std::string_view error) = 0;
};

}  // namespace Engine
