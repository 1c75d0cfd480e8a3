#include "game/core/base/short_id.h"

#include <random>

#include "engine/base/random.h"
#include "game/core/base/text_format.h"

namespace Drevan {

static const std::string letters = "abcdefghjlkmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXY";

static std::string pool = letters;
static Engine::Random source{std::random_device()()};

std::string ShortId::Generate(bool useNumbers, bool useSpecial) {
  return Generate(useNumbers, useSpecial, source.Int(7, 15));
}

std::string ShortId::Generate(bool useNumbers, bool useSpecial, int length) {
  if (length < 7)
    throw std::invalid_argument(Format("The specified length of {0} is less than the lower limit of 7.", length));
  std::string characters = pool;
  if (useNumbers) characters += "0123456789";
  if (useSpecial) characters += "-_";
  std::string id;
  while (length-- > 0) id += characters[std::size_t(source.Int(0, int(characters.size())))];
  return id;
}

void ShortId::SetCharacters(const std::string& characters) {
  std::string kept = characters;
  std::erase_if(kept, [](unsigned char c) { return std::isspace(c); });
  if (kept.empty()) throw std::invalid_argument("The replacement characters must not be null or empty.");
  if (kept.size() < 20)
    throw std::invalid_argument(
        "The replacement characters must be at least 20 letters in length and without whitespace.");
  pool = kept;
}

void ShortId::SetSeed(int seed) { source.Seed(std::uint64_t(seed)); }

void ShortId::Reset() {
  source.Seed(std::random_device()());
  pool = letters;
}

}  // namespace Drevan
