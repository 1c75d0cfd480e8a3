#pragma once

#include "engine/contacts/collider.h"
#include "game/battle/units/status/status_over_time.h"

namespace Drevan {

class Dummy;

struct DataDump {
  float damage = 0, interval = 1;  // of a tick
  bool isShareOfHealth = false;    // the damage is a part of all the health that the unit can have
  DamageType damageType = DamageType::Physical;
  float lifeTime = StatusOverTimeConfig::forever;  // on who stays
  float duration = 0;                              // how long it lasts on who has left
  std::vector<EffectOnType> effectOnType{};        // the first that fits decides; None: nobody else
};

// Ground that burns or poisons: whoever stands on it carries the status, and a last one for a while after leaving it.
class Dump : public Engine::Component {
 public:
  using Make = std::shared_ptr<StatusOverTime> (*)(const StatusOverTimeConfig& config);
  template <class Status>
  void InitDump(const DataDump& dataDump, Unit& creator) {
    Init(dataDump, creator, [](const StatusOverTimeConfig& config) -> std::shared_ptr<StatusOverTime> {
      return std::make_shared<Status>(config);
    });
  }
  // The area ends: all on it have left it.
  void ClearTarget();

  void OnContactEnter(Engine::Collider& own, Engine::Collider& other) override;
  void OnContactLeave(Engine::Collider& own, Engine::Collider& other) override;
  void OnDisable() override;

 private:
  struct Inside {
    Engine::LifeRef<Dummy> unit;
    std::weak_ptr<StatusOverTime> status;
  };
  void Init(const DataDump& dataDump, Unit& creator, Make make);
  bool Affects(const Dummy& unit) const;
  std::shared_ptr<StatusOverTime> Give(Dummy& unit, float lifeTime) const;
  void Leave(const Inside& one) const;

  DataDump data;
  Engine::LifeRef<Unit> creator;
  Make make = nullptr;
  std::vector<Inside> inside;
};
COMPONENT(Dump)

}  // namespace Drevan
