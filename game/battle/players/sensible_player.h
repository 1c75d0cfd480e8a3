#pragma once

#include <vector>

#include "engine/base/random.h"
#include "engine/object/component.h"
#include "game/data/towers.h"

namespace Drevan {

class Building;
class EnemyBase;
class HeroBase;
class TowerPointController;
struct TowerOffer;
struct EnemyStatBase;

// Plays a campaign battle by itself as somebody does who knows the towers: buys what helps most for its price against
// the next waves, posts heroes where towers help them, runs after who slips through, and calls waves early when the
// road is clear. Added to a running battle's object it plays it to its end.
class SensiblePlayer final : public Engine::Component {
 public:
  static constexpr float sighted = 5;            // from the exit: there heroes run after whoever has slipped past
  float pace = 0.8f;                             // game seconds between two decisions
  std::vector<int> towers;                       // that it builds; empty: all of the stage's world
  bool raisesSkills = true, castsSkills = true;  // of towers; of heroes
  bool tapsObjects = true;                       // of the map
  bool weighsPrices = true;                      // else it buys by chance whatever it can pay
  Engine::Random random;

  void OnUpdate() override;

 private:
  using Vec2 = Engine::Vec2;
  using Spot = TowerPointController;

  // A road of the map by places that lie equally far apart, from the entry to the exit.
  struct Road {
    static constexpr float apart = 0.25f;
    std::vector<Vec2> places;
    std::size_t Nearest(Vec2 place) const;
    Vec2 At(std::size_t index) const { return places[std::min(index, places.size() - 1)]; }
  };
  // All of one kind that come along a road soon.
  struct Threat {
    const EnemyStatBase* row;
    std::size_t road;
    float health = 0;
    float crowd = 1;  // how much more those towers do that hit several at once
    float met = 0;    // the damage that today's towers would do
  };

  void Begin();
  void See();
  bool Spend();
  bool SpendByChance();
  void Post();
  void Cast();
  void CastSpell();
  void TapObjects();
  void Call(bool isContent);

  float Cover(const Spot& spot, std::size_t road, float range) const;
  float Deals(const Threat& threat, int towerId, int level, const Spot& spot) const;
  float Worth(int towerId, int from, int to, const Spot& spot, float more = 0) const;
  float WorthOf(const TowerOffer& offer, const Spot& spot) const;
  float SkillShare(const Building& tower, BranchType branch) const;
  std::size_t RoadOf(const EnemyBase& enemy) const;
  void Send(HeroBase& hero, Vec2 place);

  std::vector<Road> roads;
  std::vector<Spot*> spots;
  std::vector<Threat> threats;
  Engine::Dict<int, double> sentAt;  // by hero
  double next = 0, worriedUntil = 0, castAt = 0, mayCallSince = 0;
  std::int64_t lives = 0;
};

}  // namespace Drevan
