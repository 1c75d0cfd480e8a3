#pragma once

#include <chrono>

#include "game/core/services/singleton.h"
#include "game/online/wrappers.h"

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

  void OnLoadEventConditionData(int logicCode, const CorvelUtils::EventConditionOutbound& dataEvent);
  void OnLoadEventRemoteConfigData(int logicCode, const CorvelUtils::TableTexts& data);
  void ParseDataEventOnline(const std::vector<int>& listEventOpen, const CorvelUtils::TableTexts& csvDataOnline);
  void OnLoadResult(int logicCode, const CorvelUtils::EventTimeOutbound& dataEvent);
  void OnLoadInfoResult(int logicCode, const CorvelTournamentMode::TournamentInfoOutbound& tournamentInfo);
  void OnLoadRewardStatusResult(int logicCode, const CorvelTournamentMode::SeasonRewardState& seasonRewardState);

  // The title waits for this, but not for long.
  bool MayStart() const;

  std::vector<int> currentVer, minVer;  // by build
  bool checkGameVersion = false;

 private:
  void GoOnWithout();
  void CheckTheVersion();

  std::unique_ptr<CorvelGameEvent> _corvelGameEvent, _schedule;
  std::unique_ptr<CorvelTournament> _corvelTournament;
  std::chrono::steady_clock::time_point firstAsked{};
  std::int64_t dayAsked = 0;
};

}  // namespace Drevan
