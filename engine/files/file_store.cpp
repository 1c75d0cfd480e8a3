/*
 * Keeps named texts in memory and saves them as one encrypted file. Load checks the sum, then the
 * version, then lets Open decrypt and fill the values; Save derives the key, and Seal builds the
 * whole file anew. Load must come before Save. The derived key stays in memory with its password
 * and salt, so saving again with the same password skips the slow derivation, and isChanged lets
 * Save skip needless writing.
 */
#include "engine/files/file_store.h"

#include <openssl/evp.h>

#include <fstream>

#include "engine/base/log.h"
#include "engine/files/codec.h"

namespace Engine {

namespace {

// A file is: mark, salt, nonce, encrypted values, tag, sum of all this. The values are name, text, name, text, each
// after its size. The sum tells a damaged file from one with another password; the first version had none. Later ones
// keep the mark and the sum where they are: by these an older program knows what it can't read.
constexpr std::string_view mark("STORE\0\0\2", 8), firstMark("STORE\0\0\1", 8);  // the last byte is the version
// The sum is SHA-256 in hex, hence 64 characters.
constexpr std::size_t sumSize = 64;
constexpr std::size_t saltSize = 16, nonceSize = 12, headSize = mark.size() + saltSize + nonceSize, tagSize = 16;
constexpr std::size_t keySize = 32;

void Append(std::string& bytes, std::string_view text) {
  // The size goes in as four bytes, lowest first: 258 is 2, 1, 0, 0. A text must therefore stay
  // below 4 GiB.
  for (int i = 0; i < 4; i++) bytes += char(text.size() >> (8 * i));
  bytes += text;
}

// Needs a whole entry at the front, which Open ensures by checking the tag first. The result
// points into the caller's bytes and lives no longer than they do.
std::string_view Take(std::string_view& bytes) {
  std::size_t size = 0;
  for (std::size_t i = 0; i < 4; i++) size |= std::size_t(std::uint8_t(bytes.at(i))) << (8 * i);
  std::string_view text = bytes.substr(4, size);
  bytes.remove_prefix(4 + size);
  return text;
}

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype([](EVP_CIPHER_CTX* cipher) { EVP_CIPHER_CTX_free(cipher); })>;

}  // namespace

void FileStore::Derive(std::string_view password, std::string_view salt) {
  if (key.password == password && key.salt == salt && !key.bytes.empty()) return;
  // A long random key can't be guessed, so only what people choose is made slow to try.
  int rounds = password.size() < 2 * keySize ? 100'000 : 1;
  key = {std::string(password), std::string(salt), std::string(keySize, '\0')};
  PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), Bytes(salt), int(salt.size()), rounds, EVP_sha256(),
                    int(keySize), Bytes(key.bytes));
}

std::string FileStore::Seal() const {
  std::size_t size = headSize + tagSize + sumSize;
  for (auto& [name, text] : values) size += 8 + name.size() + text.size();
  std::string sealed;
  sealed.reserve(size);
  // GCM must never see the same nonce twice under one key, and the key stays the same from save to
  // save, so each Seal draws a new one.
  sealed.append(mark).append(key.salt).append(SecretBytes(nonceSize));
  for (auto& [name, text] : values) Append(sealed, name), Append(sealed, text);

  Cipher cipher(EVP_CIPHER_CTX_new());
  int written = 0;
  // Taken after the last Append, as growth could move the bytes. The values are encrypted in
  // place, since GCM output is as long as its input.
  unsigned char *head = Bytes(sealed), *body = head + headSize, tag[tagSize];
  EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(key.bytes), body - nonceSize);
  // Without an output buffer the head is only authenticated: it stays readable, but a changed mark
  // or salt fails the tag.
  EVP_EncryptUpdate(cipher.get(), nullptr, &written, head, int(headSize));
  EVP_EncryptUpdate(cipher.get(), body, &written, body, int(sealed.size() - headSize));
  EVP_EncryptFinal_ex(cipher.get(), body, &written);
  EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, int(tagSize), tag);
  sealed.append(reinterpret_cast<char*>(tag), tagSize);
  return sealed += Sha256Hex(sealed);
}

