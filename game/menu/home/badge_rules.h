#pragma once

namespace Drevan {

// What home, the shop, the summons and the hero room have waiting.
void AddBadgeRules();

}  // namespace Drevan
