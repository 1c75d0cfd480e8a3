#pragma once

#include "engine/object/fields.h"
#include "engine/time/routine.h"

namespace Drevan {

// Brings the boss of a map into the battle, once: from the start, or with a certain wave, after a cut-scene for some.
class BossEntrance final : public Engine::Component {
 public:
  void OnStart() override;

 private:
  struct Way;
  static const Way* Find(int boss);
  Engine::Routine Enter(const Way& way);
};
COMPONENT(BossEntrance)

}  // namespace Drevan
