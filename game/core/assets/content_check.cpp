#include "game/core/assets/content_check.h"

#include "game/core/base/text_format.h"
#include "game/core/text/localization.h"

namespace Drevan {

static std::vector<std::function<void(ContentCheck&)>>& Checks() {
  static std::vector<std::function<void(ContentCheck&)>> checks;
  return checks;
}

void ContentCheck::Add(std::function<void(ContentCheck&)> check) { Checks().push_back(std::move(check)); }

std::vector<std::string> ContentCheck::Run() {
  ContentCheck check;
  for (const auto& one : Checks()) {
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
