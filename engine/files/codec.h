#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

std::string Sha256Hex(std::string_view bytes);

std::string Base64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);  // white space is fine

std::string Gzip(std::string_view bytes);
// None when it is no gzip stream, ends early or unpacks to more than `most` bytes.
std::optional<std::string> Gunzip(std::string_view bytes, std::size_t most);

// For keys and ids that nobody may guess; the game's own chance comes from Random.
std::string SecretBytes(std::size_t count);

// A text as libraries want it.
inline auto Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
inline auto Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

}  // namespace Engine
