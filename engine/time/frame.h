#pragma once

#include <cstdint>
#include <functional>

#include "engine/object/component.h"

namespace Engine {

// Game time follows the time scale and stands still at 0; real time always goes on.
class Time {
 public:
  static float Delta();
  static float RealDelta();
  static double Now();      // game seconds since the start
  static double RealNow();  // also counts while headless runs go faster than the clock
  static std::uint32_t Frame();
  static float Scale();
  static void SetScale(float scale);

  static constexpr float step = 0.02f;  // game seconds between two physics steps
  static constexpr float longest = 0.1f;
};

// Moments of a frame at which the rooms above the runtime's core do their work, in this order.
enum class Moment : std::uint8_t { Contacts, Input, Skeletons, Answers, Draw, EndOfFrame, Quit, count };

// The frame loop: who is called when, and when the dead are freed.
class Frame {
 public:
  // A world to run in: begins empty, and takes everything down with it.
  class World {
   public:
    World();
    ~World();
    World(const World&) = delete;
    World& operator=(const World&) = delete;
  };

  // One turn of the loop, so many real seconds after the last.
  static void Run(float realDelta);

  // Called at this moment of every frame as long as the world lives; `Contacts` in every physics step.
  static void At(Moment moment, std::function<void()> act);

  // All that lives hears OnQuit while everything still works. The loop then ends.
  static void Quit();
  static bool HasQuit();

 private:
  friend class Pool;
  friend class SceneObject;
  friend class Scenes;

  static void Join(Component& component);
  static void Leave(Component& component);
  static void FreeLater(Tracked& doomed);
  static void FreeGone();
  static void StartWaiting();
  static void Call(Moment moment);
};

}  // namespace Engine
