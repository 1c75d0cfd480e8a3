#include "game/localization_catalogue/text_key.h"

#include "game/core/text/localization.h"

namespace Drevan {

std::string TextKey::operator()() const { return Localization::Current().Get(sheet, key); }

}  // namespace Drevan
