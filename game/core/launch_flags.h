#pragma once

namespace Drevan {

// What holds for the whole run of the program.
struct LaunchFlags {
  bool isInitAwake = false;       // the launch sequence has run
  bool isStart = false;           // the player is past the title screen
  bool isCheat = false;           // cheat tools, test hosts, and the clock from the device
  bool enableAdsInCheat = false;  // show adverts in cheat mode too, instead of granting their reward at once
  bool cheatNewDay = false;       // the next server time must not undo the day that was skipped

  static LaunchFlags& Current() {
    static LaunchFlags flags;
    return flags;
  }
};

}  // namespace Drevan
