#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Engine {

// The platform's own game service, which knows the player.
class LoginService {
 public:
  virtual ~LoginService() = default;
  virtual void LogIn(std::function<void(bool)> done) = 0;
  // Empty while nobody is logged in.
  virtual std::string UserId() const = 0;
  virtual std::string UserName() const = 0;
};

class SocialService {
 public:
  virtual ~SocialService() = default;
  virtual void Start(std::function<void(bool)> done) = 0;
  virtual bool IsStarted() const = 0;
  virtual void ReportActivation() = 0;  // the app came to the front
  virtual void LogIn(const std::vector<std::string>& permissions, std::function<void(bool)> done) = 0;
  virtual void LogOut() = 0;
  virtual std::string UserId() const = 0;  // empty while nobody is logged in
};

}  // namespace Engine
