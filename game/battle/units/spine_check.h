#pragma once

#include <string_view>

namespace Drevan {

class ContentCheck;
struct SpineKind;

// Names what a kind of unit asks its skeleton for in vain: animations, and the moments in them that it waits for.
void CheckSpine(ContentCheck& check, std::string_view skeleton, const SpineKind& kind);

}  // namespace Drevan
