#pragma once

#include "game/battle/flow/tower_point_controller.h"
#include "game/battle/towers/building.h"

namespace Drevan {

// What a player can do in the running battle, at its prices and under its rules: for those who play without a hand on
// the screen. Each answers false, and changes nothing, when it can't be done now.
struct Orders {
  using Spot = TowerPointController;

  static std::vector<Spot*> Spots();  // in the order of the map's file
  static Building* TowerOn(const Spot& spot);
  static std::vector<int> Towers();  // that can be built in this stage's world

  static bool Build(Spot& spot, int towerId);
  static bool Raise(Spot& spot);
  static bool RaiseSkill(Spot& spot, BranchType branch);
  static bool Sell(Spot& spot);
  static bool Rally(Spot& spot, Engine::Vec2 place);

  static bool Call();  // the next wave
  static bool Move(int heroId, Engine::Vec2 place);
  static bool Cast(int heroId, Engine::Vec2 place);
};

}  // namespace Drevan
