#pragma once

#include "game/core/resource_type.h"

namespace Drevan {

// One kind of what a player can hold, with a store for all of that kind.
class ResourceBase {
 public:
  explicit ResourceBase(ResourceType type) : type(type) {}
  virtual ~ResourceBase() = default;

  virtual void Clear() {}

  ResourceType type;
};
RECORD(ResourceBase, PROPERTY(type))

// Balances by currency. They never fall below 0, and each change is told as an event.
class Money : public ResourceBase {
 public:
  explicit Money(ResourceType type = ResourceType::Money) : ResourceBase(type) {}

  // An amount below 1 is refused and logged.
  void Add(int moneyType, std::int64_t value);
  void Sub(int moneyType, std::int64_t value);
  std::int64_t Get(int moneyType) const;
  void Clear() override { moneyDict.Clear(); }

  Engine::Dict<int, std::int64_t> moneyDict;

 private:
  bool IsAmount(std::int64_t value) const;
  void TellBalance(int moneyType, std::int64_t balance) const;
};

}  // namespace Drevan
