#include "game/battle/hud/tower_ring.h"

#include "engine/sound/sound.h"
#include "game/battle/flow/battle_reports.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/hud/flying_gold.h"
#include "game/battle/hud/range_rally.h"
#include "game/battle/hud/stands_on_map.h"
#include "game/battle/hud/touch_ui_manager.h"
#include "game/battle/hud/tower_texts.h"
#include "game/battle/towers/range_circle_visual.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/assets/sound_constant.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

using namespace Engine;

static std::int64_t Gold() { return GamePlayData::Instance().GetMoneyInGame(MoneyInGameType::Gold); }

static BranchType BranchOf(TowerOptionButton::Action action) {
  return action == TowerOptionButton::Action::RaiseSkill1 ? BranchType::Skill1 : BranchType::Skill2;
}

void TowerOption::OnCreate() {
  constexpr const char* names[] = {"", "", "", "", "raise", "sell", "skill_1", "skill_2", "rally"};
  for (std::size_t i = 0; i < listOption.size(); i++) {
    TowerOptionButton& option = *listOption[i];
    if (*names[i]) option.Object().SetName(names[i]);
    option.Get<Button>()->onClick.Add(this, [this, &option] { OnClick(option); });
  }
}

Building* TowerOption::Tower() const { return spot ? dynamic_cast<Building*>(spot->MyTower()) : nullptr; }

// --- opening and closing

void TowerOption::OpenAt(TowerPointController& at) {
  GamePlayUIManager& menus = *GamePlayUIManager::Instance();
  if (menus.IsLock()) return;
  menus.CloseCurrentUI(false);  // what it still shows of another place
  spot = at;
  menus.TryOpenUI(*this);
}

void TowerOption::Open() {
  Building* tower = Tower();
  for (const Ref<TowerOptionButton>& option : listOption) option->Object().SetActive(false);
  buildingInfoPopup->Object().SetActive(false);
  Sound::Play(SoundConstant::BUTTON_CLICK);
  if (!spot || (tower && tower->State().Current() == ActionState::Stun)) return;

  StandsOnMap::Put(Object(), spot->Position().Flat(), {215, 215, 215, 225}, tower ? 66 : 22);
  shownGold = Gold();
  tower ? ShowTower(*tower) : ShowBuildTower();
  Object().SetActive(true);
}

void TowerOption::Close() {
  Object().SetActive(false);
  if (towerPreview) towerPreview->Remove();
  towerPreview = nullptr;
  if (auto* circle = RangeCircleVisual::Instance()) circle->Hide();
}

void TowerOption::OnUpdate() {
  const Building* tower = Tower();
  if (!spot || (tower && tower->State().Current() == ActionState::Stun))
    return GamePlayUIManager::Instance()->CloseCurrentUI(true);
  if (std::exchange(shownGold, Gold()) == shownGold) return;
  for (const Ref<TowerOptionButton>& option : listOption)
    if (option->IsOn()) option->UpdateUI();
}

// --- what there is to choose

void TowerOption::ShowBuildTower() {
  std::size_t slot = Archer;
  for (int id : TowersOf(GamePlayControllerBase::Instance()->WorldId)) {
    if (slot > Barrack) return;
    TowerOptionButton& option = *listOption[slot++];
    option.Object().SetName("build_" + std::to_string(id));
    option.Init({.action = Action::Build, .id = id, .price = GameContainer::Instance().GetTowerCost(id).BuildCost()});
  }
}

void TowerOption::ShowTower(Building& tower) {
  const int id = tower.Id();
  if (tower.CanRally()) GetOption(Rally).Init({.action = Action::Rally, .id = id});
  GetOption(Sell).Init({.action = Action::Sell, .id = id, .price = tower.GetSellCost()});
  if (auto* circle = RangeCircleVisual::Instance()) circle->ShowRangeBuildingByCurrentStat(tower);
  if (!tower.CheckUpgradeMaxLevel())
    return GetOption(Upgrade).Init(
        {.action = Action::Raise, .id = id, .price = tower.GetPriceRaise(), .isLocked = tower.IsLock(0)});
  for (Action action : {Action::RaiseSkill1, Action::RaiseSkill2}) {
    const BranchType branch = BranchOf(action);
    const int learned = tower.GetSkillLevel(branch);
    const bool isFirst = branch == BranchType::Skill1, isDone = tower.CheckUpgradeMaxLevelSkill(branch);
    GetOption(isFirst ? Skill1 : Skill2)
        .Init({.action = action,
               .id = id,
               .price = isDone ? 0 : tower.GetPriceRaiseSkill(branch),
               .isLocked = learned == 0 && tower.IsLock(isFirst ? 1 : 2),
               .learned = learned,
               .levels = tower.GetSkill(branch)->MaxLevel});
  }
}

// --- taps

