#pragma once

#include <functional>
#include <string>

#include "game/core/ports/online.h"

namespace Drevan {

namespace Social::SaveLoad {

// Brings the player's state to the cloud and back. One for each request.
class CorvelSaveLoad {
 public:
  void Save(int provider, const std::string& uniqueIdentifier);
  void Load(int provider, const std::string& uniqueIdentifier);

  // One certain game of an account, for testers.
  void LoadSpecific(const std::string& userName, const std::string& password, const std::string& snapshotId);

  std::function<void(int logicCode)> OnLoadResult;
  // Somebody else's game: nobody is logged in afterwards, so that it can't take the place of his or of the player's
  // own.
  bool isForeign = false;

 private:
  void OnLoad(int logicCode, const std::string* game) const;
};

}  // namespace Social::SaveLoad

namespace SocialTarnis {

struct LoadSaveUtilities {
  static constexpr int SavesOfADay = 4;

  static bool IsAuthenticated();
  static bool IsSavedToday();
  static int GetSavedToday();  // a new day begins with 0
  static bool CanSyncDataToday();
  static std::string GetUserID();  // of the platform's login; empty without one
  // What a successful login on the platform makes of the player. False when that knows no player after all: then
  // nothing has changed.
  static bool StoreLogin();

  // After important changes. While the cloud holds a game that this one doesn't come from, nothing is replaced: the
  // player is asked which of them goes on.
  static bool AutoSave(bool showNotifyOnSuccess);
  // At the start: a key that was set since the last time makes another player of him, and another machine may have
  // gone on with his game.
  static void RenewLogin();
};

}  // namespace SocialTarnis

class PlayersCloudSave : public CloudSave {
 public:
  bool AutoSave(bool showNotifyOnSuccess) override {
    return SocialTarnis::LoadSaveUtilities::AutoSave(showNotifyOnSuccess);
  }
  bool IsAuthenticated() override { return SocialTarnis::LoadSaveUtilities::IsAuthenticated(); }
  bool IsOnThisComputer() override;
  void Connect(std::function<void()> goOn) override;
};

}  // namespace Drevan
