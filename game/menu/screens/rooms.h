#pragma once

#include <functional>
#include <string>

#include "engine/record/record.h"
#include "game/core/ui/properties.h"

// What the home screen opens the rooms round it with.
namespace Drevan {

struct HeroRoomWindowProperties : WindowProperties {
  explicit HeroRoomWindowProperties(int heroId = 0, int subTabId = 0, bool ignoreTutorial5And7 = true,
                                    bool isExecutingTut6 = true)
      : heroIdSelect(heroId ? heroId : 1001),
        subTab(subTabId),
        ignoreTutorial5And7(ignoreTutorial5And7),
        isExecutingTut6(isExecutingTut6) {}
  int heroIdSelect;
  int subTab;  // skills, spells, runes, skins
  bool ignoreTutorial5And7, isExecutingTut6;
};

struct TowerUpgradeWindowProperties : WindowProperties {
  explicit TowerUpgradeWindowProperties(std::vector<int> towers = {}) : towers(std::move(towers)) {}
  int GetTower(int index) const { return towers.at(std::size_t(index)); }
  std::vector<int> towers;  // one a row
};

enum class EncyclopediaTab { Main = -1, Tip, Enemy, Tower, Rune, Spell, Status };
ENUM(EncyclopediaTab, Main, Tip, Enemy, Tower, Rune, Spell, Status)

struct EncyclopediaWindowProperties : WindowProperties {
  explicit EncyclopediaWindowProperties(EncyclopediaTab tabId = EncyclopediaTab::Main) : tabId(tabId) {}
  EncyclopediaTab tabId;
};

struct BuyStaminaWindowProperties : WindowProperties {
  std::function<void()> buyByGemOnClick, buyByAdsOnClick, noOnClick;
};

struct PopupServerMaintainWindowProperties : WindowProperties {
  explicit PopupServerMaintainWindowProperties(std::string title = {}, std::string content = {},
                                               std::int64_t timeRemain = 0)
      : title(std::move(title)), content(std::move(content)), timeRemain(timeRemain) {}
  std::string title, content;
  std::int64_t timeRemain;  // seconds
};

}  // namespace Drevan
