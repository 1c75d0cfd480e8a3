#include "wire/codec.h"

#include <stdexcept>

#include "engine/files/codec.h"

namespace CorvelSaveLoad {

std::string StringCompressor::CompressString(std::string_view text) { return Engine::Base64(Engine::Gzip(text)); }

std::string StringCompressor::DecompressString(std::string_view packed, std::size_t most) {
  std::optional<std::string> bytes = Engine::FromBase64(packed);
  if (!bytes) throw std::runtime_error("this isn't Base64");
  std::optional<std::string> text = Engine::Gunzip(*bytes, most);
  if (!text) throw std::runtime_error("this can't be unpacked");
  return *std::move(text);
}

}  // namespace CorvelSaveLoad

std::string SecurityHelper::HashHelper::HashSHA256(std::string_view text) { return Engine::Sha256Hex(text); }

std::string Wire::PlayerId(std::string_view token) {
  if (token.empty()) return "";
  std::string digits;
  for (char c : Engine::Sha256Hex("player" + std::string(token)).substr(0, 10))
    digits += char(c >= 'a' ? c - 'a' + 'A' : c);
  return digits;
}
