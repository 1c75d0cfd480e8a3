#pragma once

#include <functional>
#include <string>

namespace Engine {

// The machine that the program runs on, and what its system does for it.
class DeviceService {
 public:
  enum class Kind { Other, Android, IPhone };
  struct Facts {
    Kind kind = Kind::Other;
    std::string model, name;  // the second one is what its user calls it
    std::string id;           // stays the same for this installation
    std::string appVersion, appPackage;
    int systemMemory = 0, graphicsMemory = 0;  // MB
  };

  virtual ~DeviceService() = default;
  virtual bool IsOnline() const = 0;
  virtual void OpenLink(const std::string& link) = 0;
  virtual void SetClipboard(const std::string& text) = 0;
  virtual void Vibrate() = 0;
  // Empty when there is none, or when the player doesn't want to be followed.
  virtual void AskAdvertisingId(std::function<void(std::string)> done) = 0;
  virtual void AskPushToken(std::function<void(std::string)> done) = 0;
  // The store's own question for a rating: prepared first, then shown.
  virtual void RequestReview(std::function<void(bool)> done) = 0;
  virtual void LaunchReview(std::function<void()> done) = 0;

  Facts facts;
};

}  // namespace Engine
