#pragma once

#include <cstdint>

#include "game/battle/flow/tower_report.h"
#include "game/core/ports/port.h"

namespace Drevan {

// How a battle went, for analytics and attribution. Stages go by campaign id. The online room fills it in.
class BattleReports : public Port<BattleReports> {
 public:
  struct Stage {
    int id;
    bool isWin;
  };

  virtual ~BattleReports() = default;

  virtual void WaveEnd(int /*stage*/, int /*wave*/, std::int64_t /*lives*/, int /*spells*/) {}
  // What brought it or took it is named by its id, if it has one.
  virtual void LogGoldInGame(std::int64_t /*value*/, const char* /*source*/, int /*sourceId*/, int /*stage*/,
                             int /*wave*/) {}

  virtual void StageTowerSell(int /*map*/, int /*wave*/, int /*tower*/, TowerReport::Levels) {}

  virtual void SetMaxCampaign(int /*stage*/) {}
  virtual void CompleteStageEvent(int /*stage*/) {}
  virtual void WinCampaign3StarEvent(int /*before*/) {}
  virtual void WinCampaignAnyStarEvent(int /*before*/) {}
  virtual void LoseCampaignEvent(int /*before*/) {}

  virtual void SetStageEnd(Stage, int /*lastWave*/, std::int64_t /*lives*/, int /*star*/, std::int64_t /*gold*/,
                           int /*objectsUsed*/, int /*spellsUsed*/) {}
  virtual void StageSpell(Stage, int /*spell*/, int /*level*/, int /*count*/, int /*hero*/) {}
  virtual void SetStageTower(Stage, int /*tower*/, int /*level*/, int /*skill1*/, int /*skill2*/) {}
  virtual void SetStageHero(Stage, int /*hero*/, int /*skills*/, int /*revivals*/, int /*moves*/) {}
  virtual void SetCallWave(int /*stage*/, int /*earlyWaves*/) {}
};

}  // namespace Drevan
