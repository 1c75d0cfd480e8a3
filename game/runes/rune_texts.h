#pragma once

#include <string>

#include "game/data/inventory.h"

// What runes do, in words.
namespace Drevan::RuneTexts {

std::string Power(int kind, const RuneStatBase& row);
std::string OfSet(int kind, int pieces);

}  // namespace Drevan::RuneTexts
