#include "game/menu/heroes/hero_skills.h"

#include "engine/events/events.h"
#include "engine/sound/sound.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/game_config.h"
#include "game/core/ports/online.h"
#include "game/core/ui/common_properties.h"
#include "game/core/ui/ui_frame.h"
#include "game/core/utilities/popup_utils.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/game_container.h"
#include "game/data/heroes.h"
#include "game/localization_catalogue/button.h"
#include "game/localization_catalogue/currency_type.h"
#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

using namespace Engine;
using Notice = PopupNoticeWindowProperties;

namespace {

const std::vector<SkillUpgradeData>& SkillCosts() {
  return GameContainer::Instance().GetHeroSkillUpgrade().skillUpgradeDatas;
}
int SkillCost(int level) {
  return std::size_t(level) < SkillCosts().size() ? SkillCosts()[std::size_t(level)].cost : 0;
}

HeroItem* Own(int heroId) { return UserHeroes().GetHeroById(heroId); }
const HeroStatBase& NextLevel(const HeroItem& hero) {
  return GameContainer::Instance().GetHeroData(hero.heroId)->GetDataBaseByLevel(hero.level + !hero.IsLevelMax());
}
std::string LevelOf(int level, int most) { return Format("{0} {1}/{2}", L::gameplay::level(), level, most); }

void Explain(const std::string& text) { Open(ScreenIds::popup_notice, {.content = text}); }

// Of each value the one of this level is bright. Those that never change are said once.
std::string ValuesOf(const std::vector<float>& values, int level) {
  constexpr const char* plain = "<color='#9A8C6E'>{0}</color>";
  const bool isFixed = std::ranges::all_of(values, [&](float value) { return value == values.front(); });
  if (isFixed) return Phrase(plain, values.front());
  std::string text;
  for (int i = 0; float value : values) {
    if (i++) text += Format(plain, "/");
    text += Phrase(i == level ? "<color='#ECA324'>{0}</color>" : plain, value);
  }
  return text;
}

}  // namespace

std::string DescribeSkill(int heroId, int skill, int level) {
  std::vector<std::string> shown;
  for (const auto& values : GameContainer::Instance().GetHeroData(heroId)->GetDescStatSkill(skill))
    shown.push_back(values.empty() ? "" : ValuesOf(values, level));
  return PhraseOf(Ultilities::GetHeroDescSkill(heroId, skill), shown);
}

// --- the parts

void HeroClassesControl::InitClasses(HeroClasses classes) {
  iconClasses->SetPicture(
      ResourceUtils::GetSpriteAtlas("hero_classes", Format("icon_{0}", ToLower(Engine::NameOf(classes)))));
  txtClasses->SetText(Ultilities::GetHeroClasses(classes));
}

void ButtonSkillUpgradeController::OnCreate() {
  Get<Button>()->onClick.Add(this, [this] {
    Sound::Play(SoundConstant::USER_UPGRADE);
    if (onClick) onClick();
  });
}

void ButtonSkillUpgradeController::InitButton(int skill, const HeroItem& hero, bool isSelected) {
  const int level = hero.levelSkills[std::size_t(skill)], cost = SkillCost(level);
  const bool isDone = level >= GameConfig::HeroSkillLevelMax, canUpgrade = !isDone && hero.skillPoint >= cost;
  iconSkill->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_{0}_skill_{1}", hero.heroId, skill)));
  txtLevel->SetText(std::to_string(level));
  txtCost->SetText(std::to_string(cost));
  txtCost->SetColour(canUpgrade ? std::nullopt : std::optional(Ultilities::GetColorFromHtmlString("#ff2730")));
  focus->SetActive(isSelected);
  iconCover->SetActive(level < 1);
  panelCost->SetActive(isSelected && !isDone);
  iconCanUpgrade->SetActive(isSelected && canUpgrade);
  iconDisableUpgrade->SetActive(isSelected && !canUpgrade && !isDone);
  iconRedNoti->SetActive(!isSelected && canUpgrade);
}

void ButtonSkillUpgradeController::Celebrate() {
  ResourceUtils::GetVfx("UI", "fx_ui_upgrade_skill_done", {}, 0, focus.Get());
}

// --- the page

void HeroSkillContentController::OnCreate() {
  btnLevelUp->onClick.Add(this, [this] { LevelUp(); });
  btnReset->onClick.Add(this, [this] { AskToReset(); });
  btnExp->onClick.Add(this, [] { Explain(L::popup::hero_exp_guide()); });
  btnSkillPoint->onClick.Add(this, [] { Explain(L::popup::skill_point_guide()); });
  for (int skill = 0; const auto& one : buttonSkillUpgrade) {
    one->onClick = [this, skill] { SkillClick(skill); };
    skill++;
  }
}

void HeroSkillContentController::ShowInfo(const HeroCacheData& shown, bool isRefresh) {
  const HeroItem& hero = shown.HeroItemData();
  heroId = hero.heroId;
  isReady = false;
  if (!isRefresh) currentSkillSelected = -1;
  txtHeroTag->SetText(Ultilities::GetTagHero(heroId));
  txtHeroName->SetText(Ultilities::GetNameHero(heroId));
  groupHeroClasses->Show(NextLevel(hero).heroClasses,
                         [](HeroClassesControl& cell, HeroClasses one) { cell.InitClasses(one); });
  ShowLevel(hero);
  ShowSkills(hero);
}

