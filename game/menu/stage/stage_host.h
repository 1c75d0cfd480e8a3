#pragma once

#include "game/profile/hero_selected_data.h"

namespace Drevan::CampaignInfo {

// What the parts of the stage window tell and ask the window that they are in.
class StageHost {
 public:
  virtual ~StageHost() = default;
  virtual int CampaignId() const = 0;  // what the player has chosen by now
  virtual void SetStage(int stageId) = 0;
  virtual void SetMode(int modeId) = 0;
  virtual void SetHero(const HeroSelectedData& hero) = 0;  // without a level he leaves the team
  virtual void SetHeroTrial() = 0;
  virtual bool CanAddHero() const = 0;
  virtual std::vector<int> Team() const = 0;  // who is in the places, a guest too
  virtual void OnClickPowerUpSelected() = 0;

  static StageHost& Of(const Engine::Component& part) { return *part.Object().GetInParents<StageHost>(); }
};

}  // namespace Drevan::CampaignInfo
