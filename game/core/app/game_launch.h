#pragma once

#include <functional>
#include <string>

#include "game/core/services/singleton.h"

namespace Drevan {

// Starts the program. It stands in the title scene: the first time it wakes, the services start one after the other;
// each time, the first screen opens. Rooms add their own steps when they are installed.
class GameLaunch : public Engine::Component {
 public:
  // When things start. What comes after `Ads` has a frame of its own.
  struct Order {
    enum : int {
      Settings = 10,
      Hubs = 20,
      Texts = 30,
      Screens = 40,
      Analytics = 50,
      Social = 60,
      Toasts = 70,
      Stamina = 80,
      Ads = 90,
      Rating = 100,
      Purchases = 110,
      LiveEvents = 120,
      Session = 130,
    };
  };
  // One that fails costs a line in the log and never the start. A step of the same name takes the other's place.
  static void AddStep(int order, const std::string& name, std::function<void()> act);
  // The same, so many seconds after its turn.
  static void AddLateStep(int order, const std::string& name, float delay, std::function<void()> act);
  // Whenever the title scene has started, before its first screen opens.
  static void AddStart(const std::string& name, std::function<void()> act);

  static bool GetCheat();
  static void SetCheat(bool unlockCheat);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Engine::Routine Init();
  static void StartScene();
  static void SetupServerInfo(int code, std::int64_t milliseconds);
};

}  // namespace Drevan
