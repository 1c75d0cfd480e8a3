#include "game/competitive/lamp/kitchen.h"

#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/spells/spell_book.h"
#include "game/battle/units/hero_base.h"
#include "game/competitive/hero_gains.h"
#include "game/data/defense.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"
#include "game/online/reports.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_defense_data.h"

namespace Drevan {

// What a meal does to a hero's stats.
static std::vector<HeroGains::Gain> GainsOf(const BuffBase& meal) {
  using enum RPGStatType;
  if (const auto* pie = dynamic_cast<const Buff7001*>(&meal))
    return {{.stat = Damage, .value = pie->GetFirst().damage}};
  if (const auto* bread = dynamic_cast<const Buff7002*>(&meal))
    return {{.stat = Armor, .value = bread->GetFirst().armor},
            {.stat = Resistance, .value = bread->GetFirst().magicResistance}};
  if (const auto* tea = dynamic_cast<const Buff7004*>(&meal))
    return {{.stat = CooldownReduction, .value = tea->GetFirst().decreaseCooldown, .ofTheRest = true}};
  if (const auto* soup = dynamic_cast<const Buff7005*>(&meal))
    return {{.stat = CritDamageBonus, .value = soup->GetFirst().increaseCritical}};
  if (const auto* breakfast = dynamic_cast<const Buff7006*>(&meal))
    return {{.stat = Health, .value = breakfast->GetFirst().increaseMaxHp}};
  return {};
}

// Spells don't die, so theirs is put on them once.
static void Sweeten(const Buff7003& honey) {
  for (Spell::SpellUnitBase* spell : SpellBook::Instance().Spells())
    for (const SpellEnhancement& row : honey.spellEnhancements)
      if (spell->Hero() && spell->Id() == row.spellId)
        spell->Stats().AddStatModifier(
            RPGStatType::Damage,
            {.order = ModifierType::TotalPercent, .value = row.increaseDamageRatio, .stacks = true, .stays = true});
}

DefensiveBuffManager& DefensiveBuffManager::OfBattle() {
  return GamePlayControllerBase::Instance()->Object().GetOrAdd<DefensiveBuffManager>();
}

const BuffBase* DefensiveBuffManager::Meal(int buffId) {
  return GameContainer::Instance().Get<UnitDataBase>().GetDefenseModeBuff(buffId);
}

int DefensiveBuffManager::Price(int buffId) {
  for (const BuffExchangeRate& row : GameContainer::Instance().Get<UnitDataBase>().LoadBuffExchange().exchangeRates)
    if (row.buffId == std::to_string(buffId)) return row.price;
  return 0;
}

int DefensiveBuffManager::Quantity(int buffId) const {
  const int* count = bought.Find(buffId);
  return count ? *count : 0;
}

bool DefensiveBuffManager::CanBuy(int buffId) const {
  const int price = Price(buffId);
  return price > 0 && price <= GamePlayData::Instance().GetMoneyInGame(MoneyInGameType::Gold);
}

bool DefensiveBuffManager::CanBuyAny() const {
  for (int id = first; id <= last; id++)
    if (CanBuy(id)) return true;
  return false;
}

bool DefensiveBuffManager::Buy(int buffId) {
  const GamePlayControllerBase& battle = *GamePlayControllerBase::Instance();
  const BuffBase* meal = Meal(buffId);
  if (!meal || battle.State == GamePlayState::End || !CanBuy(buffId)) return false;
  GamePlayData::Instance().SubMoneyInGame(MoneyInGameType::Gold, Price(buffId));
  bought[buffId]++;
  if (const auto* honey = dynamic_cast<const Buff7003*>(meal)) Sweeten(*honey);
  for (HeroBase* hero : battle.GetHeroes())
    for (const HeroGains::Gain& gain : GainsOf(*meal))
      if (gain.value > 0) HeroGains::OfBattle().Give(*hero, gain);
  FirebaseLogic::Instance().DefenseModeBuffEarn(std::to_string(UserData::Instance().userHeroDefenseData->battleId),
                                                std::to_string(CallWave::Instance()->CurrWave()),
                                                std::to_string(buffId), "1");
  return true;
}

}  // namespace Drevan