void HeroSkillContentController::ShowLevel(const HeroItem& hero) {
  const bool isOwned = Own(heroId), isMost = hero.IsLevelMax();
  const int needed = int(NextLevel(hero).maxExp);
  txtSkillPoint->SetText(std::to_string(hero.skillPoint));
  txtHeroLevel->SetText(LevelOf(hero.level, GameConfig::HeroLevelMax));
  txtExp->SetText(isMost ? L::popup::max_level_hero_txt() : Format("{0}/{1}", hero.exp, needed));
  fillExp->SetAmount(isMost ? 1 : float(hero.exp) / float(std::max(needed, 1)));
  txtCostLevelUp->SetText(std::to_string(needed - hero.exp));
  btnLevelUp->SetTooDear(User().GetMoney(MoneyType::Crystal) < needed - hero.exp);
  btnLevelUp->Object().SetActive(isOwned && !isMost);
  btnCover->Object().SetActive(isOwned && isMost);
  btnReset->Object().SetActive(isOwned && hero.IsCanResetSkill());
  btnUnlock->Object().SetActive(!isOwned);
  if (!isOwned) ShowPrices();
}

void HeroSkillContentController::ShowPrices() {
  btnUnlock->SetHeroId(heroId);
  txtCostUnlock->SetText(btnUnlock->StorePrice());
  txtCostUnlockDisable->SetText(btnUnlock->StorePrice());
  txtCostUnlockByGameMoney->SetText(btnUnlock->GamePrice());
}

void HeroSkillContentController::ShowSkills(const HeroItem& hero) {
  for (int skill = 0; const auto& one : buttonSkillUpgrade) {
    one->InitButton(skill, hero, skill == currentSkillSelected);
    skill++;
  }
  const bool isSkill = currentSkillSelected >= 0;
  txtLvlSkill->Object().SetActive(isSkill);
  if (isSkill)
    txtLvlSkill->SetText(LevelOf(hero.levelSkills[std::size_t(currentSkillSelected)], GameConfig::HeroSkillLevelMax));
  txtTitleDesc->SetText(isSkill ? Ultilities::GetHeroSkillName(heroId, currentSkillSelected)
                                : L::popup::backstory_txt());
  txtDesc->SetText(
      isSkill ? DescribeSkill(hero.heroId, currentSkillSelected, hero.levelSkills[std::size_t(currentSkillSelected)])
              : Ultilities::GetHeroStory(heroId));
}

void HeroSkillContentController::LevelUp() {
  HeroItem* hero = Own(heroId);
  if (!hero || hero->IsLevelMax()) return;
  UserData& user = User();
  const int cost = int(NextLevel(*hero).maxExp) - hero->exp;
  if (cost > user.GetMoney(MoneyType::Crystal))
    return PopupUtils::ShowToastNoti(L::popup::insufficient_resource(L::currency_type::currency_1()));
  user.SubMoney(MoneyType::Crystal, cost, "hero_room");
  hero->SetExp(hero->exp + cost);
}

void HeroSkillContentController::SkillClick(int skill) {
  HeroItem* hero = Own(heroId);
  if (!hero || skill != currentSkillSelected || !isReady) {
    currentSkillSelected = skill;
    isReady = true;
    const HeroItem newcomer(heroId);
    return ShowSkills(hero ? *hero : newcomer);
  }
  const int level = hero->levelSkills[std::size_t(skill)];
  if (level >= GameConfig::HeroSkillLevelMax) return PopupUtils::ShowToastNoti(L::popup::level_max_skill_txt());
  if (hero->skillPoint < SkillCost(level)) return PopupUtils::ShowToastNoti(L::popup::insufficient_skill_point());
  hero->SetSkillPoint(hero->skillPoint - SkillCost(level));
  hero->SetLevelSkill(skill, level + 1);
  Port<Analytics>::Get().LogHeroStatChange(heroId);
  Events::Emit(GamePlayEvent::OnUpgradeSkillHero);
  buttonSkillUpgrade[std::size_t(skill)]->Celebrate();
}

void HeroSkillContentController::AskToReset() {
  const auto reset = [heroId = heroId] {
    HeroItem* hero = Own(heroId);
    if (!hero) return;
    hero->ResetAllSkill();
    Port<Analytics>::Get().LogHeroStatChange(heroId);
    Events::Emit(GamePlayEvent::OnResetAllSkill, heroId);
    PopupUtils::ShowToastNoti(L::popup::reset_successful());
  };
  Open(ScreenIds::popup_notice, {.content = L::popup::hero_skill_reset_notice(),
                                 .popupType = Notice::TwoOption,
                                 .lbButtonYes = L::button::btn_yes(),
                                 .okOnClick = reset,
                                 .lbButtonNo = L::button::btn_no()});
}

}  // namespace Drevan
