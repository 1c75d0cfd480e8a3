#pragma once

#include "engine/widgets/scroll_view.h"

// Small things that stand beside the home screen's counters.
namespace Drevan {

// A panel that a touch outside its background closes.
class MoreStarController : public Engine::Component {
 public:
  Engine::Ref<Engine::Widget> bgr;
  void OnUpdate() override;
};
COMPONENT(MoreStarController, bgr)

// Gifts and offers. An arrow below says that there are more of them.
class OffersColumn : public Engine::Component {
 public:
  Engine::Ref<Engine::ScrollView> offers;
  Engine::Ref<Engine::Image> more;
  void OnUpdate() override;
};
COMPONENT(OffersColumn, offers, more)

// Says on its label when the next point of stamina comes; nothing while none is missing.
class StaminaClock : public Engine::Component {
 public:
  void OnEnable() override { shown = -1; }
  void OnUpdate() override;

 private:
  std::int64_t shown = -1;  // seconds
};
COMPONENT(StaminaClock)

}  // namespace Drevan
