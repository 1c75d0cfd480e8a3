#include "game/core/utilities/ultilities.h"

#include "engine/draw/graphics.h"
#include "engine/events/events.h"
#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ports/online.h"
#include "game/core/ports/player_state.h"
#include "game/core/text/localization.h"
#include "game/core/ui/screen_ids.h"
#include "game/core/ui/ui_frame.h"

namespace Drevan {

template <class... Ids>
static std::string Text(const char* sheet, const char* key, Ids... ids) {
  return Localization::Current().Get(sheet, Format(key, ids...));
}

namespace Ultilities {

std::string GetNameHero(int heroId) { return Text("heroes", "hero_name_{0}", heroId); }
std::string GetTagHero(int heroId) { return Text("heroes", "hero_tag_{0}", heroId); }
std::string GetHeroStory(int heroId) { return Text("heroes", "hero_story_{0}", heroId); }
std::string GetHeroDescSkill(int heroId, int skillId) {
  return Text("heroes", "hero_skill{0}_des_{1}", heroId, skillId);
}
std::string GetHeroSkillName(int heroId, int skillId) {
  return Text("heroes", "hero_nameskill{0}_{1}", heroId, skillId);
}
std::string GetNameSkin(int skinId) { return Text("skin", "skin_name_{0}", skinId); }
std::string GetRarity(int rarity) { return Text("gameplay", "rarity_{0}", rarity); }
int GetSpellIdFamily(int spellId) { return spellId < 40000 ? spellId : spellId / 10; }
std::string GetNameSpell(int spellId) { return Text("spell", "spell_name_{0}", GetSpellIdFamily(spellId)); }
std::string GetDescSpellSkillActive(int spellId) {
  return Text("spell", "active_description_{0}", GetSpellIdFamily(spellId));
}
std::string GetDescSpellSkillPassive(int spellId) {
  return Text("spell", "passive_description_{0}", GetSpellIdFamily(spellId));
}
std::string GetNameCurrency(int typeCurrency) { return Text("currency_type", "currency_{0}", typeCurrency); }
std::string CalculateTooltipTutorial(int tutorialId) { return Text("tutorial", "tool_tip_{0}", tutorialId); }

std::string GetNamed(const char* sheet, const char* keyBegin, std::string_view name) {
  return Text(sheet, (keyBegin + ToLower(name)).c_str());
}

Engine::Colour GetColorFromHtmlString(std::string_view hex) {
  constexpr Engine::Colour none{0, 0, 0, 0};
  return hex.empty() ? none : Engine::Graphics::Get().theme.ColourOfTag(hex).value_or(none);
}

static Engine::Colour OneOf(std::span<const char* const> colours, int index) {
  return GetColorFromHtmlString(index >= 0 && index < int(colours.size()) ? colours[std::size_t(index)] : "");
}

Engine::Colour GetTextColorHeroClasses(int classes) {
  static constexpr const char* colours[] = {"#ad252b", "#438b31", "#338EDE", "#893da9", "#eb9b21",
                                            "#1dc0ac", "#82bda2", "#ff5341", "#405367"};
  return OneOf(colours, classes);
}

Engine::Colour GetColorRarity(int rarity) {
  static constexpr const char* colours[] = {"#609817", "#2256A4", "#A53CA9", "#B38E0C", "#BB7B36"};
  return OneOf(colours, rarity);
}

int GetRarityMoney(int moneyType) {
  switch (moneyType) {
    case MoneyType::Diamond:
      return 3;
    case MoneyType::KeySpellPremium:
    case MoneyType::KeyRunePremium:
    case MoneyType::ExpRune:
      return 2;
    default:
      return 1;
  }
}

int GetRankTournamentId(int rank) {
  if (rank < 1) return -1;
  for (auto [last, medal] : {std::pair(1, 7), {6, 6}, {26, 5}, {76, 4}, {176, 3}})
    if (rank <= last) return medal;
  return -1;
}

std::string FormatCurrence(float currency) {
  for (auto [unit, letter] : {std::pair(1e9, "B"), {1e6, "M"}}) {
    if (currency < unit) continue;
    auto hundredths = std::int64_t(currency / (unit / 100));
    return Phrase("{0:n2}{1}", double(hundredths) / 100, letter);
  }
  return Phrase("{0}", currency);
}

std::string GetDeviceUniqueIdentifier() { return Engine::Platform::Current().device->facts.id; }

// A failed answer says nothing about the player.
static void OnLoadPlayerBan(int code, bool isBanned) {
  if (code != ServerQuestions::banSuccess) return;
  PlayerState& player = Port<PlayerState>::Get();
  player.IsBaned() = isBanned;
  if (isBanned) {
    Engine::Events::Emit(GamePlayEvent::OnPlayerBan);
    Open(ScreenIds::popup_ban);
  }
}

void GetBanInfo() {
  if (!Port<PlayerState>::Get().TokenId().empty()) Port<ServerQuestions>::Get().AskBan(OnLoadPlayerBan);
}

}  // namespace Ultilities

std::string BigNumberDisplay::ConvertToString() const {
  if (Value < 1000) return std::to_string(Value);
  return Value < 1000000 ? std::to_string(Value / 1000) + "K" : std::to_string(Value / 1000000) + "M";
}

}  // namespace Drevan
