#pragma once

#include "engine/widgets/list_view.h"
#include "game/menu/stage/hero_bar.h"
#include "game/menu/stage/team.h"

namespace Drevan {

// Puts a team together: a tap in the bar of all heroes sends one of the player's own to a place, or takes him out.
// Nothing is kept before somebody does so.
class TeamPicker {
 public:
  // Who goes leaves his place free, or the others close up.
  enum class Gap { Stays, Closes };
  TeamPicker(int places, Gap gap) : slots(places), gap(gap) {}

  // At each opening, and when a hero has joined the player: what was chosen so far stays.
  void Begin(Engine::ListView& heroBar, const std::vector<HeroSelectedData>& team, std::function<void()> onChange);
  void ShowBar();

  const CampaignInfo::TeamSlots& Slots() const { return slots; }
  std::vector<HeroSelectedData> Team() const;  // without the empty places

 private:
  void Tap(const CampaignInfo::HeroSelect::HeroBarData& hero);

  CampaignInfo::TeamSlots slots;
  const Gap gap;
  Engine::Ref<Engine::ListView> bar;
  std::function<void()> changed;
};

// Those of a team whom the player still has, each once.
std::vector<HeroSelectedData> StillThere(const std::vector<HeroSelectedData>& team, std::size_t places);

}  // namespace Drevan
