#pragma once

#include <functional>

#include "engine/base/ref.h"
#include "game/data/ads.h"

namespace Engine {
class SceneObject;
}

namespace Drevan {

// How a screen asks for a show that pays:
//   AdRequest::Play(AdPlace::Stamina, this, [this](bool isEarned) { ... }, blockPanel.Get());
struct AdRequest {
  // `done` runs once, maybe before this returns, unless the asking one is gone by then; without an owner always. Only a
  // show that was seen to its end earns something. The blocker is switched on meanwhile. While another show runs, the
  // answer is no.
  static void Play(AdPlace place, const Engine::Tracked* owner, std::function<void(bool isEarned)> done,
                   Engine::SceneObject* blocker = nullptr);

  // Whether there is a show now, for offers that only appear when they can be kept.
  static bool CanPlay(AdPlace place);

  static constexpr const char* source = "watch_ads";  // of what a show paid, in reports; the placement is its id
  static const std::string& Placement(AdPlace place);
};

}  // namespace Drevan
