#include "game/core/events/game_play_event.h"

#include "game/core/base/text_format.h"

namespace Drevan {

static Engine::Name MoneyEvent(std::string_view pattern, ResourceType type, int moneyType) {
  static std::map<std::tuple<std::string_view, ResourceType, int>, Engine::Name> names;
  Engine::Name& name = names[{pattern, type, moneyType}];
  if (!name) name = Format(pattern, Engine::NameOf(type), moneyType);
  return name;
}

Engine::Name GamePlayEvent::OnMoneyChange(ResourceType type, int moneyType) {
  return MoneyEvent("OnMoneyChange_{0}_{1}", type, moneyType);
}

Engine::Name GamePlayEvent::OnAddMoney(ResourceType type, int moneyType) {
  return MoneyEvent("OnAddMoney{0}_{1}", type, moneyType);
}

Engine::Name GamePlayEvent::OnSubMoney(ResourceType type, int moneyType) {
  return MoneyEvent("OnSubMoney{0}_{1}", type, moneyType);
}

Engine::Signal<>& GamePlayEvent::onCallWaveSpecial() {
  static Engine::Signal<>& special = *new Engine::Signal<>;
  return special;
}

}  // namespace Drevan
