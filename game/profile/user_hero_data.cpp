#include "game/profile/user_hero_data.h"

#include "engine/base/log.h"
#include "engine/events/events.h"
#include "game/core/battle_entry.h"
#include "game/core/events/game_play_event.h"
#include "game/data/game_container.h"
#include "game/data/heroes.h"
#include "game/data/shop.h"
#include "game/data/skins.h"
#include "game/data/tables.h"
#include "game/profile/day.h"
#include "game/profile/lists.h"

namespace Drevan {

namespace {

int MostTrials() { return ShopTable<WatchAdsTrialSkinData>().GetMaxCountWatchAds(); }

std::vector<int> ExtraSkinsOf(int heroId) {
  std::vector<int> ids;
  for (const Skin::SkinItem* skin : GameContainer::Instance().GetHeroSkinDatabase().GetSkinItemByHeroId(heroId))
    ids.push_back(skin->skinId);
  return ids;
}

}  // namespace

UserHeroData::UserHeroData() {
  firstNotifyHeroIds = GameContainer::Instance().GetHeroCollection().GetHeroes(true);
  for (int heroId : firstNotifyHeroIds) dictHeroes.Add(heroId, HeroItem(heroId));
}

std::vector<HeroItem*> UserHeroData::GetListHeroes() {
  std::vector<HeroItem*> heroes;
  for (auto& [id, hero] : dictHeroes) heroes.push_back(&hero);
  return heroes;
}

std::vector<HeroItem*> UserHeroData::GetSelectedHeroItems() {
  std::vector<HeroItem*> heroes;
  for (const HeroSelectedData& place : selectedHeroes) heroes.push_back(GetHeroById(place.heroId));
  return heroes;
}

bool UserHeroData::CheckHeroIsUsed(int heroId) const { return Contains(HeroIdsOf(selectedHeroes), heroId); }

bool UserHeroData::CheckSpellUsed() const {
  for (auto& [id, hero] : dictHeroes)
    if (hero.spellId >= 0) return true;
  return false;
}

bool UserHeroData::CheckRuneUsed() const {
  for (auto& [id, hero] : dictHeroes)
    for (int rune : hero.runeEquips)
      if (rune >= 0) return true;
  return false;
}

// A saved state with any other hero would count as damaged.
void UserHeroData::AddHero(int heroId, int level) {
  if (!Contains(GameContainer::Instance().GetHeroCollection().GetAllHeroes(), heroId))
    return Engine::Log::Error("there is no hero " + std::to_string(heroId));
  HeroItem hero(heroId);
  if (level > 1) {
    hero.SetSkillPoint(level - 1);
    hero.SetLevel(level);
  }
  if (!dictHeroes.Add(heroId, hero)) return;
  Engine::Events::Emit(GamePlayEvent::OnHeroUnlocked, heroId);
  if (level > 1) Engine::Events::Emit(GamePlayEvent::OnHeroLevelUp, heroId);
}

void UserHeroData::SetDefaultSelectedHeroes(std::optional<std::vector<HeroSelectedData>> heroes) {
  if (heroes) {
    selectedHeroes = std::move(*heroes);
    userDidSelectHeroAction = true;
  } else if (!userDidSelectHeroAction && selectedHeroes.empty()) {
    for (auto& [id, hero] : dictHeroes) selectedHeroes.push_back({id, hero.level, int(selectedHeroes.size())});
  }
  for (HeroSelectedData& place : selectedHeroes)
    if (const HeroItem* hero = GetHeroById(place.heroId)) place.level = hero->level;
}

bool UserHeroData::CheckDisplayFirstNotify(int heroId) const {
  return Contains(firstNotifyHeroIds, heroId) || CheckHeroUnlocked(heroId);
}

void UserHeroData::SeeFirstNotify(int heroId) { AddOnce(firstNotifyHeroIds, heroId); }

bool UserHeroData::CheckDisplayFirstSkinNotifyOfHero(int heroId) const {
  const std::vector<int>* seen = dictFirstNotifySkinIds.Find(heroId);
  std::vector<int> skins = ExtraSkinsOf(heroId);
  return std::all_of(skins.begin(), skins.end(), [&](int skin) { return seen && Contains(*seen, skin); });
}

void UserHeroData::SeeFirstSkinNotify(int heroId) { dictFirstNotifySkinIds[heroId] = ExtraSkinsOf(heroId); }

void UserHeroData::AddSkinHero(int skinId) {
  const int heroId = GetOwnerOfTheSkin(skinId);
  AddOnce(dictSkinHeroes[heroId], skinId);
  if (const int* worn = dictHeroSkinTrial.Find(heroId); worn && *worn == skinId) dictHeroSkinTrial.Remove(heroId);
}

bool UserHeroData::CheckSkinUnlocked(int skinId) const {
  const std::vector<int>* skins = dictSkinHeroes.Find(GetOwnerOfTheSkin(skinId));
  return skins && Contains(*skins, skinId);
}

std::string UserHeroData::GetCurrentSkinSpineUsed(int heroId) const {
  return GetCurrentSkinSpineUsed(heroId, GetIndexSkinUsed(heroId));
}

std::string UserHeroData::GetCurrentSkinSpineUsed(int heroId, int idSkin) const {
  int index = CheckHeroUnlocked(heroId) && idSkin != 0 ? idSkin % 10 : 1;
  return std::to_string(heroId) + "_skin_0" + std::to_string(index);
}

int UserHeroData::GetIndexSkinUsed(int heroId) const {
  const HeroItem* hero = dictHeroes.Find(heroId);
  return hero ? hero->currentSkin % 10 : 0;
}

int UserHeroData::GetPortrait(int heroId) const {
  const HeroItem* hero = dictHeroes.Find(heroId);
  return hero && hero->IsEquippedSkin() ? hero->currentSkin : heroId;
}

bool UserHeroData::CanEquipSkin(int skinId) const {
  const TrialHeroSkinInfor* trial = dictTrialSkinHeroes.Find(skinId);
  return trial && trial->countTimeUsed < MostTrials() && trial->countTimeTrial > 0;
}

bool UserHeroData::IsOverMaxTimeUsed(int skinId) const {
  const TrialHeroSkinInfor* trial = dictTrialSkinHeroes.Find(skinId);
  return trial && trial->countTimeUsed >= MostTrials();
}

void UserHeroData::AddCountSkinTrial(int skinId, int addValue) {
  dictTrialSkinHeroes[skinId].countTimeTrial += addValue;
}

void UserHeroData::AddTimeUseSkinTrial(int skinId, int addValue) {
  dictTrialSkinHeroes[skinId].countTimeUsed += addValue;
}

void UserHeroData::PutOnTrial(int skinId) {
  const int heroId = GetOwnerOfTheSkin(skinId);
  HeroItem* hero = GetHeroById(heroId);
  if (!hero) return;
  if (!dictHeroSkinTrial.Contains(heroId)) skinsUnderTrial[heroId] = hero->currentSkin;
  hero->SetSkin(skinId);
  dictHeroSkinTrial[heroId] = skinId;
  SetTimeResetTrialSkinNewDay();
}

void UserHeroData::WearOwnSkin(int heroId) {
  const int* own = skinsUnderTrial.Find(heroId);
  if (HeroItem* hero = GetHeroById(heroId)) hero->SetSkin(own ? *own : 0);
}

bool UserHeroData::CheckCanResetTrialSkinNewDay() const { return IsNewDay(timeResetTrialSkinNewDay); }
void UserHeroData::SetTimeResetTrialSkinNewDay() { timeResetTrialSkinNewDay = NextNewDay(); }

void UserHeroData::ResetHeroesTrialSkinInGamePlay() { ResetTrialSkinsOf(BattleEntry::heroList); }

void UserHeroData::ResetTrialSkinsOf(const std::vector<int>& heroIds) {
  for (int heroId : heroIds) {
    HeroItem* hero = GetHeroById(heroId);
    if (!hero || !dictHeroSkinTrial.Contains(heroId)) continue;
    AddTimeUseSkinTrial(hero->currentSkin, 1);
    WearOwnSkin(heroId);
    dictHeroSkinTrial.Remove(heroId);
  }
}

void UserHeroData::ResetHeroesTrialSkinWhenEndTime() {
  for (const auto& [heroId, skin] : dictHeroSkinTrial) WearOwnSkin(heroId);
  dictHeroSkinTrial.Clear();
  dictTrialSkinHeroes.Clear();
}

}  // namespace Drevan
