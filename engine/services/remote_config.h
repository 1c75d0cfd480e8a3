#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace Engine {

// Numbers that the makers can change for everybody. What was fetched counts once it is activated.
class RemoteConfigService {
 public:
  using Values = std::map<std::string, std::int64_t, std::less<>>;
  struct Fetched {
    enum class End { Success, Cancelled, Pending, Throttled, Failed };
    End end = End::Failed;
    std::int64_t time = 0;  // Unix seconds: when it was fetched, or until when the service wants to be left alone
  };

  virtual ~RemoteConfigService() = default;
  virtual void SetDefaults(Values values, std::function<void()> done) = 0;
  virtual void Fetch(double cacheSeconds, std::function<void(Fetched)> done) = 0;
  virtual void Activate(std::function<void(bool)> done) = 0;
  virtual std::int64_t Int(std::string_view name) const = 0;  // 0 for what has no default
};

}  // namespace Engine
