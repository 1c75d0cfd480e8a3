#include "engine/services/pointers.h"

#include <cstdint>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <string>

namespace Engine {

// The lowest bits of a line like "B: REL=1943"; larger sets begin with their highest word.
static std::uint64_t Bits(std::string_view device, std::string_view name) {
  const std::size_t at = device.find(name);
  if (at == device.npos) return 0;
  const std::string_view line = device.substr(at, device.find('\n', at) - at);
  return std::strtoull(std::string(line.substr(line.find_last_of(" =") + 1)).c_str(), nullptr, 16);
}

bool HasOnlyTouchScreen(std::string_view devices) {
  constexpr std::uint64_t pointer = 1, direct = 2, across = 1, along = 2, finger = std::uint64_t(1) << 53;
  bool hasScreen = false;
  while (!devices.empty()) {
    const std::size_t end = std::min(devices.find("\n\n"), devices.size());
    const std::string_view device = devices.substr(0, end);
    devices.remove_prefix(std::min(end + 2, devices.size()));
    const std::uint64_t kind = Bits(device, "B: PROP="), moves = Bits(device, "B: REL=");
    if ((kind & pointer) || ((moves & across) && (moves & along))) return false;
    hasScreen |= (kind & direct) && (Bits(device, "B: ABS=") & finger);
  }
  return hasScreen;
}

bool HasOnlyTouchScreen() {
  std::ifstream list("/proc/bus/input/devices");
  return HasOnlyTouchScreen(std::string(std::istreambuf_iterator<char>(list), {}));
}

}  // namespace Engine
