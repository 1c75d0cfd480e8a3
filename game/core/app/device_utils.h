#pragma once

namespace Drevan {

// How the player's settings reach the device.
struct DeviceUtils {
  // 0 to 2. A window keeps its size, which on a desktop is the player's own choice.
  static void SetUpQualityLevel(int quality);
  static int QualityLevel();  // at 0 whatever only pleases is left out
  static bool IsLowEndDevice();
};

struct GameSettings {
  static void InitSoundSettings();
};

}  // namespace Drevan
