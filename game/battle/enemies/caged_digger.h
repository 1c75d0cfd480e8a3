#pragma once

#include "engine/object/fields.h"

namespace Drevan {

// A digger in a cage beside the road. With a certain wave it breaks out, digs in, and comes back as one more enemy.
class CagedDigger final : public Engine::Component {
 public:
  static constexpr int id = 3029, line = 2;  // whom it becomes, and where he walks

  void OnEnable() override;

 private:
  Engine::Routine BreakOut();
};
COMPONENT(CagedDigger)

}  // namespace Drevan
