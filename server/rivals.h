#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "server/tables.h"

namespace Server {

// One line of a leaderboard, of whoever it is.
struct Line {
  std::int64_t score = 0;  // by which it stands where it stands
  int waves = 0;
  int avatar = 0, defensivePoint = 0;
  std::string name;
  std::vector<CorvelTournamentMode::HeroUseDefend> heroes;
};

// The other players of somebody who plays alone. They are the same people season after season, a little better each
// time; how they do in one follows from their seed, so nothing of it is kept.
class Rivals {
 public:
  enum class Mode { Tournament, Defense };
  struct Moment {
    Mode mode;
    Tables::Window season;
    std::int64_t now;
    int cupMap = 0;  // on which the season is played; 0: as the tables say
  };

  Rivals(const Tables& tables, int count, std::uint64_t seed);

  // Who has played by then, the best first.
  std::vector<Line> Board(const Moment& moment) const;
  // The best that each has done in the Cup: on all its maps before this season, and in it.
  std::vector<Line> HallOfFame(const Moment& moment) const;

 private:
  struct Person {
    std::string name;
    int avatar;
    std::vector<int> heroes;
    std::array<float, 5> neglect;  // levels that each hero is behind the best one
    int lamp;                      // that they guard once they have come far enough
    float talent, habit;           // how good they are, and how much they play: 0 to 1
  };
  Person MakePerson(std::uint64_t seed) const;
  std::string MakeName(std::uint64_t seed) const;
  // From 0 to 100: the best so far before a season, what one ends with, and what it has come to by now.
  float SkillBefore(std::size_t person, Mode mode, std::int64_t season) const;
  float SkillIn(std::size_t person, Mode mode, std::int64_t season) const;
  std::optional<float> SkillAt(std::size_t person, const Moment& moment) const;
  // Without a map it is a defence.
  Line MakeLine(const Person& person, float skill, std::optional<int> cupMap) const;
  std::optional<int> CupMapOf(const Moment& moment) const;

  const Tables& tables;
  const std::uint64_t seed;
  std::vector<Person> people;
};

}  // namespace Server
