#pragma once

#include <functional>

#include "game/core/battle_entry.h"
#include "game/core/ui/screen.h"

namespace Engine {
class SceneObject;
}

namespace Drevan {

// Back to the menus. They open again what the play mode says; `then` runs once they are there.
void LeaveBattle(PlayMode playMode, std::function<void()> then = nullptr);

// Those who leave do so loudly: all buttons of such a window are written in capitals.
void WriteButtonsInCapitals(Engine::SceneObject& window);

// A battle's result has closed: time goes on.
void GoOnAfterResult();
// To a screen of the menus, which opens over home.
void LeaveBattleTo(const AnyScreen& screen,
                   std::shared_ptr<Corvel::UIFramework::IScreenProperties> properties = nullptr);
template <class TProps>
void LeaveBattleTo(const Screen<TProps>& screen, std::type_identity_t<TProps> with) {
  using Properties = Corvel::UIFramework::PropertiesOf<TProps>;
  LeaveBattleTo(screen, std::make_shared<Properties>(std::move(with)));
}

}  // namespace Drevan
