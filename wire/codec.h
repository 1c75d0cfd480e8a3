#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// How texts travel between the game and its servers.
namespace CorvelSaveLoad {

struct StringCompressor {
  static constexpr std::size_t longest = 16 << 20;  // bytes, unpacked

  static std::string CompressString(std::string_view text);
  // Throws on what isn't a packed text, or unpacks to more than `most` bytes.
  static std::string DecompressString(std::string_view packed, std::size_t most = longest);
};

}  // namespace CorvelSaveLoad

namespace CorvelLog {
using CorvelSaveLoad::StringCompressor;
}

namespace SecurityHelper {

struct HashHelper {
  static std::string HashSHA256(std::string_view text);  // 64 lower-case hexadecimal digits
};

}  // namespace SecurityHelper

namespace Wire {

// What a player may show of the login: short, and nobody gets from it to the token.
std::string PlayerId(std::string_view token);

}  // namespace Wire
