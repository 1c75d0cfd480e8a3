#pragma once

#include <string>

namespace Drevan::Ultilities {

// The screen of the offer or event that sells a hero just now; empty without one.
std::string GetBundleUnlockHero(int heroId);

}  // namespace Drevan::Ultilities
