#include "game/battle/players/sensible_player.h"

#include "engine/object/scenes.h"
#include "engine/time/frame.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/flow/map_object.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/orders.h"
#include "game/battle/spells/spell_book.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/hero_base.h"
#include "game/data/enemies.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

using namespace Engine;

// What a hit leaves of itself behind armour.
static float After(float damage, DamageType type, float armor, float resistance) {
  const float defence = type == DamageType::Physical ? armor : type == DamageType::Magical ? resistance : 0;
  return damage * 100 / (100 + defence);
}

// The share of a crowd that a shot reaches beside its target.
static float Spread(int towerId) {
  switch (towerId) {
    case 2003:
    case 2007:
      return 1;
    case 2002:
    case 2006:
      return 0.35f;
    default:
      return 0;
  }
}

void SensiblePlayer::OnUpdate() {
  const auto* battle = GamePlayControllerBase::Instance();
  const auto* spawner = SpawnControllerBase::Instance();
  if (Time::Now() < next || !spawner || !spawner->MapController || battle->State == GamePlayState::End) return;
  if (roads.empty()) Begin();
  next = Time::Now() + pace;
  See();
  const bool isContent = weighsPrices ? Spend() : SpendByChance();
  Post();
  if (castsSkills) Cast();
  CastSpell();
  if (tapsObjects) TapObjects();
  Call(isContent);
}

void SensiblePlayer::Begin() {
  spots = Orders::Spots();
  // Three lines run side by side on each road.
  const auto& lines = SpawnControllerBase::Instance()->MapController->Lines();
  for (std::size_t middle = 1; middle < lines.size(); middle += 3) {
    Road& road = roads.emplace_back();
    float over = 0;
    const PathLine::Points& corners = lines[middle].GetPathWaypoints();
    for (std::size_t i = 1; i < corners.size(); i++) {
      const Vec2 leg = corners[i] - corners[i - 1];
      const float length = leg.Length();
      for (; over < length; over += Road::apart) road.places.push_back(corners[i - 1] + leg * (over / length));
      over -= length;
    }
  }
  if (towers.empty()) towers = Orders::Towers();
}

std::size_t SensiblePlayer::Road::Nearest(Vec2 place) const {
  const auto closer = [place](Vec2 a, Vec2 b) { return (a - place).LengthSquared() < (b - place).LengthSquared(); };
  return std::size_t(std::ranges::min_element(places, closer) - places.begin());
}

std::size_t SensiblePlayer::RoadOf(const EnemyBase& enemy) const {
  const auto& lines = SpawnControllerBase::Instance()->MapController->Lines();
  const auto found = std::ranges::find(lines, enemy.lineController, [](const auto& line) { return &line; });
  return found == lines.end() ? 0 : std::min(std::size_t(found - lines.begin()) / 3, roads.size() - 1);
}

// --- what comes, and what is met already

void SensiblePlayer::See() {
  const CallWave& waves = *CallWave::Instance();
  const int level = GamePlayControllerBase::Instance()->ModeId + 1;
  auto& units = GameContainer::Instance().Get<UnitDataBase>();
  const auto roadOf = [&](const WaveInfo& entry) { return std::min(std::size_t(entry.line) / 3, roads.size() - 1); };
  threats.clear();
  int wave = waves.CurrWave();
  for (float weight : {0.6f, 1.f, 0.8f, 0.5f}) {  // of the present wave, and of those after it
    const std::vector<WaveInfo>& entries = waves.Entries(wave++);
    for (const WaveInfo& entry : entries) {
      const auto* enemy = units.GetEnemyById(entry.enemyId);
      if (!enemy) continue;
      const EnemyStatBase& row = enemy->GetStats(level);
      auto found = std::ranges::find_if(
          threats, [&](const Threat& one) { return one.row == &row && one.road == roadOf(entry); });
      if (found == threats.end()) found = threats.insert(threats.end(), Threat{&row, roadOf(entry)});
      found->health += float(entry.amount) * row.health * weight;
      float walkers = 0;
      for (const WaveInfo& other : entries)
        if (roadOf(other) == roadOf(entry)) walkers += float(other.amount);
      found->crowd = std::max(found->crowd, std::min(3.f, 1 + 0.15f * (walkers - 1)));
    }
  }
  for (Threat& threat : threats)
    for (const Spot* spot : spots)
      if (const Building* tower = Orders::TowerOn(*spot))
        threat.met += Deals(threat, tower->Id(), tower->Level(), *spot) *
                      (1 + 0.22f * float(tower->GetSkillLevel(BranchType::Skill1)) +
                       0.25f * float(tower->GetSkillLevel(BranchType::Skill2)));
}

