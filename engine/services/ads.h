#pragma once

#include <functional>
#include <optional>
#include <string>

namespace Engine {

// Adverts that the player watches for a reward. All answers come later, from the mailbox.
class AdService {
 public:
  enum class End { Rewarded, Closed, Failed };  // closed: before the reward was earned
  struct Setup {
    std::string key;
    std::optional<bool> hasConsent, mayNotSell;  // what the player has said about personal data
  };

  virtual ~AdService() = default;
  virtual void Start(const Setup& setup, std::function<void(bool)> done) = 0;
  virtual void SetUser(const std::string& id) = 0;
  virtual void Load(const std::string& unit, std::function<void(bool)> done) = 0;
  virtual bool IsReady(const std::string& unit) const = 0;
  virtual void Show(const std::string& unit, const std::string& placement, std::function<void(End)> done) = 0;

  // An advert was paid for, in US dollars, whether or not the player saw its end.
  std::function<void(double revenue, const std::string& placement)> onPaid;
};

}  // namespace Engine
