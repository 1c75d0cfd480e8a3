#pragma once

#include <string>

#include "engine/draw/colour.h"
#include "engine/record/record.h"

// Texts, colours and figures that follow from an id. Rooms that know more than ids add to it in headers of their own.
namespace Drevan::Ultilities {

std::string GetNameHero(int heroId);
std::string GetTagHero(int heroId);
std::string GetHeroStory(int heroId);
std::string GetHeroDescSkill(int heroId, int skillId);
std::string GetHeroSkillName(int heroId, int skillId);
std::string GetNameSkin(int skinId);  // in capitals
std::string GetRarity(int rarity);
int GetSpellIdFamily(int spellId);  // variants of a spell have one more digit: 40052 belongs to 4005
std::string GetNameSpell(int spellId);
std::string GetDescSpellSkillActive(int spellId);
std::string GetDescSpellSkillPassive(int spellId);
std::string GetNameCurrency(int typeCurrency);
std::string CalculateTooltipTutorial(int tutorialId);

// The text whose key ends in the value's name.
std::string GetNamed(const char* sheet, const char* keyBegin, std::string_view name);
template <class HeroClasses>
std::string GetHeroClasses(HeroClasses classes) {
  return GetNamed("heroes", "hero_class_", Engine::NameOf(classes));
}
template <class RPGStatType>
std::string GetNameStat(RPGStatType type) {
  return GetNamed("gameplay", "name_", Engine::NameOf(type));
}

// As the theme shows it. Fully transparent black for what isn't there.
Engine::Colour GetColorFromHtmlString(std::string_view hex);
Engine::Colour GetTextColorHeroClasses(int classes);
Engine::Colour GetColorRarity(int rarity);

int GetRarityMoney(int moneyType);
int GetRankTournamentId(int rank);  // the medal of a season's rank; -1: none

// 1.05B, 2.99M; cut, never rounded.
std::string FormatCurrence(float currency);

std::string GetDeviceUniqueIdentifier();

// Asks whether the player is banned, when somebody is logged in.
void GetBanInfo();

}  // namespace Drevan::Ultilities

namespace Drevan {

// A number as short as a narrow button wants it: 999, 1K, 1M.
struct BigNumberDisplay {
  int Value = 0;
  std::string ConvertToString() const;
};

}  // namespace Drevan
