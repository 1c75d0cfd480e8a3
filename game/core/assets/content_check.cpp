#include "game/core/assets/content_check.h"

#include "game/core/base/text_format.h"
#include "game/core/text/localization.h"

namespace Drevan {

static std::vector<ContentCheck::Check>& Checks() {
  static std::vector<ContentCheck::Check> checks;
  return checks;
}

void ContentCheck::Add(Check check) {
  if (!std::ranges::count(Checks(), check)) Checks().push_back(check);
}

std::vector<std::string> ContentCheck::Run() {
  ContentCheck check;
  for (const Check one : Checks()) {
    try {
      one(check);
    } catch (const std::exception& error) {
      check.Fault(error.what());
    }
  }
  return std::move(check.faults);
}

void ContentCheck::NeedText(std::string_view sheet, std::string_view key, int arguments) {
  static Localization english;
  std::string text = english.Get(sheet, key);
  if (text.starts_with("#" + std::string(sheet) + "-")) {
    Fault("no text " + text.substr(1));
  } else if (!IsFormat(text, arguments)) {
    Fault(Format("text {0}-{1} has other places than the {2} that are filled: {3}", sheet, key, arguments, text));
  }
}

}  // namespace Drevan
