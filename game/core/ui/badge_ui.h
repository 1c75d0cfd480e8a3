#pragma once

#include <functional>
#include <optional>

#include "game/core/ui/small_widgets.h"

namespace Drevan {

// What a badge shows. What isn't said stays as it is. A red dot is for what is free and ready, a pale one for shows and
// offers.
struct BadgeLook {
  std::optional<bool> dot, lock;
  bool isPale = false;

  const char* Picture() const { return isPale ? "icons/menu/badge_pale" : "icons/menu/badge_dot"; }
};

// What each kind of badge watches. The room that knows it adds its rule, and is asked once a frame at most, however
// many badges there are and however often something has changed. Without a rule nothing waits.
class Badges {
 public:
  using Rule = std::function<BadgeLook()>;
  static void Add(BadgeType type, Rule rule);
  static BadgeLook Ask(BadgeType type);
  static std::vector<BadgeType> Known();  // with a rule
};

// The dot on a button, tab or icon: something waits there.
class BadgeUI : public Engine::Component {
 public:
  Engine::Ref<Engine::Image> goIconNotice, goIconLock;
  BadgeType type = BadgeType::None;
  bool isFresh = false;  // looks again every `timeRefresh` seconds, also while it is hidden
  float timeRefresh = 1;

  void OnCreate() override;
  void OnEnable() override { HandleUpdateBadge(); }
  void OnDestroy() override;
  void OnLateUpdate() override;

  void HandleUpdateBadge() { isDue = true; }  // at the end of the frame
  void UpdateBadge(bool isShow);

 protected:
  virtual BadgeLook Look() { return Badges::Ask(type); }

 private:
  bool isDue = false;
};
COMPONENT(BadgeUI, goIconNotice, goIconLock, type, isFresh, timeRefresh)

}  // namespace Drevan
