#include "game/battle/hud/hero_end_battle.h"

#include "game/battle/flow/battle_rewards.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/profile/hero_item.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

using namespace Engine;

void HeroEndBattle::Init(int heroId, const GamePlayControllerBase::HeroExp* gained) {
  const HeroItem& hero = *UserHeroes().GetHeroById(heroId);
  const auto skin = BattleEntry::heroSkinDict.find(heroId);
  const int icon = skin != BattleEntry::heroSkinDict.end() && skin->second > 0 ? skin->second : heroId;
  heroAvatar->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_icon_{0}", icon)));
  upArrow->SetActive(gained && gained->levels > 0);
  upEffect->SetActive(false);
  filling.Stop();
  const float filled = gained ? gained->before : hero.IsLevelMax() ? 1 : FilledBar(hero);
  const int level = hero.level - (gained ? gained->levels : 0);
  lbLevel->SetText(std::to_string(level));
  for (const auto& bar : {expBar, runBar}) {
    Tweens::KillAll(*bar);
    bar->SetAmount(filled);
  }
  Object().SetActive(true);
  if (gained) filling = Run(Fill(*gained, level), Scope::Active);
}

void HeroEndBattle::ShowAll(const std::vector<Ref<HeroEndBattle>>& cards,
                            const Dict<int, GamePlayControllerBase::HeroExp>& gained) {
  const std::vector<int>& heroes = BattleEntry::heroList;
  for (std::size_t i = 0; i < std::min(heroes.size(), cards.size()); i++)
    if (UserHeroes().CheckHeroUnlocked(heroes[i])) cards[i]->Init(heroes[i], gained.Find(heroes[i]));
}

Routine HeroEndBattle::Fill(GamePlayControllerBase::HeroExp gained, int level) {
  constexpr float pause = 2, barsInSecond = 0.3f;
  const auto goalOf = [&gained](int left) { return left > 0 ? 1 : gained.after; };
  runBar->SetAmount(goalOf(gained.levels));
  co_await WaitReal(pause);
  float from = gained.before;
  for (int left = gained.levels; left >= 0; left--, from = 0) {
    const float goal = goalOf(left), seconds = std::max(goal - from, 0.f) / barsInSecond;
    upArrow->SetActive(left > 0);
    runBar->SetAmount(goal);
    expBar->SetAmount(from);
    expBar->FillTo(std::max(goal, from), seconds, {.ease = Ease::Line, .realTime = true});
    co_await WaitReal(seconds);
    if (left == 0) break;
    upEffect->SetActive(true);
    lbLevel->SetText(std::to_string(++level));
    Tweens::Punch(*badgeLevel, {0.6f, 0.6f}, 0.4f, 10, {.realTime = true});
    co_await WaitReal(0.5f);
    upEffect->SetActive(false);
  }
}

}  // namespace Drevan
