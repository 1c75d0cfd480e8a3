#include "game/core/app/device_utils.h"

#include "engine/base/log.h"
#include "engine/draw/window.h"
#include "engine/effects/running.h"
#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "engine/sound/sound.h"
#include "game/core/ports/player_state.h"

namespace Drevan {

static int level = 1;

void DeviceUtils::SetUpQualityLevel(int quality) {
  Engine::Log::Info("Current quality: " + std::to_string(quality));
  if (quality < 0 || quality > 2) return;
  level = quality;
  Engine::Effects::Running::isSparse = level < 2;
  Engine::Window* window = Engine::Window::Get();
  if (!window) return;
  constexpr int mostLines[] = {720, 1080, 0};
  window->SetMostLines(mostLines[level]);
  static bool isFirstSetup = true;  // later the player may have chosen otherwise
  if (std::exchange(isFirstSetup, false)) window->SetFullScreen(true);
}

int DeviceUtils::QualityLevel() { return level; }

bool DeviceUtils::IsLowEndDevice() {
  const Engine::DeviceService::Facts& facts = Engine::Platform::Current().device->facts;
  Engine::Log::Info("RAM: " + std::to_string(facts.systemMemory));
  Engine::Log::Info("GPU: " + std::to_string(facts.graphicsMemory));
  return facts.graphicsMemory < 750;
}

void GameSettings::InitSoundSettings() {
  constexpr float off = 0.001f;
  PlayerState& player = Port<PlayerState>::Get();
  Engine::Sound::SetMusicVolume(player.Music() ? 1 : off);
  Engine::Sound::SetSoundVolume(player.Sound() ? 1 : off);
}

}  // namespace Drevan
