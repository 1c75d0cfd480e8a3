#include "game/competitive/lamp/kitchen.h"

#include "engine/sound/sound.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/spells/spell_book.h"
#include "game/battle/units/hero_base.h"
#include "game/competitive/hero_gains.h"
#include "game/competitive/lamp/hero_defense_battle.h"
#include "game/core/assets/sound_constant.h"
#include "game/data/defense.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"
#include "game/online/reports.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_defense_data.h"

namespace Drevan {

// Those spells of heroes that a meal helps, and how much.
static std::vector<std::pair<Spell::SpellUnitBase*, float>> Sweetened(const BuffBase& meal) {
  std::vector<std::pair<Spell::SpellUnitBase*, float>> spells;
  for (Spell::SpellUnitBase* spell : SpellBook::Instance().Spells())
    if (const float ratio = meal.GainOfSpell(spell->Id()); spell->Hero() && ratio > 0)
      spells.emplace_back(spell, ratio);
  return spells;
}

// The lamp holds most enemies, so what makes heroes hardier is for it, too.
static void Feed(DefensivePointBase& lamp, const HeroGains::Gain& gain) {
  using enum RPGStatType;
  if (gain.stat != Armor && gain.stat != Resistance && gain.stat != Health) return;
  lamp.Stats().AddStatModifier(gain.stat, {.order = gain.order, .value = gain.value, .stacks = true, .stays = true});
  if (gain.stat == Health) lamp.Stats().GetHealth()->Heal(gain.value);
}

DefensiveBuffManager& DefensiveBuffManager::OfBattle() {
  return GamePlayControllerBase::Instance()->Object().GetOrAdd<DefensiveBuffManager>();
}

const BuffBase* DefensiveBuffManager::Meal(int buffId) {
  return GameContainer::Instance().Get<UnitDataBase>().GetDefenseModeBuff(buffId);
}

std::vector<int> DefensiveBuffManager::Menu() {
  std::vector<int> meals;
  for (int id = first; id <= last; id++) {
    const BuffBase* meal = Meal(id);
    if (meal && (!meal->Gains().empty() || !Sweetened(*meal).empty())) meals.push_back(id);
  }
  return meals;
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
  return std::ranges::any_of(Menu(), [this](int id) { return CanBuy(id); });
}

bool DefensiveBuffManager::Buy(int buffId) {
  const GamePlayControllerBase& battle = *GamePlayControllerBase::Instance();
  const BuffBase* meal = Meal(buffId);
  if (!meal || battle.State == GamePlayState::End || !CanBuy(buffId)) return false;
  GamePlayData::Instance().SubMoneyInGame(MoneyInGameType::Gold, Price(buffId));
  Engine::Sound::Play(SoundConstant::PURCHASE);
  bought[buffId]++;
  for (const auto& [spell, ratio] : Sweetened(*meal))  // spells don't die, so theirs is put on them once
    spell->Stats().AddStatModifier(
        RPGStatType::Damage, {.order = ModifierType::TotalPercent, .value = ratio, .stacks = true, .stays = true});
  const auto* defense = dynamic_cast<const HeroDefenseGamePlayController*>(&battle);
  for (const MealGain& row : meal->Gains()) {
    const HeroGains::Gain gain{.stat = row.stat, .value = row.value, .ofTheRest = row.ofTheRest};
    if (gain.value <= 0) continue;
    for (HeroBase* hero : battle.GetHeroes()) HeroGains::OfBattle().Give(*hero, gain);
    if (defense && defense->Lamp()) Feed(*defense->Lamp(), gain);
  }
  FirebaseLogic::Instance().DefenseModeBuffEarn(std::to_string(UserLamp().battleId),
                                                std::to_string(CallWave::Instance()->CurrWave()),
                                                std::to_string(buffId), "1");
  return true;
}

}  // namespace Drevan
