/*
 * Wraps OpenSSL and zlib so that callers deal in strings only. The decoders return none for input
 * they can't accept, while SecretBytes throws. Sizes are handed to the libraries as int or uInt,
 * so inputs must fit these.
 */
#include "engine/files/codec.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <zlib.h>

namespace Engine {

namespace {

constexpr int gzipWindow = 15 + 16;  // the largest window, with a gzip header

}  // namespace

std::string Sha256Hex(std::string_view bytes) {
  static constexpr char digits[] = "0123456789abcdef";
  unsigned char hash[32];
  EVP_Digest(bytes.data(), bytes.size(), hash, nullptr, EVP_sha256(), nullptr);
  std::string text;
  // The high half comes first, and 32 bytes always give 64 characters.
  for (unsigned char byte : hash) text += digits[byte >> 4], text += digits[byte & 15];
  return text;
}

std::string Base64(std::string_view bytes) {
  // Three bytes become four characters, rounded up: 4 bytes need 8, and 9 with the zero that the
  // resize below cuts off.
  std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0');  // a closing zero is written too
  text.resize(std::size_t(EVP_EncodeBlock(Bytes(text), Bytes(bytes), int(bytes.size()))));
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  std::string dense;
  dense.reserve(text.size());
  for (char c : text)
    if (c != ' ' && c != '\t' && c != '\r' && c != '\n') dense += c;
  // For text of nothing but '=', npos + 1 wraps to 0 and all of it counts as padding, so "====" is
  // refused below.
  std::size_t padding = dense.size() - (dense.find_last_not_of('=') + 1);
  if (dense.size() % 4 != 0 || padding > 2 || dense.find('=') < dense.size() - padding) return std::nullopt;
  std::string bytes(dense.size() / 4 * 3, '\0');
  if (EVP_DecodeBlock(Bytes(bytes), Bytes(dense), int(dense.size())) < 0) return std::nullopt;
  // The decoder writes a zero byte for each padding character: "QQ==" gives 3 bytes, of which 1 is
  // kept.
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::string Gzip(std::string_view bytes) {
  z_stream stream{};
  deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzipWindow, 8, Z_DEFAULT_STRATEGY);
  // With room for the worst case, a single deflate call can finish the stream.
  std::string packed(deflateBound(&stream, bytes.size()), '\0');
  stream.next_in = const_cast<Bytef*>(Bytes(bytes));
  stream.avail_in = uInt(bytes.size());
  stream.next_out = Bytes(packed);
  stream.avail_out = uInt(packed.size());
  deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  return packed;
}

std::optional<std::string> Gunzip(std::string_view bytes, std::size_t most) {
  z_stream stream{};
  inflateInit2(&stream, gzipWindow);
  stream.next_in = const_cast<Bytef*>(Bytes(bytes));
  stream.avail_in = uInt(bytes.size());
  std::string text;
  int result = Z_OK;
  while (result == Z_OK && text.size() <= most) {
    std::size_t size = text.size();
    // One byte beyond `most` is enough to prove the text too long, so a small input can't claim
    // endless memory. For 100 bytes the buffer is 464, then 992.
    text.resize(std::min(most + 1, std::max<std::size_t>(4 * bytes.size(), 2 * size) + 64));
    stream.next_out = Bytes(text) + size;
    stream.avail_out = uInt(text.size() - size);
    result = inflate(&stream, Z_NO_FLUSH);
    text.resize(stream.total_out);
  }
  inflateEnd(&stream);
  if (result != Z_STREAM_END || text.size() > most) return std::nullopt;
  return text;
}

std::string SecretBytes(std::size_t count) {
  std::string bytes(count, '\0');
  // Failure must stop the caller, or it would go on with a string of zeros.
  if (RAND_bytes(Bytes(bytes), int(count)) != 1) throw std::runtime_error("the system gives no random bytes");
  return bytes;
}

}  // namespace Engine
