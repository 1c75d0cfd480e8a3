#pragma once

#include <chrono>

#include "game/core/services/singleton.h"
#include "game/online/server_client.h"

namespace Drevan {

// Keeps the game's view of the live events in step with the server: which are open, their tables, the tournament's
// season, and which versions may still play. It lives as long as the program.
class GameEventHandler : public Singleton<GameEventHandler> {
 public:
  static constexpr const char *CURRENT_VERSIONS = "current_versions", *MIN_VERSIONS = "min_versions";

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

  void GetDataServer();   // one synchronisation
  void ResetNewSeason();  // the server needs a moment for it

  void OnLoadEventConditionData(const CorvelUtils::EventConditionOutbound& dataEvent);
  void OnLoadEventRemoteConfigData(const CorvelUtils::TableTexts* data);
  void ParseDataEventOnline(const std::vector<int>& listEventOpen, const CorvelUtils::TableTexts& csvDataOnline);

  // The title waits for this, but not for long.
  bool MayStart() const;

  std::vector<int> currentVer, minVer;  // by build
  bool checkGameVersion = false;

 private:
  void GoOnWithout();
  void CheckTheVersion();

  std::optional<ServerClient> server;
  std::chrono::steady_clock::time_point firstAsked{};
  std::int64_t dayAsked = 0;
};

}  // namespace Drevan
