#include "game/menu/heroes/hero_stats.h"

#include <cmath>

#include "engine/object/template.h"
#include "engine/time/routine.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/localization_catalogue/button.h"
#include "game/profile/other_user_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

using namespace Engine;

void HeroStatsInfoController::OnCreate() {
  shortHeight = panel->GetBox().size.y;
  btnShowInfo->onClick.Add(this, [this] {
    bool& isLong = User().otherUserData->isShowMoreInfoHero;
    isLong = !isLong;
    ShowLayout();
  });
}

void HeroStatsInfoController::OnDisable() { panelEffectStatChange->Object().DestroyChildren(); }

void HeroStatsInfoController::ShowInfoHero(const HeroCacheData& hero) {
  if (heroStatCache.HeroId() != hero.HeroId()) heroStatCache.InsertData(hero);
  ShowPortrait(hero.HeroItemData());
  ShowLayout();
  Changes changes = FillRows(hero);
  heroStatCache.InsertData(hero);
  if (!changes.empty() && Object().IsActive()) Run(ShowChanges(std::move(changes)));
}

void HeroStatsInfoController::ShowPortrait(const HeroItem& hero) {
  const Template* special = hero.CheckCurrSkinIsSpecial() ? ResourceUtils::LoadSkinAvatar(hero.currentSkin) : nullptr;
  heroAvatar->Object().SetActive(!special);
  heroAvatarSpecial->SetActive(special != nullptr);
  heroAvatarSpecial->DestroyChildren();
  if (special) special->Instantiate(heroAvatarSpecial.Get());
  heroAvatar->SetPicture(
      hero.IsEquippedSkin()
          ? ResourceUtils::GetSpriteAtlas("hero_skin_avatars", Format("large_stat_avatar_{0}", hero.currentSkin))
          : ResourceUtils::GetSpriteHeroIcon(Format("hero_icon_large_{0}", hero.heroId)));
  for (int part = 0; const auto& icon : {iconSpellActive, iconSpellPassive}) {
    icon->Object().SetActive(hero.spellId > 0);
    if (hero.spellId > 0) icon->SetPicture(ResourceUtils::GetSpriteSpell(Format("{0}_{1}", hero.spellId, part)));
    part++;
  }
}

void HeroStatsInfoController::ShowLayout() {
  const bool isLong = User().otherUserData->isShowMoreInfoHero;
  constexpr float longHeight = 400;
  panel->SetSize({panel->GetBox().size.x, isLong ? longHeight : shortHeight});
  txtLabelShowStat->SetText(isLong ? L::button::less_info_btn() : L::button::more_info_btn());
  iconShowStat->SetFlip(isLong);
  groupMoreInfo->SetActive(isLong);
  groupLessInfo->SetActive(!isLong);
  scrollRect->SetScrolled({});
}

// Both lists are filled, so that nothing has to be done when the player turns from one to the other.
HeroStatsInfoController::Changes HeroStatsInfoController::FillRows(const HeroCacheData& hero) {
  Changes changes;
  for (const auto& group : {groupLessInfo, groupMoreInfo})
    for (ItemStatInfo* row : group->GetAllInChildren<ItemStatInfo>(Search::All)) {
      const float now = hero.StatData().Value(row->type);
      row->ShowInfoStat(now, hero.StatDataNextLvl().Value(row->type) - now, ItemStatInfo::IsPercent(row->type));
      const float change = now - heroStatCache.StatData().Value(row->type);
      if (group == groupMoreInfo && std::abs(change) > 0.001f) changes.emplace_back(row->type, change);
    }
  return changes;
}

Routine HeroStatsInfoController::ShowChanges(Changes changes) {
  for (const auto& [type, change] : changes) {
    if (auto* effect = panelEffectStatChange->AddCell().Get<EffectStatChangeController>())
      effect->ShowEffect(type, change);
    co_await Wait(0.1f);
  }
}

}  // namespace Drevan