void TowerOption::OnClick(TowerOptionButton& option) {
  const TowerOptionButton::Offer offer = option.GetOffer();
  if (offer.action == Action::Rally) return RangeRallyController::ShowFor(*Tower());
  if (option.IsConfirm()) {
    if (option.CheckEnoughMoney()) Confirm(offer.action);
    return;
  }
  Explain(offer);
  const bool isDone = offer.levels > 0 && offer.learned == offer.levels;
  if (offer.isLocked || isDone || !option.CheckEnoughMoney()) return;
  for (const Ref<TowerOptionButton>& one : listOption) one->SetConfirm(one.Get() == &option);
  if (offer.action == Action::Build) ShowPreview(offer.id);
}

static BuildingInfoContent Describe(const TowerOptionButton::Offer& offer, int level) {
  using Action = TowerOptionButton::Action;
  const bool isSkill1 = offer.action == Action::RaiseSkill1;
  const bool isLevel = offer.action == Action::Build || offer.action == Action::Raise;
  if (offer.isLocked) return TowerTexts::Lock(offer.id, level, isLevel ? 0 : isSkill1 ? 1 : 2);
  if (isLevel) return TowerTexts::Raise(offer.id, level);
  return TowerTexts::Skill(offer.id, isSkill1 ? 0 : 1, std::min(offer.learned, offer.levels - 1));
}

void TowerOption::Explain(const TowerOptionButton::Offer& offer) {
  if (offer.action == Action::Sell) return buildingInfoPopup->Object().SetActive(false);
  const Building* tower = Tower();
  const int level = tower ? tower->Level() : 0;
  buildingInfoPopup->SetInfo(Describe(offer, level), GetOption(Rally).IsOn() ? 202 : 160);
  auto* circle = RangeCircleVisual::Instance();
  if (offer.action == Action::Raise && circle) circle->ShowRangeBuildingByLevel(*tower, level + 1);
}

void TowerOption::ShowPreview(int towerId) {
  if (towerPreview) towerPreview->Remove();
  const Vec2 place = spot->Position().Flat();
  towerPreview = Building::Spawn(towerId, place);
  towerPreview->ShowPreview(towerId, spot->pointRallyDefault);
  if (auto* circle = RangeCircleVisual::Instance())
    circle->ShowRangePreviewTower(*GameContainer::Instance().GetTowerData(towerId), place);
}

void TowerOption::Confirm(Action action) {
  switch (action) {
    case Action::Build:
      return Build();
    case Action::Sell:
      return SellTower();
    default:
      return Raise(action);
  }
}

static void Report(std::int64_t gold, const char* source) {
  Port<BattleReports>::Get().LogGoldInGame(gold, source, GamePlayControllerBase::CampaignId,
                                           CallWave::Instance()->CurrWave());
}

// It is paid once it stands there.
void TowerOption::Build() {
  Building* tower = towerPreview.Get();
  if (!tower) return;
  towerPreview = nullptr;
  tower->InitTower(tower->Id(), spot->pointRallyDefault);
  spot->Build(*tower);
  GamePlayControllerBase::Instance()->AddBuilding(*tower);
  const int price = GameContainer::Instance().GetTowerCost(tower->Id()).BuildCost();
  GamePlayData::Instance().SubMoneyInGame(MoneyInGameType::Gold, price);
  Report(-price, "buy_tower");
  ResourceUtils::GetEffectBuildTower(spot->Object());
  GamePlayUIManager::Instance()->CloseCurrentUI(true);
  Sound::Play(SoundConstant::TOWER_UPGRADE);
}

void TowerOption::Raise(Action action) {
  Building& tower = *Tower();
  action == Action::Raise ? tower.OnRaiseLevel() : void(tower.OnRaiseSkill(BranchOf(action)));
  ResourceUtils::GetEffectBuildTower(spot->Object());
  GamePlayUIManager::Instance()->CloseCurrentUI(false);
  Sound::Play(SoundConstant::TOWER_UPGRADE);
}

void TowerOption::SellTower() {
  Building& tower = *Tower();
  const int price = tower.GetSellCost();
  GamePlayControllerBase& battle = *GamePlayControllerBase::Instance();
  if (battle.State != GamePlayState::Init)
    Port<BattleReports>::Get().StageTowerSell(battle.MapId, CallWave::Instance()->CurrWave(), tower.Id(),
                                              tower.GetLevels());
  battle.RemoveBuilding(tower);
  Report(price, "sell_tower");
  spot->Sell();
  GamePlayData::Instance().AddMoneyInGame(MoneyInGameType::Gold, price);
  ResourceUtils::GetVfx("Battle", "tower_sell", spot->Position());
  ShowFlyingGold(spot->Position().Flat());
  GamePlayUIManager::Instance()->CloseCurrentUI(true);
  Sound::Play(SoundConstant::TOWER_SELL);
}

}  // namespace Drevan
