#pragma once

#include <chrono>
#include <map>

#include "game/core/services/singleton.h"
#include "game/data/open_events.h"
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
  void BeginSeasons(const CorvelUtils::TableTexts& texts);
  // False when the event can't be shown: a table is missing or faulty, and there are no earlier ones of the same
  // season.
  bool TakeTables(int event, const CorvelUtils::TableTexts& texts);
  void CheckTheVersion();

  // Seasons that wait for their tables.
  decltype(CorvelUtils::OpeningEventData::DictEventConditions) coming;
  std::map<int, std::int64_t> tablesSince;  // by event: the start of the season that its tables are for

  std::optional<ServerClient> server;
  std::chrono::steady_clock::time_point firstAsked{};
  std::int64_t dayAsked = 0;
};

}  // namespace Drevan
