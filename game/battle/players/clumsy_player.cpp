#include "game/battle/players/clumsy_player.h"

#include "engine/object/scenes.h"
#include "engine/time/frame.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/map_object.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/orders.h"
#include "game/battle/spells/spell_book.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/hero_base.h"

namespace Drevan {

using namespace Engine;

template <class T>
static T& Any(Random& random, std::vector<T>& list) {
  return list[std::size_t(random.Int(0, int(list.size())))];
}

void ClumsyPlayer::OnUpdate() {
  if (Time::Now() < next) return;
  next = Time::Now() + pace;
  Think();
}

void ClumsyPlayer::Think() {
  TouchTower();
  if (random.Chance(0.3f)) TouchHero();
  if (random.Chance(0.2f)) CastSpell();
  std::vector<MapObject*> objects = Scenes::FindAll<MapObject>();
  if (!objects.empty()) Any(random, objects)->Tap();
  // Looks around before the first wave, and never hurries much.
  const bool isFirst = CallWave::Instance()->CurrWave() < 0;
  if (random.Chance(isFirst ? 0.2f : 0.05f)) Orders::Call();
}

void ClumsyPlayer::TouchTower() {
  std::vector<TowerPointController*> spots = Orders::Spots();
  if (spots.empty()) return;
  TowerPointController& spot = *Any(random, spots);
  Building* tower = Orders::TowerOn(spot);
  if (!tower) {
    std::vector<int> known = towers.empty() ? Orders::Towers() : towers;
    if (!known.empty()) Orders::Build(spot, Any(random, known));
  } else if (!random.Chance(regret)) {
    if (!Orders::Raise(spot)) Orders::RaiseSkill(spot, random.Chance(0.5f) ? BranchType::Skill1 : BranchType::Skill2);
  } else if (!Orders::Rally(*tower, tower->Place() + random.InCircle(2))) {
    Orders::Sell(spot);
  }
}

void ClumsyPlayer::CastSpell() {
  std::vector<Spell::SpellUnitBase*> spells = SpellBook::Instance().Spells();
  std::vector<LifeRef<EnemyBase>> enemies = SpawnControllerBase::Instance()->Enemies();
  if (spells.empty() || enemies.empty()) return;
  Spell::SpellUnitBase& spell = *Any(random, spells);
  if (const EnemyBase* enemy = Any(random, enemies).Get()) Orders::Cast(spell, enemy->Place());
}

void ClumsyPlayer::TouchHero() {
  std::vector<HeroBase*> heroes = GamePlayControllerBase::Instance()->GetHeroes();
  std::vector<LifeRef<EnemyBase>> enemies = SpawnControllerBase::Instance()->Enemies();
  if (heroes.empty() || enemies.empty()) return;
  HeroBase& hero = *Any(random, heroes);
  const EnemyBase* enemy = Any(random, enemies).Get();
  if (!enemy) return;
  if (!random.Chance(0.5f) || !Orders::Cast(hero, enemy->Place())) Orders::Move(hero, enemy->Place());
}

}  // namespace Drevan
