#pragma once

#include <regex>

#include "engine/time/frame.h"
#include "game/battle/units/unit.h"
#include "tests/game/battle/units/battle_world.h"

// What a card tells a player, and what happens. Each table of cards has a row for each skill, whose function lets it
// happen and answers with what it saw, in the order in which the card's numbers are read.
namespace Drevan {

// A number that was measured, and how far off that may be.
struct Measured {
  constexpr Measured(float value, float slack = 0) : value(value), slack(slack) {}
  constexpr Measured(int count) : Measured(float(count)) {}
  constexpr Measured(std::size_t count) : Measured(float(count)) {}
  float value, slack;
};
using Measures = std::vector<Measured>;

constexpr Measured unmeasured{-1};
constexpr Measured Percent(float share) { return {share * 100}; }
constexpr Measured InSeconds(float time) { return {time, 0.15f}; }  // it begins and ends with frames
// How often something happens that chance decides.
constexpr Measured Chance(std::size_t times, std::size_t tries) { return {100 * float(times) / float(tries), 7}; }

// The numbers in a card's text. Of "70/140/230" a player reads the one that shines.
inline std::vector<float> NumbersIn(const std::string& card) {
  const std::string shining = std::regex_replace(card, std::regex("<color='#ECA324'>"), "*");
  const std::string plain = std::regex_replace(shining, std::regex("<[^>]*>"), "");
  static const std::regex group(R"(\*?\d+(\.\d+)?(/\*?\d+(\.\d+)?)*)");
  std::vector<float> numbers;
  for (std::sregex_iterator one(plain.begin(), plain.end(), group), end; one != end; ++one) {
    const std::string found = one->str();
    const std::size_t star = found.find('*');
    numbers.push_back(std::stof(found.substr(star == found.npos ? 0 : star + 1)));
  }
  return numbers;
}

inline void ExpectSays(const std::string& card, const Measures& seen) {
  const std::vector<float> said = NumbersIn(card);
  ASSERT_EQ(said.size(), seen.size()) << card;
  for (std::size_t i = 0; i < said.size(); i++) {
    if (seen[i].value == unmeasured.value) continue;
    EXPECT_NEAR(seen[i].value, said[i], seen[i].slack + 0.006f * said[i]) << "number " << i + 1 << " of: " << card;
  }
}

// Sees all that hurts those whom it watches, but for the usual shots and blows, which are made too weak to count.
class Witness {
 public:
  struct Blow {
    double at;
    float damage;  // with all defences
    DamageInfo hit;
    const Dummy* victim;
  };
  std::vector<Blow> blows;

  template <class Victim>
  Victim& Watch(Victim& victim) {
    victim.onGetHurt.Add([this, &victim](const DamageInfo& hit) {
      if (const float damage = victim.TakeDamage(hit); damage > 0.5f)
        blows.push_back({Engine::Time::Now(), damage, hit, &victim});
    });
    return victim;
  }
  std::size_t CountOf(float damage) const { return std::size_t(std::ranges::count(blows, damage, &Blow::damage)); }
  const Blow& Hardest() const {
    static constexpr auto damage = &Blow::damage;
    return *std::ranges::max_element(blows, {}, damage);
  }
};

// Waits for something, and answers how many seconds that took; half a minute at most.
template <class Test>
float SecondsUntil(Test test) {
  constexpr float most = 30;
  const double from = Engine::Time::Now();
  while (!test() && Engine::Time::Now() - from < most) Engine::Frame::Run(0.02f);
  return float(Engine::Time::Now() - from);
}
// How long something holds, once it has begun.
template <class Test>
Measured Lasts(Test test) {
  SecondsUntil(test);
  return InSeconds(SecondsUntil([&] { return !test(); }));
}
inline Measured Lasts(const Dummy& unit, StatusType status) {
  return Lasts([&] { return unit.StatusController().ExistStatus(status); });
}

}  // namespace Drevan