float SensiblePlayer::Cover(const Spot& spot, std::size_t road, float range) const {
  const Vec2 from = spot.Position().Flat();
  return Road::apart *
         float(std::ranges::count_if(roads[road].places, [&](Vec2 place) { return Distance(place, from) <= range; }));
}

// How much damage a tower there does to them before they are past it.
float SensiblePlayer::Deals(const Threat& threat, int towerId, int level, const Spot& spot) const {
  const TowerData& tower = *GameContainer::Instance().GetTowerData(towerId);
  const TowerStatBase row = tower.GetDataStatFinalByLevel(level);
  const EnemyStatBase& enemy = *threat.row;
  const bool isFlying = enemy.moveType == MoveType::Fly;
  const float perSecond = After(row.damage * row.attackSpeed, row.damageType, enemy.armor, enemy.resistance);
  const auto* barracks = dynamic_cast<const BarrackTowerData*>(&tower);
  if (!barracks) {
    const float cover = Cover(spot, threat.road, row.detectRangeAttack);
    if (cover <= 0 || (isFlying && row.searchTarget == MoveType::Ground)) return 0;
    return perSecond * (1 + Spread(towerId) * (threat.crowd - 1)) * (cover / std::max(enemy.moveSpeed, 0.1f) + 8);
  }
  const Road& road = roads[threat.road];
  const Vec2 rally = spot.pointRallyDefault;
  if (isFlying || enemy.traitType == TraitEnemyType::Trickster || Distance(road.At(road.Nearest(rally)), rally) > 1)
    return 0;
  // While soldiers hold them, other towers go on shooting.
  float others = 0;
  for (const Spot* other : spots)
    if (const Building* near = Orders::TowerOn(*other); near && near->GetTowerType() != TowerType::Barrack) {
      const TowerStatBase shooter =
          GameContainer::Instance().GetTowerData(near->Id())->GetDataStatFinalByLevel(near->Level());
      if (Distance(near->Place(), rally) <= shooter.detectRangeAttack)
        others += After(shooter.damage * shooter.attackSpeed, shooter.damageType, enemy.armor, enemy.resistance);
    }
  const SoldierData& soldier = *barracks->GetDataSoldierByLevel(level);
  const float hurt = After(enemy.damage * enemy.attackSpeed, enemy.damageType, soldier.armor, soldier.resistance);
  const float holds = std::min(14.f, soldier.health / std::max(1.f, hurt));
  return float(barracks->GetStatBarrackByLevel(level)->soldierNumber) * holds * (perSecond + 0.4f * others);
}

// --- building

// From one level to another; 0 is an empty spot. What is met already counts less.
float SensiblePlayer::Worth(int towerId, int from, int to, const Spot& spot, float more) const {
  float sum = 0;
  for (const Threat& one : threats) {
    const float now = from ? Deals(one, towerId, from, spot) : 0, then = Deals(one, towerId, to, spot) * (1 + more);
    sum += one.health * std::log((one.health * 0.6f + one.met + then - now) / (one.health * 0.6f + one.met));
  }
  return sum;
}

float SensiblePlayer::WorthOf(const TowerOffer& offer, const Spot& spot) const {
  using Action = TowerOffer::Action;
  const Building* tower = Orders::TowerOn(spot);
  const int level = tower ? tower->Level() : 0;
  const auto stands = [&](const Spot* one) { return Orders::TowerOn(*one) && Orders::TowerOn(*one)->Id() == offer.id; };
  switch (offer.action) {
    case Action::Build:  // one likes to have one of each
      if (std::ranges::find(towers, offer.id) == towers.end()) return 0;
      return (std::ranges::any_of(spots, stands) ? 1 : 1.4f) * Worth(offer.id, 0, 1, spot);
    case Action::Raise:
      return Worth(offer.id, level, level + 1, spot);
    case Action::RaiseSkill1:
    case Action::RaiseSkill2:
      return raisesSkills ? Worth(offer.id, level, level, spot,
                                  SkillShare(*tower, offer.action == Action::RaiseSkill1 ? BranchType::Skill1
                                                                                         : BranchType::Skill2))
                          : 0;
    default:
      return 0;
  }
}

