#pragma once

#include <string>

namespace Drevan {

// The keys of the game's server clients, from the settings ("keys.gameEvent"). Never write one to the log.
struct SecretKeyManager {
  static std::string KeyGameEvent() { return Find("gameEvent"); }
  static std::string KeyGiftCode() { return Find("giftCode"); }
  static std::string KeyRankingDefense() { return Find("rankingDefense"); }
  static std::string KeySaveLoad() { return Find("saveLoad"); }
  static std::string KeyTournament() { return Find("tournament"); }
  static std::string KeyPurchasingLog() { return Find("purchasingLog"); }
  static std::string KeyServerUtils() { return Find("serverUtils"); }

 private:
  static std::string Find(const char* name);
};

}  // namespace Drevan
