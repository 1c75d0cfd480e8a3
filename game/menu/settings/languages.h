#pragma once

#include <string>
#include <vector>

// The languages that the game's texts are written in.
namespace Drevan::Languages {

// The complete ones, as Locale numbers them. All texts of each are looked at: who only asks for a choice says so.
std::vector<int> Offered(std::size_t most = 100);
inline bool HasChoice() { return Offered(2).size() > 1; }
std::string NativeName(const std::string& cultureInfo);  // what it calls itself
void Change(int language);                               // and begins the menus anew

}  // namespace Drevan::Languages
