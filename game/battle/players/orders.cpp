#include "game/battle/players/orders.h"

#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/units/hero_base.h"
#include "game/battle/units/hero_slot.h"
#include "game/battle/units/path_agent.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

using namespace Engine;

static GamePlayControllerBase* RunningBattle() {
  auto* battle = GamePlayControllerBase::Instance();
  const bool takesOrders = battle && battle->State != GamePlayState::End && !battle->IsPause;
  return takesOrders && !battle->IsOpenPopupLifePoint ? battle : nullptr;
}

static bool CanPay(int price) { return GamePlayData::Instance().GetMoneyInGame(MoneyInGameType::Gold) >= price; }

std::vector<TowerPointController*> Orders::Spots() {
  const auto* spawner = SpawnControllerBase::Instance();
  if (!spawner || !spawner->MapController) return {};
  return spawner->MapController->Object().GetAllInChildren<TowerPointController>();
}

Building* Orders::TowerOn(const Spot& spot) { return dynamic_cast<Building*>(spot.MyTower()); }

std::vector<int> Orders::Towers() { return TowersOf(GamePlayControllerBase::Instance()->WorldId); }

// --- towers

// Nobody can touch a spot that is stunned.
static bool IsFree(const TowerPointController& spot) {
  return RunningBattle() && spot.CurrentState() != ActionState::Stun;
}

bool Orders::Build(Spot& spot, int towerId) {
  const int price = GameContainer::Instance().GetTowerCost(towerId).BuildCost();
  if (!IsFree(spot) || spot.MyTower() || !CanPay(price)) return false;
  Building& tower = Building::Spawn(towerId, spot.Position().Flat());
  GamePlayData::Instance().SubMoneyInGame(MoneyInGameType::Gold, price);
  tower.InitTower(towerId, spot.pointRallyDefault);
  spot.Build(tower);
  RunningBattle()->AddBuilding(tower);
  return true;
}

bool Orders::Raise(Spot& spot) {
  Building* tower = TowerOn(spot);
  if (!tower || !IsFree(spot) || tower->CheckUpgradeMaxLevel() || tower->IsLock(0) || !CanPay(tower->GetPriceRaise()))
    return false;
  tower->OnRaiseLevel();
  return true;
}

bool Orders::RaiseSkill(Spot& spot, BranchType branch) {
  Building* tower = TowerOn(spot);
  if (!tower || !IsFree(spot) || !tower->CheckUpgradeMaxLevel() || tower->CheckUpgradeMaxLevelSkill(branch) ||
      tower->IsLock(branch == BranchType::Skill1 ? 1 : 2) || !CanPay(tower->GetPriceRaiseSkill(branch)))
    return false;
  tower->OnRaiseSkill(branch);
  return true;
}

bool Orders::Sell(Spot& spot) {
  Building* tower = TowerOn(spot);
  if (!tower || !IsFree(spot)) return false;
  const int price = tower->GetSellCost();
  RunningBattle()->RemoveBuilding(*tower);
  spot.Sell();
  GamePlayData::Instance().AddMoneyInGame(MoneyInGameType::Gold, price, "sell_tower");
  return true;
}

bool Orders::Rally(Spot& spot, Vec2 place) {
  Building* tower = TowerOn(spot);
  if (!tower || !IsFree(spot) || !tower->CanRally() || !PathAgentMove::IsPointValidOnMap(place)) return false;
  const auto* barracks = dynamic_cast<const BarrackTowerData*>(GameContainer::Instance().GetTowerData(tower->Id()));
  const StatBaseBarrack* row = barracks ? barracks->GetStatBarrackByLevel(tower->Level()) : nullptr;
  if (row && Distance(tower->Place(), place) > row->rangeRally) return false;
  tower->Rally(place);
  return true;
}

// --- waves and heroes

bool Orders::Call() { return RunningBattle() && CallWave::Instance()->CallEnemyEarly(); }

bool Orders::Move(int heroId, Vec2 place) {
  HeroBase* hero = RunningBattle() ? RunningBattle()->GetHeroes(heroId) : nullptr;
  if (!hero || !hero->CanControl()) return false;
  hero->TouchMove(place);
  return true;
}

bool Orders::Cast(int heroId, Vec2 place) {
  HeroBase* hero = RunningBattle() ? RunningBattle()->GetHeroes(heroId) : nullptr;
  return hero && hero->slot && hero->slot->UseSkill(place);
}

}  // namespace Drevan
