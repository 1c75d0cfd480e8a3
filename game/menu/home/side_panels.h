#pragma once

#include "engine/widgets/controls.h"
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

// The board of gifts and offers: as high as its entries, as long as there is room. The button turns its pages.
class OffersColumn : public Engine::Component {
 public:
  Engine::Ref<Engine::ScrollView> offers;
  Engine::Ref<Engine::Button> more;
  Engine::Ref<Engine::Image> arrow;

  void OnCreate() override;
  void OnUpdate() override;

 private:
  bool IsAtEnd() const { return offers->ShareScrolled().y > 0.99f; }
  bool pointsUp = false;
};
COMPONENT(OffersColumn, offers, more, arrow)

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