// What a skill's next level adds to a tower, as a share of what it does already.
float SensiblePlayer::SkillShare(const Building& tower, BranchType branch) const {
  constexpr float usual = 0.22f;
  const TowerData& table = *GameContainer::Instance().GetTowerData(tower.Id());
  const int next = tower.GetSkillLevel(branch) + 1;
  const bool isFirst = branch == BranchType::Skill1;
  if (const auto* axes = dynamic_cast<const TowerData2005*>(&table); axes && !isFirst) {
    constexpr float reach = 3;
    const auto hears = [&](const Spot* spot) {
      const Building* near = Orders::TowerOn(*spot);
      return near && near->GetTowerType() != TowerType::Barrack && Distance(near->Place(), tower.Place()) < reach;
    };
    return axes->GetDataSkill2ByLevel(next).increaseDamage * float(std::ranges::count_if(spots, hears));
  }
  if (const auto* clocks = dynamic_cast<const TowerData2006*>(&table); clocks && isFirst) {
    const auto* row = clocks->GetDataSkill1ByLevel(next);
    const SoldierData* spider = clocks->GetDataSpiderByLevel(next);
    const TowerStatBase shooter = table.GetDataStatFinalByLevel(tower.Level());
    const float more = next > 1 ? 1 / float(next) : 1;  // the others burst already
    return more * float(row->numberBug) * spider->damage * (1 + row->percentDmg) / row->cooldown /
           (shooter.damage * shooter.attackSpeed);
  }
  if (const auto* guards = dynamic_cast<const TowerData2008*>(&table); guards && !isFirst) {
    constexpr float fight = 14;  // seconds that soldiers last
    const auto* row = guards->GetDataSkill2ByLevel(next);
    const float health = guards->GetDataSoldierByLevel(tower.Level())->health *
                         float(guards->GetStatBarrackByLevel(tower.Level())->soldierNumber);
    return row->hpBonus / row->cooldown * fight / health;
  }
  return usual;
}

// Buys what helps most for its price. True when nothing is left to wish for, or something better is worth the wait.
bool SensiblePlayer::Spend() {
  struct Wish {
    float worth = 0;  // for each gold
    Spot* spot = nullptr;
    TowerOffer offer;
  } best, now;
  for (Spot* spot : spots)
    for (const TowerOffer& offer : Orders::Offers(*spot)) {
      if (offer.IsLocked() || offer.IsDone() || offer.price == 0) continue;
      const float worth = WorthOf(offer, *spot) / float(offer.price);
      if (worth > best.worth) best = {worth, spot, offer};
      if (worth > now.worth && offer.CanPay()) now = {worth, spot, offer};
    }
  if (!now.spot || best.worth > 1.5f * now.worth) return true;
  Orders::Take(*now.spot, now.offer.action, now.offer.id);
  return false;
}

bool SensiblePlayer::SpendByChance() {
  std::vector<std::pair<Spot*, TowerOffer>> open;
  for (Spot* spot : spots)
    for (const TowerOffer& offer : Orders::Offers(*spot))
      if (offer.IsOpen() && offer.price > 0 && offer.action != TowerOffer::Action::Sell) open.emplace_back(spot, offer);
  if (open.empty()) return true;
  const auto& [spot, offer] = open[std::size_t(random.Int(0, int(open.size())))];
  Orders::Take(*spot, offer.action, offer.id);
  return false;
}

// --- heroes

void SensiblePlayer::Send(HeroBase& hero, Vec2 place) {
  if (Orders::Move(hero, place)) sentAt[hero.Id()] = Time::Now();
}

