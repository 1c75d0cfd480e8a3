#include "game/guide/words_chapters.h"

#include "game/core/assets/resource_utils.h"
#include "game/core/text/localization.h"
#include "game/data/encyclopedia.h"
#include "game/data/game_container.h"

namespace Drevan {

namespace {

const GameStatusData& Statuses() { return GameContainer::Instance().GetTips<GameStatusData>("GameStatusData"); }

struct Bundle {
  const char* pictures;
  std::vector<GameTip> GameTipsData::*tips;
};
constexpr Bundle bundles[] = {{"Hero", &GameTipsData::heroTips},
                              {"Tower", &GameTipsData::towerTips},
                              {"Rune", &GameTipsData::runeTips},
                              {"Spell", &GameTipsData::spellTips},
                              {"Asset", &GameTipsData::assetTips}};
const std::vector<GameTip>& TipsOf(int bundle) {
  return GameContainer::Instance().GetTips<GameTipsData>("GameTipsData").*bundles[std::size_t(bundle)].tips;
}

// By their place in the table.
std::vector<GuideItem> Names(const auto& words, int kind, const char* sheet) {
  std::vector<GuideItem> names;
  for (const TipsProperties& word : words)
    names.push_back(
        {.id = int(names.size()), .step = kind, .name = Localization::Current().Get(sheet, word.keyTipName)});
  return names;
}

}  // namespace

std::vector<GuideItem> EncyStatusTabContainer::Entries(int) const {
  std::vector<GuideItem> signs = Names(Statuses().status, 0, "status");
  for (GuideItem& sign : signs)
    sign.icon = ResourceUtils::GetSprite("Status", Statuses().status[std::size_t(sign.id)].keyLocalize);
  return signs;
}
void EncyStatusTabContainer::ShowInfo(const GuideItem& item) {
  const std::string& key = Statuses().status[std::size_t(item.id)].keyLocalize;
  Tell(Localization::Current().Get("status", key), ResourceUtils::GetSprite("Status", key));
}

std::vector<GuideItem> EncyTipsTabContainer::Entries(int kind) const { return Names(TipsOf(kind), kind, "tips"); }
void EncyTipsTabContainer::ShowInfo(const GuideItem& item) {
  const std::string& key = TipsOf(item.step)[std::size_t(item.id)].keyLocalize;
  Tell(Localization::Current().Get("tips", key),
       ResourceUtils::GetSprite(bundles[std::size_t(item.step)].pictures, key));
}

}  // namespace Drevan
