#pragma once

namespace Drevan {

// What a battle's report says of a tower, and what enemies do to it. Towers are units that have this as well.
class TowerReport {
 public:
  struct Levels {
    int tower, skill1, skill2;  // 0 for a skill that isn't there
  };
  virtual ~TowerReport() = default;
  virtual Levels GetLevels() const = 0;

  virtual bool CanBeStunned() const = 0;
  virtual void SetStunInSecond(float seconds) = 0;  // it does nothing for so many game seconds
};

}  // namespace Drevan
