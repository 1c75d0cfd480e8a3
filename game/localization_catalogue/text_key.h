#pragma once

#include "game/core/base/text_format.h"

namespace Drevan {

// A text by its sheet and key. Each sheet has a header of the same name with all of its keys:
//   #include "game/localization_catalogue/button.h"
//   L::button::btn_ok()                          the text in the player's language
//   L::popup::go_to_shop_question_txt("Gems")   with its places filled
struct TextKey {
  const char* sheet;
  const char* key;

  std::string operator()() const;
  template <class... Arguments>
  std::string operator()(const Arguments&... arguments) const {
    return Phrase((*this)(), arguments...);
  }
};

}  // namespace Drevan
