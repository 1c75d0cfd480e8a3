#include "engine/base/letters.h"

#include <climits>
#include <clocale>
#include <cwchar>
#include <cwctype>

namespace Engine {

static std::string EachLetter(std::string_view text, std::wint_t (*change)(std::wint_t)) {
  static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
  const locale_t before = uselocale(unicode);
  std::string changed;
  std::mbstate_t state{};
  while (!text.empty()) {
    wchar_t letter = 0;
    std::size_t length = std::mbrtowc(&letter, text.data(), text.size(), &state);
    if (length - 1 < text.size()) {
      char buffer[MB_LEN_MAX];
      changed.append(buffer, std::wcrtomb(buffer, wchar_t(change(std::wint_t(letter))), &state));
    } else {
      changed += text[0];  // no letter at all
      length = 1;
      state = {};
    }
    text.remove_prefix(length);
  }
  uselocale(before);
  return changed;
}

std::string ToUpper(std::string_view text) {
  std::string upper = EachLetter(text, std::towupper);
  for (std::size_t at = 0; (at = upper.find("ß", at)) != upper.npos;) upper.replace(at, 2, "SS");
  return upper;
}

std::string ToLower(std::string_view text) { return EachLetter(text, std::towlower); }

}  // namespace Engine
