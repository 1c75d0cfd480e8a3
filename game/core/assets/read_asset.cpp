#include "game/core/assets/read_asset.h"

#include <fstream>
#include <iterator>

#include "engine/assets/assets.h"

namespace Drevan {

std::optional<std::string> ReadAsset(std::string_view path, std::string_view ending) {
  std::filesystem::path file = Engine::Assets::Find(path, ending);
  std::ifstream stream(file, std::ios::binary);
  if (file.empty() || !stream) return std::nullopt;
  return std::string(std::istreambuf_iterator(stream), {});
}

}  // namespace Drevan
