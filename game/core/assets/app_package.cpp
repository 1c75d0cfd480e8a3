#include "game/core/assets/app_package.h"

#include <fstream>
#include <iterator>

namespace Drevan {

std::optional<std::string> AppPackage::Read(const std::filesystem::path& file) {
  std::ifstream stream(folder / file, std::ios::binary);
  if (!stream) return std::nullopt;
  return std::string(std::istreambuf_iterator(stream), {});
}

}  // namespace Drevan
