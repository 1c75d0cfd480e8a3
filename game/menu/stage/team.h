#pragma once

#include "game/profile/hero_selected_data.h"

// Who may go into a campaign battle, and who does. Some stages bring a guest: a hero on trial, who has the first place
// until the stage is won, and may be asked along after.
namespace Drevan::CampaignInfo {

constexpr int MAX_SLOT = 3;

struct StageTeam {
  std::vector<HeroSelectedData> heroes;
  bool isTrial = false;          // the guest has the first place
  bool isPassed = false;         // the stage was won: he may be sent away, and asked along again
  bool isTrialCampaign = false;  // he isn't the player's own, so the battle lends him his levels
};

int CostOf(int campaignId);        // in energy
int GetHeroTrial(int campaignId);  // the stage's guest, 0 for none
StageTeam GetTeam(int campaignId);
// With the guest, also where he needn't come. He takes the place of the last of three.
StageTeam GetTeamWithTrial(int campaignId);
StageTeam GetTeamWithoutTrial();  // after he was sent away
// Remembers the heroes in the slots. A guest isn't the player's to keep.
void SaveTeam(const std::vector<int>& heroIds);

// The places of a team.
class TeamSlots {
 public:
  explicit TeamSlots(int places = MAX_SLOT) : slots(std::size_t(places)) {}
  int Count() const { return int(slots.size()); }

  // Too many heroes change nothing.
  bool Fill(const std::vector<HeroSelectedData>& heroes);
  // Both answer with the slot that changed, or -1.
  int Add(const HeroSelectedData& hero);
  int Remove(int heroId);
  bool HasRoom() const { return Find(0) >= 0; }
  std::vector<int> Heroes() const;
  const HeroSelectedData& operator[](int slot) const { return slots.at(std::size_t(slot)); }

 private:
  int Find(int heroId) const;
  std::vector<HeroSelectedData> slots;
};

}  // namespace Drevan::CampaignInfo

namespace Drevan::CampaignInfo::HeroSelect {

struct HeroBarData {
  int heroId = 0;  // 0 for an empty cell
  int level = 0;   // 0: not with the player
  bool selected = false;
};
// All heroes, with those marked that are chosen: the player's own, the rented ones, the others. Empty cells fill the
// bar up.
std::vector<HeroBarData> ListHeroes(const std::vector<int>& chosen);
// For battles into which nobody is lent.
std::vector<HeroBarData> ListOwnHeroes(const std::vector<int>& chosen);

}  // namespace Drevan::CampaignInfo::HeroSelect
