#include "game/battle/hud/hero_info.h"

#include "engine/widgets/canvas.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/units/hero_base.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/battle_entry.h"
#include "game/core/ui/screen_controller.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/heroes.h"
#include "game/localization_catalogue/gameplay.h"
#include "game/localization_catalogue/heroes.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

using namespace Engine;

int HeroIconId(const HeroBase& hero) {
  const auto skin = BattleEntry::heroSkinDict.find(hero.Id());
  const bool isLent = GamePlayData::Instance().heroCalledId == hero.Id() || !UserHeroes().CheckHeroUnlocked(hero.Id());
  return !isLent && skin != BattleEntry::heroSkinDict.end() && skin->second > 0 ? skin->second : hero.Id();
}

// The map behind it can still be tapped: he may be sent there.
void HeroInfoController::OnCreate() { Object().GetOrAdd<CanvasGroup>().blocksTouches = false; }

HeroInfoController* HeroInfoController::Of(SceneObject& widget) {
  auto* window = widget.GetInParents<IUIScreenController>();
  if (!window) return nullptr;
  if (auto* known = window->Object().GetInChildren<HeroInfoController>(Search::All)) return known;
  SceneObject* made = ResourceUtils::GetUnitOther("hero_information", &window->Object());
  return made ? made->Get<HeroInfoController>() : nullptr;
}

void HeroInfoController::ShowInfo(const HeroBase& owner) {
  if (shownId != 0 && shownId != owner.Id()) return HideInfoPopup();
  shownId = owner.Id();
  nameHero->SetText(Ultilities::GetNameHero(owner.Id()));
  tagHero->SetText(Ultilities::GetTagHero(owner.Id()));
  avatarHero->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_icon_info_{0}", HeroIconId(owner))));
  const std::pair<Label*, RPGStatType> stats[] = {
      {statHealth.Get(), RPGStatType::Health},        {statMeleeAtk.Get(), RPGStatType::Damage},
      {statArmor.Get(), RPGStatType::Armor},          {statResist.Get(), RPGStatType::Resistance},
      {statAtkSpeed.Get(), RPGStatType::AttackSpeed}, {statMoveSpeed.Get(), RPGStatType::MoveSpeed}};
  for (const auto& [label, stat] : stats) label->SetText(ShortNumber(owner.Stats().Value(stat)));
  // His eyes may be better than his row says, and better still for his next shot.
  const float range = owner.SearchTarget().GetRangeAttack();
  statRangeAtk->SetText(range > 0 ? ShortNumber(range) : L::gameplay::short_distance());
  const bool isRanged = owner.GetHeroStatBase().detectRangeAttack > 0;
  statClass->SetText(isRanged ? L::heroes::hero_class_ranged() : L::heroes::hero_class_melee());
  Object().SetActive(true);
}

void HeroInfoController::HideInfoPopup() {
  shownId = 0;
  Object().SetActive(false);
}

}  // namespace Drevan
