#include "game/battle/flow/battle_rewards.h"

#include "game/data/game_container.h"
#include "game/data/heroes.h"
#include "game/data/reward.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

float FilledBar(const HeroItem& hero) {
  const HeroData* data = GameContainer::Instance().GetHeroData(hero.heroId);
  const bool isLast = !data || std::size_t(hero.level) >= data->stats.size();
  const float whole = isLast ? 0 : data->GetDataBaseByLevel(hero.level + 1).maxExp;
  return whole > 0 ? float(hero.exp) / whole : 1;
}

Engine::Dict<int, GamePlayControllerBase::HeroExp> PayOut(const std::vector<Reward>& rewards, const char* source) {
  int exp = 0;
  for (const Reward& reward : rewards)
    if (reward.type == ResourceType::Money && reward.id == MoneyType::Exp) exp += reward.number;
  Engine::Dict<int, GamePlayControllerBase::HeroExp> changes;
  for (int id : exp > 0 ? BattleEntry::heroList : std::vector<int>()) {
    HeroItem* hero = UserHeroes().GetHeroById(id);
    if (!hero || changes.Contains(id)) continue;
    const float before = FilledBar(*hero);
    const int level = hero->level;
    hero->SetExp(hero->exp + exp);
    changes[id] = {before, FilledBar(*hero), hero->level - level};
  }
  Reward::AddToUserData(rewards, source);
  return changes;
}

}  // namespace Drevan
