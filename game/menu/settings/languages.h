#pragma once

#include <string>
#include <vector>

// The languages that the game's texts are written in.
namespace Drevan::Languages {

std::vector<int> Offered();                              // as Locale numbers them
std::string NativeName(const std::string& cultureInfo);  // what it calls itself
void Change(int language);                               // and begins the menus anew

}  // namespace Drevan::Languages
