#include "game/competitive/team_picker.h"

#include "game/core/utilities/popup_utils.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/hero_item.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

using namespace CampaignInfo::HeroSelect;

std::vector<HeroSelectedData> StillThere(const std::vector<HeroSelectedData>& team, std::size_t places) {
  std::vector<HeroSelectedData> there;
  for (const HeroSelectedData& one : team) {
    const HeroItem* hero = UserHeroes().GetHeroById(one.heroId);
    const bool isNew = std::ranges::find(there, one.heroId, &HeroSelectedData::heroId) == there.end();
    if (hero && isNew && there.size() < places) there.push_back({one.heroId, hero->level, int(there.size())});
  }
  return there;
}

void TeamPicker::Begin(Engine::ListView& heroBar, const std::vector<HeroSelectedData>& team,
                       std::function<void()> onChange) {
  bar = heroBar;
  changed = std::move(onChange);
  slots.Fill(StillThere(team, std::size_t(slots.Count())));
  ShowBar();
  bar->SetPlace(0);
  changed();
}

void TeamPicker::ShowBar() {
  bar->Show(ListOwnHeroes(slots.Heroes()), [this](HeroBarCellView& cell, const HeroBarData& hero) {
    cell.selected = [this](HeroBarCellView& tapped) { Tap(tapped.Data()); };
    cell.SetData(hero);
  });
}

void TeamPicker::Tap(const HeroBarData& hero) {
  if (!hero.selected && !slots.HasRoom()) return PopupUtils::ShowToastNoti(L::popup::cannot_select_more_hero());
  hero.selected ? slots.Remove(hero.heroId) : slots.Add({hero.heroId, hero.level, 0});
  if (gap == Gap::Closes) slots.Fill(Team());
  ShowBar();
  changed();
}

std::vector<HeroSelectedData> TeamPicker::Team() const {
  std::vector<HeroSelectedData> team;
  for (int i = 0; i < slots.Count(); i++)
    if (slots[i].heroId > 0) team.push_back({slots[i].heroId, slots[i].level, int(team.size())});
  return team;
}

}  // namespace Drevan