// Expects the bytes without their sum and at least a head and a tag long, or the sizes below would
// wrap. A failed try leaves the store empty.
bool FileStore::Open(std::string_view sealed, std::string_view password) {
  values.clear();
  Derive(password, sealed.substr(mark.size(), saltSize));
  std::string tag(sealed.substr(sealed.size() - tagSize));
  std::string body(sealed.size() - headSize - tagSize, '\0');

  Cipher cipher(EVP_CIPHER_CTX_new());
  int written = 0;
  EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(key.bytes), Bytes(sealed) + headSize - nonceSize);
  EVP_DecryptUpdate(cipher.get(), nullptr, &written, Bytes(sealed), int(headSize));
  EVP_DecryptUpdate(cipher.get(), Bytes(body), &written, Bytes(sealed) + headSize, int(body.size()));
  EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, int(tagSize), tag.data());
  // Only now is it known that key and bytes belong together, so the values are not read before
  // this.
  if (EVP_DecryptFinal_ex(cipher.get(), Bytes(body), &written) != 1) return false;

  for (std::string_view rest = body; !rest.empty();) {
    // Taken in its own statement: as two arguments of one call, name and text could be read in
    // either order.
    std::string_view name = Take(rest);
    values.emplace(name, Take(rest));
  }
  return true;
}

std::string FileStore::AnyIn(const std::filesystem::path& folder) {
  if (!std::filesystem::exists(folder)) return "";
  for (const auto& entry : std::filesystem::directory_iterator(folder)) {
    std::string name = entry.path().filename(), start(5, '\0');
    if (!entry.is_regular_file() || name.find(".damaged-") != name.npos) continue;
    std::ifstream file(entry.path(), std::ios::binary);
    if (!file) throw std::runtime_error(entry.path().string() + " can't be read");
    file.read(start.data(), 5);
    // Five bytes stop short of the version, so files of every version match. A shorter file leaves
    // zeros in `start` and doesn't.
    if (mark.starts_with(start)) return name;
  }
  return "";
}

LoadResult FileStore::Load(std::string_view password, const std::function<bool()>& isSound, std::string_view earlier) {
  LoadResult found = file.Read([&](std::string_view sealed) {
    const bool hasSum = sealed.size() > mark.size() + sumSize && sealed.starts_with(mark.substr(0, mark.size() - 1)) &&
                        sealed[mark.size() - 1] >= mark.back();
    if (hasSum) {
      std::string_view sum = sealed.substr(sealed.size() - sumSize);
      sealed.remove_suffix(sumSize);
      // Before the version is looked at, so a damaged file is reported as damaged and not as a
      // later one.
      if (Sha256Hex(sealed) != sum) return false;
      if (!sealed.starts_with(mark)) throw LaterFile(path.string() + " was saved by a later version. Start that one");
    }
    if (sealed.size() < headSize + tagSize || !(hasSum || sealed.starts_with(firstMark))) return false;
    bool isOpen = Open(sealed, password) || (!earlier.empty() && Open(sealed, earlier));
    // With the sum right the file is whole, so only the password can be at fault. A first version
    // file has no sum to tell, and just counts as unreadable.
    if (!isOpen && hasSum) throw WrongPassword(path.string() + " was saved with another password");
    return isOpen && (!isSound || isSound());
  });
  if (found == LoadResult::New || found == LoadResult::Lost) values.clear();
  isLoaded = true;
  // Anything but a plain load leaves the store to be written by the next Save.
  isChanged = found != LoadResult::Loaded;
  return found;
}

std::string_view FileStore::Get(std::string_view name) const {
  // An unknown name and an empty text look the same to the caller. The view ends when that value
  // is replaced or removed.
  auto found = values.find(name);
  return found == values.end() ? std::string_view() : found->second;
}

void FileStore::Put(std::string_view name, std::string text) {
  auto found = values.find(name);
  if (found == values.end()) {
    values.emplace(name, std::move(text));
  } else if (found->second != text) {
    found->second = std::move(text);
  } else {
    // An equal text doesn't count as a change, so Save has nothing to write for it.
    return;
  }
  isChanged = true;
}

void FileStore::Remove(std::string_view name) {
  auto found = values.find(name);
  if (found == values.end()) return;
  values.erase(found);
  isChanged = true;
}

void FileStore::Save(std::string_view password) {
  if (!isLoaded) throw std::logic_error("a store is saved before it was loaded");
  // A file opened with the earlier password is written again even if no value changed, because the
  // key still carries that password.
  if (!isChanged && key.password == password) return;
  // The salt is kept once there is one; a new one would force the slow derivation at each save.
  Derive(password, key.salt.empty() ? SecretBytes(saltSize) : key.salt);
  file.Write(Seal());
  isChanged = false;
}

void FileStore::Delete() {
  file.Delete();
  values.clear();
  // So a Save with the same password doesn't bring the file back until something is put in.
  isChanged = false;
}

}  // namespace Engine
