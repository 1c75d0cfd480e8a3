#pragma once

#include "game/battle/flow/tap_target.h"
#include "game/battle/units/unit.h"

namespace Drevan {

// Something that stands on a map and takes part in the battle, on neither side. All that it does is one routine, which
// begins with the first wave and ends with the map. Each kind is a template among the maps', named after its id and
// with the tag "environment_unit".
class MapObject : public Unit, public TapTarget {
 public:
  static const Engine::Name tag;
  static bool Did(const Unit* creator) { return creator && creator->Object().tag == tag; }

  // What its map's file says of it.
  std::vector<Engine::Vec2> way;  // where it goes, or where somebody comes out of it
  std::string mode;

  virtual bool NeedsWay() const { return false; }

  // The player wants something of it. False: there is nothing now.
  virtual bool Tap() { return false; }
  bool OnTapped(CameraController&) final { return Tap(); }

  void Remove() override {}
  void OnUpdate(float /*deltaTime*/) override {}
  void OnCreate() override;
  void OnStart() override;

 protected:
  virtual Engine::Routine Live() = 0;
  virtual bool WaitsForWave() const { return true; }  // else it begins with the map

  Engine::Skeleton& Figure() const { return *Get<Engine::Skeleton>(); }
  static Engine::Routine FirstWave();  // until it is called
  // Coins fly from there to the counter, and are gold when they arrive.
  Engine::Routine PayGold(int gold, Engine::Vec2 from) const;

 private:
  Engine::Routine LiveFromFirstWave();
};
COMPONENT(MapObject, way, mode)

}  // namespace Drevan
