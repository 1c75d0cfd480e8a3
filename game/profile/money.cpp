#include "game/profile/money.h"

#include "engine/base/log.h"
#include "engine/events/events.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ports/online.h"

namespace Drevan {

RECORD_OF(Money, ResourceBase, PROPERTY(moneyDict))

std::int64_t Money::Get(int moneyType) const {
  const std::int64_t* balance = moneyDict.Find(moneyType);
  return balance ? *balance : 0;
}

bool Money::IsAmount(std::int64_t value) const {
  if (value < 1) Engine::Log::Info("value is negative " + std::to_string(value));
  return value >= 1;
}

void Money::Add(int moneyType, std::int64_t value) {
  if (!IsAmount(value)) return;
  constexpr std::int64_t most = std::numeric_limits<std::int64_t>::max() / 2;  // two of them can be added
  std::int64_t* balance = moneyDict.Find(moneyType);
  moneyDict[moneyType] = std::min(Get(moneyType) + std::min(value, most), most);
  if (balance) Engine::Events::Emit(GamePlayEvent::OnAddMoney(type, moneyType), value);
  TellBalance(moneyType, Get(moneyType));
}

void Money::Sub(int moneyType, std::int64_t value) {
  if (!IsAmount(value)) return;
  std::int64_t& balance = moneyDict[moneyType];
  if (balance >= 1) {
    balance = std::max<std::int64_t>(balance - value, 0);
    Engine::Events::Emit(GamePlayEvent::OnSubMoney(type, moneyType), value);
  }
  TellBalance(moneyType, Get(moneyType));
}

void Money::TellBalance(int moneyType, std::int64_t balance) const {
  if (type == ResourceType::Money) Port<Analytics>::Get().SetCurrency(moneyType, balance);
  Engine::Events::Emit(GamePlayEvent::OnMoneyChange(type, moneyType), balance);
}

}  // namespace Drevan