void SensiblePlayer::Post() {
  std::vector<float> load(roads.size());
  for (const Threat& one : threats) load[one.road] += one.health * (one.row->moveType == MoveType::Fly ? 0.3f : 1);
  const auto isFree = [](const HeroBase* hero) { return hero->CanControl() && !hero->CurrentTarget(); };
  const auto& heroes = GamePlayControllerBase::Instance()->GetHeroes();
  // After those who are almost through.
  for (const auto& ref : SpawnControllerBase::Instance()->Enemies()) {
    const EnemyBase* enemy = ref.Get();
    if (!enemy || !enemy->IsAlive()) continue;
    const std::size_t number = RoadOf(*enemy);
    const Road& road = roads[number];
    load[number] += 2 * enemy->Stats().GetHealth()->CurrentValue();
    const std::size_t at = road.Nearest(enemy->Place()), left = road.places.size() - at;
    if (enemy->BlockCollider().Blocker() || enemy->GetMoveType() == MoveType::Fly) continue;
    if (Road::apart * float(left) > sighted || left < 4) continue;
    const auto free = std::ranges::find_if(
        heroes, [&](HeroBase* hero) { return isFree(hero) && Distance(hero->Place(), enemy->Place()) > 1.2f; });
    if (free != heroes.end()) Send(**free, road.At(at + 3));
  }
  // The others to where most towers help them.
  for (HeroBase* hero : heroes) {
    const auto busiest = std::ranges::max_element(load);
    *busiest *= 0.45f;
    const double* sent = sentAt.Find(hero->Id());
    if (!isFree(hero) || (sent && Time::Now() < *sent + 8)) continue;
    const Road& road = roads[std::size_t(busiest - load.begin())];
    float most = -1;
    Vec2 post = hero->Place();
    for (std::size_t i = 12; i + 10 < road.places.size(); i += 3) {
      float help = 0.01f * float(i);
      for (const Spot* spot : spots)
        if (const Building* tower = Orders::TowerOn(*spot); tower && tower->GetTowerType() != TowerType::Barrack)
          if (Distance(tower->Place(), road.places[i]) < 2.5f) help += float(tower->GetSellCost());
      if (help > most) most = help, post = road.places[i];
    }
    if (Distance(post, hero->Place()) > 1.5f) Send(*hero, post);
  }
}

// Spells are kept for a crowd, and wait for each other.
void SensiblePlayer::CastSpell() {
  float most = 500;
  const EnemyBase* target = nullptr;
  const auto& enemies = SpawnControllerBase::Instance()->Enemies();
  for (const auto& enemy : enemies) {
    if (!enemy || !enemy->IsAlive()) continue;
    float sum = 0;
    for (const auto& other : enemies)
      if (other && other->IsAlive() && Distance(other->Place(), enemy->Place()) < 1.5f)
        sum += std::min(other->Stats().GetHealth()->CurrentValue(), 400.f);
    if (sum > most) most = sum, target = enemy.Get();
  }
  if (!target || Time::Now() < castAt + 3) return;
  for (Spell::SpellUnitBase* spell : SpellBook::Instance().Spells())
    if (Orders::Cast(*spell, target->Place())) return void(castAt = Time::Now());
}

// Gold at once, riders when they have somebody to meet.
void SensiblePlayer::TapObjects() {
  for (MapObject* one : Scenes::FindAll<MapObject>())
    if (one->Id() != 6050 || SpawnControllerBase::Instance()->GetCountEnemy() > 3) one->Tap();
}

// Where the hero's skill meets most health.
void SensiblePlayer::Cast() {
  for (HeroBase* hero : GamePlayControllerBase::Instance()->GetHeroes()) {
    float most = 160 + 25 * float(hero->level);
    const EnemyBase* target = nullptr;
    for (const auto& ref : SpawnControllerBase::Instance()->Enemies()) {
      const EnemyBase* enemy = ref.Get();
      if (!enemy || !enemy->IsAlive() || Distance(enemy->Place(), hero->Place()) > 3.5f) continue;
      float sum = 0;
      for (const auto& other : SpawnControllerBase::Instance()->Enemies())
        if (other && other->IsAlive() && Distance(other->Place(), enemy->Place()) < 1.3f)
          sum += std::min(other->Stats().GetHealth()->CurrentValue(), 300.f);
      if (sum > most) most = sum, target = enemy;
    }
    if (target) Orders::Cast(*hero, target->Place());
  }
}

// --- waves

void SensiblePlayer::Call(bool isContent) {
  const CallWave& waves = *CallWave::Instance();
  const std::int64_t left = GamePlayData::Instance().GetMoneyInGame(MoneyInGameType::LifePoint);
  if (std::exchange(lives, left) > left) worriedUntil = Time::Now() + 40;
  if (!waves.CanCallEarly()) mayCallSince = Time::Now();
  if (!isContent || !waves.CanCallEarly()) return;
  if (waves.CurrWave() < 0) return void(Orders::Call());
  float around = 0, coming = 0;
  for (const auto& one : SpawnControllerBase::Instance()->Enemies())
    if (one && one->IsAlive()) around += one->Stats().GetHealth()->CurrentValue();
  for (const Threat& one : threats) coming += one.health;
  const bool hasLookedAround = Time::Now() > mayCallSince + 9;
  if (hasLookedAround && around < 0.08f * coming && worriedUntil < Time::Now()) Orders::Call();
}

}  // namespace Drevan
