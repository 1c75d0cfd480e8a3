#pragma once

namespace Drevan {

// What a battle's report says of a tower. Towers are units that have this as well.
class TowerReport {
 public:
  struct Levels {
    int tower, skill1, skill2;  // 0 for a skill that isn't there
  };
  virtual ~TowerReport() = default;
  virtual Levels GetLevels() const = 0;
};

}  // namespace Drevan
