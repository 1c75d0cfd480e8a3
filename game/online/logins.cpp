#include "game/online/logins.h"

#include "engine/base/log.h"
#include "engine/services/accounts.h"
#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "game/core/ports/online.h"

namespace Drevan {

using Engine::Platform;

namespace SocialTarnis {

void TarnisLogin::Login(Callback callback) {
  if (Port<CloudSave>::Get().IsAuthenticated()) {
    if (callback) callback(true);
    return;
  }
  Platform& platform = Platform::Current();
  const auto answer = Engine::OneAnswer<bool>(
      platform.mailbox,
      [callback = std::move(callback)](bool isLoggedIn) {
        if (!isLoggedIn) Engine::Log::Warning("User Signed Failed");
        if (callback) callback(isLoggedIn);
      },
      false);
  try {
    platform.login->LogIn(answer);
  } catch (const std::exception& error) {
    Engine::Log::Error(std::string("login: ") + error.what());
  }
}

std::string TarnisLogin::GetUserID() const { return Platform::Current().login->UserId(); }

std::string TarnisLogin::GetUserName() const {
  const std::string name = Platform::Current().login->UserName();
  return name.empty() ? Platform::Current().device->facts.name : name;
}

std::string TarnisLoginGooglePlayGame::GetAccountName() const { return Platform::Current().login->UserName(); }

}  // namespace SocialTarnis

void FacebookService::InitFB() {
  Engine::SocialService& social = *Platform::Current().social;
  if (social.IsStarted()) return social.ReportActivation();
  social.Start([self = Engine::Ref<FacebookService>(this)](bool isStarted) {
    if (isStarted && self.Get()) self->OnInitFBComplete();
  });
}

void FacebookService::OnInitFBComplete() {
  Platform::Current().social->ReportActivation();
  if (auto finish = std::exchange(finishInit, nullptr)) finish();
}

void FacebookService::Login(Callback newCallback) {
  callback = std::move(newCallback);
  AutoLogin();
}

void FacebookService::AutoLogin() {
  Engine::SocialService& social = *Platform::Current().social;
  if (!social.IsStarted()) {
    finishInit = [this] { AutoLogin(); };
    return InitFB();
  }
  social.LogIn(FACEBOOK_PERMISSION, [self = Engine::Ref<FacebookService>(this)](bool isLoggedIn) {
    if (self.Get()) self->LoginCallback(isLoggedIn);
  });
}

void FacebookService::LoginCallback(bool isLoggedIn) {
  if (isLoggedIn) userId = Platform::Current().social->UserId();
  if (callback) callback(FBType::LOGIN, isLoggedIn ? FacebookResultCode::Success : FacebookResultCode::Error);
}

void FacebookService::Logout(Callback after) {
  Platform::Current().social->LogOut();
  if (!after) return;
  after(FBType::LOGOUT, FacebookResultCode::Success);
  callback = nullptr;
}

}  // namespace Drevan
