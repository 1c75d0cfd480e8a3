#pragma once

#include "engine/object/component.h"

namespace Drevan {

// Buys meals as somebody does who plans: one after the other, whenever there is the gold for the next. Added to a
// running battle's object.
class MealPlayer final : public Engine::Component {
 public:
  std::vector<int> plan{7001, 7006, 7002, 7001, 7004};  // again and again

  void OnUpdate() override;

 private:
  std::size_t next = 0;
};

}  // namespace Drevan
