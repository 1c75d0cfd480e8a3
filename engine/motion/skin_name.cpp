#include "engine/motion/skin_name.h"

namespace Engine {

std::optional<SkinnedName> SkinnedName::Parse(std::string_view name) {
  const auto isDigit = [&](std::size_t at) { return at < name.size() && name[at] >= '0' && name[at] <= '9'; };
  const std::size_t start = name.rfind('/') + 1;
  std::size_t end = start;
  while (isDigit(end)) end++;
  std::size_t at = end;
  if (name.substr(at).starts_with("_skin")) at += 5;
  if (end == start || !name.substr(at).starts_with("_0") || !isDigit(at + 2)) return std::nullopt;
  const std::string_view rest = name.substr(at + 3);
  if (!rest.empty() && rest[0] != '_') return std::nullopt;
  return SkinnedName{std::string(name.substr(0, end)).append(rest), std::string(name.substr(start, end - start)),
                     name[at + 2] - '0'};
}

}  // namespace Engine
