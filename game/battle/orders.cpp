#include "game/battle/orders.h"

#include "game/battle/flow/battle_reports.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/spells/spell_unit.h"
#include "game/battle/units/hero_base.h"
#include "game/battle/units/hero_slot.h"
#include "game/core/ports/battle.h"
#include "game/data/competitive.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

using namespace Engine;

static GamePlayControllerBase* RunningBattle() {
  auto* battle = GamePlayControllerBase::Instance();
  const bool takesOrders = battle && battle->State != GamePlayState::End && !battle->IsPause;
  return takesOrders && !battle->IsOpenPopupLifePoint ? battle : nullptr;
}

// --- what there is to choose

bool TowerOffer::CanPay() const {
  return action == Action::Sell || price <= GamePlayData::Instance().GetMoneyInGame(MoneyInGameType::Gold);
}

std::vector<TowerPointController*> Orders::Spots() {
  const auto* spawner = SpawnControllerBase::Instance();
  if (!spawner || !spawner->MapController) return {};
  return spawner->MapController->Object().GetAllInChildren<TowerPointController>();
}

Building* Orders::TowerOn(const Spot& spot) { return dynamic_cast<Building*>(spot.MyTower()); }

std::vector<int> Orders::Towers() {
  if (BattleEntry::gameMode == GameMode::TournamentMode)
    return GameContainer::Instance().GetTournamentData().GetTowerIds();
  return TowersOf(GamePlayControllerBase::Instance()->WorldId);
}

static TowerOffer::Lock StageLock(const Building& tower, int branch) {
  return tower.IsLock(branch) ? TowerOffer::Lock::Stage : TowerOffer::Lock::None;
}

static bool IsHeldByLesson(TowerOffer::Action action) {
  Tutorial& lessons = Port<Tutorial>::Get();
  switch (action) {
    case TowerOffer::Action::Build:
      return lessons.LocksBuilding();
    case TowerOffer::Action::Sell:
      return lessons.LocksSelling();
    case TowerOffer::Action::Rally:
      return false;
    default:
      return lessons.LocksRaising();
  }
}

static TowerOffer OfferSkill(Building& tower, BranchType branch) {
  const bool isFirst = branch == BranchType::Skill1;
  const int learned = tower.GetSkillLevel(branch);
  return {.action = isFirst ? TowerOffer::Action::RaiseSkill1 : TowerOffer::Action::RaiseSkill2,
          .id = tower.Id(),
          .price = tower.CheckUpgradeMaxLevelSkill(branch) ? 0 : tower.GetPriceRaiseSkill(branch),
          .lock = learned == 0 ? StageLock(tower, isFirst ? 1 : 2) : TowerOffer::Lock::None,
          .learned = learned,
          .levels = tower.GetSkill(branch)->MaxLevel};
}

static std::vector<TowerOffer> AllOffers(const TowerPointController& spot) {
  using Action = TowerOffer::Action;
  std::vector<TowerOffer> offers;
  Building* tower = Orders::TowerOn(spot);
  if (!tower) {
    for (const int id : Orders::Towers())
      offers.push_back(
          {.action = Action::Build, .id = id, .price = GameContainer::Instance().GetTowerCost(id).BuildCost()});
    return offers;
  }
  const int id = tower->Id();
  offers.push_back({.action = Action::Sell, .id = id, .price = tower->GetSellCost()});
  if (tower->CanRally()) offers.push_back({.action = Action::Rally, .id = id});
  if (!tower->CheckUpgradeMaxLevel()) {
    offers.push_back(
        {.action = Action::Raise, .id = id, .price = tower->GetPriceRaise(), .lock = StageLock(*tower, 0)});
  } else {
    for (const BranchType branch : {BranchType::Skill1, BranchType::Skill2})
      offers.push_back(OfferSkill(*tower, branch));
  }
  return offers;
}

std::vector<TowerOffer> Orders::Offers(const Spot& spot) {
  std::vector<TowerOffer> offers = AllOffers(spot);
  for (TowerOffer& one : offers)
    if (IsHeldByLesson(one.action)) one.lock = TowerOffer::Lock::Lesson;
  return offers;
}

// --- towers

bool Orders::IsFree(const Spot& spot) {
  const Building* tower = TowerOn(spot);
  return spot.CurrentState() != ActionState::Stun && (!tower || tower->State().Current() != ActionState::Stun);
}

static void Report(std::int64_t gold, const char* source, int tower) {
  Port<BattleReports>::Get().LogGoldInGame(gold, source, tower, GamePlayControllerBase::CampaignId,
                                           CallWave::Instance()->CurrWave());
}

