#include "game/menu/heroes/hero_list.h"

#include "engine/events/events.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/data/game_container.h"
#include "game/data/heroes.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

using namespace Engine;

bool HasOutfitNews(int heroId) {
  return UserHeroes().CheckHeroUnlocked(heroId) && !UserHeroes().CheckDisplayFirstSkinNotifyOfHero(heroId);
}

BadgeLook HeroNews(int heroId) {
  const HeroItem* hero = UserHeroes().GetHeroById(heroId);
  if (hero && hero->CanImproveSkill()) return {.dot = true};
  return {.dot = !UserHeroes().CheckDisplayFirstNotify(heroId) || HasOutfitNews(heroId), .lock = {}, .isPale = true};
}

void HeroItemController::SetData(int heroId, bool isSelected) {
  const HeroItem* hero = UserHeroes().GetHeroById(heroId);
  iconHero->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_icon_{0}", UserHeroes().GetPortrait(heroId))));
  heroLevel->SetText(std::to_string(hero ? hero->level : 0));
  levelBadge->SetActive(hero != nullptr);
  goCover->SetActive(!hero);
  goLock->SetActive(!hero);
  goFocus->SetActive(isSelected);
  const BadgeLook news = HeroNews(heroId);
  iconNoti->Object().SetActive(*news.dot);
  iconNoti->SetPicture(news.Picture());
  Get<Button>()->onClick.Set(this, [heroId, isSelected] {
    if (!isSelected) Events::Emit(GamePlayEvent::OnHeroSelectChange, heroId);
  });
}

void HeroListController::OnCreate() {
  upButton->onClick.Add(this, [this] { scroller->JumpTo(0, 0, 0.3f); });
  downButton->onClick.Add(this, [this] { scroller->JumpTo(int(heroes.size()) - 1, 1, 0.3f); });
}

void HeroListController::SetHeroSelect(int heroId) {
  selected = heroId;
  if (!UserHeroes().CheckDisplayFirstNotify(heroId)) {
    UserHeroes().SeeFirstNotify(heroId);
    Events::Emit(GamePlayEvent::OnUpdateBadge);
  }
  Refresh();
  const int place = int(std::ranges::find(heroes, heroId) - heroes.begin());
  if (!scroller->CellOf(place)) scroller->JumpTo(place);
}

void HeroListController::Refresh() {
  heroes = GameContainer::Instance().GetHeroCollection().GetAllHeroes();
  std::ranges::sort(heroes, {}, [](int id) { return std::pair(!UserHeroes().CheckHeroUnlocked(id), id); });
  txtNumbHeroUnlocked->SetText(Format("{0}/{1}", UserHeroes().NumberHeroUnlocked(), heroes.size()));
  scroller->Show(heroes, [this](HeroItemController& cell, int heroId) { cell.SetData(heroId, heroId == selected); });
}

// The way up covers the counter, and shows only once there is something above.
void HeroListController::OnUpdate() {
  upButton->Object().SetActive(scroller->Place() > 1);
  downButton->Object().SetActive(scroller->LastVisible() < int(heroes.size()) - 1 ||
                                 scroller->ShareScrolled().y < 0.98f);
}

}  // namespace Drevan
