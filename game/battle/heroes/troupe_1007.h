#pragma once

#include "game/battle/units/hero_base.h"
#include "game/battle/units/rally_soldier.h"

namespace Drevan {

// After some time at rest a juggler may stamp his foot.
class Boredom {
 public:
  void Pass(Unit& unit, float deltaTime);
  static void Stamp(Unit& unit);  // the moment in the animation

 private:
  float time = 0;
};

// A copy of hero 1007: fights at a place beside him, and is gone after some seconds. It lives on without him.
class Hero1007Clone final : public RallySoldier {
 public:
  bool isPassive = false;  // of those whom his first passive skill brings

  struct Terms {
    int level = 1;
    float seconds = 0;          // of its life
    bool bringsOthers = false;  // by his first passive skill
  };
  void Appear(HeroBase& hero, const Terms& terms, Engine::Vec2 place);
  HeroBase* Hero() const { return hero.Get(); }
  bool BringsOthers() const { return terms.bringsOthers; }

  void Blow();
  void Burst();  // if he has learned that
  void MoveToPosDefault() override { Fighter::MoveToPosDefault(); }

  void OnCreate() override;
  void OnUpdate(float deltaTime) override;

 private:
  Engine::LifeRef<HeroBase> hero;
  Terms terms;
  Engine::Vec2 offset;  // of its place, from him
  double endsAt = 0;
  Boredom boredom;
};
COMPONENT_OF(Hero1007Clone, RallySoldier, isPassive)

// The copies of one hero, and the places that they keep to around him. One is taken by a copy as long as it lives, and
// by a ball as long as it flies.
class Troupe {
 public:
  explicit Troupe(HeroBase& hero) : hero(hero) {}

  int Count(bool passiveOnly = false) const;
  // A ball flies to the first free place, and somebody steps out of it. False when there is none.
  bool Throw(Engine::Vec2 from, float seconds, bool isPassive, Hero1007Clone::Terms terms);

  static Troupe& Of(const HeroBase& hero);

 private:
  struct Spot {
    Engine::Vec2 offset;
    Engine::LifeRef<Hero1007Clone> holder{};
    double ballUntil = 0;
    bool isPassive = false;
  };
  static bool IsFree(const Spot& spot);
  std::optional<Engine::Vec2> LandingFor(const Spot& spot) const;
  void Land(Spot& spot, Engine::Vec2 place, const Hero1007Clone::Terms& terms);

  HeroBase& hero;
  std::array<Spot, 5> spots{{{{-1.1f, 0.45f}}, {{1.1f, 0.45f}}, {{-1.1f, -0.45f}}, {{1.1f, -0.45f}}, {{0, -1}}}};
};

}  // namespace Drevan