static Building& Place(TowerPointController& spot, int towerId) {
  Building& tower = Building::SpawnTower(towerId, spot.Position().Flat());
  tower.InitTower(towerId, spot.pointRallyDefault);
  spot.Build(tower);
  GamePlayControllerBase::Instance()->AddBuilding(tower);
  return tower;
}

static void Clear(TowerPointController& spot, Building& tower) {
  GamePlayControllerBase::Instance()->RemoveBuilding(tower);
  spot.Sell();
}

static void Pay(int price, const char* source, int tower) {
  GamePlayData::Instance().SubMoneyInGame(MoneyInGameType::Gold, price);
  Report(-price, source, tower);
}

static void SellTower(TowerPointController& spot, Building& tower, int price) {
  GamePlayControllerBase& battle = *RunningBattle();
  if (battle.State != GamePlayState::Init)
    Port<BattleReports>::Get().StageTowerSell(battle.MapId, CallWave::Instance()->CurrWave(), tower.Id(),
                                              tower.GetLevels());
  const int id = tower.Id();
  Clear(spot, tower);
  GamePlayData::Instance().AddMoneyInGame(MoneyInGameType::Gold, price);
  Report(price, "sell_tower", id);
}

bool Orders::Take(Spot& spot, Action action, int towerId) {
  if (!RunningBattle() || !IsFree(spot) || action == Action::Rally) return false;
  const std::vector<TowerOffer> offers = Offers(spot);
  const auto offer = std::ranges::find_if(offers, [&](const TowerOffer& one) {
    return one.action == action && (action != Action::Build || one.id == towerId);
  });
  if (offer == offers.end() || !offer->IsOpen()) return false;
  if (action == Action::Build) {
    Pay(offer->price, "buy_tower", towerId);
    Place(spot, towerId);
    return true;
  }
  Building& tower = *TowerOn(spot);
  if (action == Action::Sell) return SellTower(spot, tower, offer->price), true;
  Pay(offer->price, "tower_upgrade", tower.Id());
  if (action == Action::Raise)
    tower.OnRaiseLevel();
  else
    tower.OnRaiseSkill(action == Action::RaiseSkill1 ? BranchType::Skill1 : BranchType::Skill2);
  return true;
}

Building& Orders::Put(Spot& spot, int towerId, int level, int skill1, int skill2) {
  if (Building* old = TowerOn(spot)) Clear(spot, *old);
  Building& tower = Place(spot, towerId);
  while (tower.Level() < level && !tower.CheckUpgradeMaxLevel()) tower.OnRaiseLevel();
  for (; skill1 > 0; skill1--) tower.OnRaiseSkill(BranchType::Skill1);
  for (; skill2 > 0; skill2--) tower.OnRaiseSkill(BranchType::Skill2);
  return tower;
}

Reach Orders::RallyReach(const Building& tower) {
  constexpr float usual = 2.8f;
  const auto* barracks = dynamic_cast<const BarrackTowerData*>(GameContainer::Instance().GetTowerData(tower.Id()));
  const StatBaseBarrack* row = barracks ? barracks->GetStatBarrackByLevel(tower.Level()) : nullptr;
  return {tower.Place(), row ? row->rangeRally : usual};
}

bool Orders::Rally(Building& tower, Vec2 place) {
  const bool isStunned = tower.State().Current() == ActionState::Stun;
  if (!RunningBattle() || !tower.CanRally() || isStunned || !RallyReach(tower).Holds(place)) return false;
  tower.Rally(place);
  return true;
}

// --- waves and heroes

// In a defence nobody hurries the next one.
bool Orders::CanCall() {
  const CallWave& waves = *CallWave::Instance();
  if (BattleEntry::gameMode == GameMode::DefenseMode && waves.Cooldown() > 0) return false;
  return RunningBattle() && waves.CanCallEarly();
}

bool Orders::Call() { return CanCall() && CallWave::Instance()->CallEnemyEarly(); }

bool Orders::Move(HeroBase& hero, Vec2 place) {
  if (!RunningBattle() || !hero.IsAlive()) return false;
  hero.TouchMove(place);
  return true;
}

bool Orders::Cast(HeroBase& hero) { return RunningBattle() && hero.slot && hero.slot->UseSkill(); }

bool Orders::Cast(HeroBase& hero, Vec2 place) { return RunningBattle() && hero.slot && hero.slot->UseSkill(place); }

bool Orders::Cast(Spell::SpellUnitBase& spell, Vec2 place) {
  GamePlayControllerBase* battle = RunningBattle();
  if (!battle || battle->State == GamePlayState::Init || !spell.IsReady() || !PathAgentMove::IsPointValidOnMap(place))
    return false;
  spell.ActiveSkillToTarget(place, [battle, &spell] {
    battle->TotalUseSpellInWave++;
    battle->CountUseSpell(spell.Id());
  });
  return true;
}

}  // namespace Drevan
