#include "game/data/skins.h"

#include "game/data/rows.h"

namespace Drevan::Skin {

Engine::Dict<RPGStatType, float> SkinItem::GetStats() const {
  const std::pair<RPGStatType, float> all[] = {{RPGStatType::Health, stat.health},
                                               {RPGStatType::Armor, stat.armor},
                                               {RPGStatType::Damage, stat.damage},
                                               {RPGStatType::Resistance, stat.resistance},
                                               {RPGStatType::MoveSpeed, stat.moveSpeed},
                                               {RPGStatType::AttackSpeed, stat.attackSpeed},
                                               {RPGStatType::CritChance, stat.critChance},
                                               {RPGStatType::CritDamage, stat.critDamage},
                                               {RPGStatType::HpRegeneration, stat.hpRegeneration},
                                               {RPGStatType::TimeRevive, stat.timeRevive},
                                               {RPGStatType::BlockEnemy, float(stat.blockEnemy)},
                                               {RPGStatType::DetectBlock, stat.detectBlock}};
  Engine::Dict<RPGStatType, float> stats;
  for (auto& [type, value] : all)
    if (value > 0) stats.Add(type, value);
  return stats;
}

const SkinItem* SkinDatabase::GetSkin(int skinId) const { return FindRow(items, &SkinItem::skinId, skinId); }

std::vector<const SkinItem*> SkinDatabase::GetSkinItemByHeroId(int heroId) const {
  std::vector<const SkinItem*> skins;
  for (const SkinItem& item : items)
    if (item.GetHeroId() == heroId && item.skinId > heroId * 10 + 1) skins.push_back(&item);
  return skins;
}

const SkinStoreItem& SkinStoreData::GetItemById(int id) const {
  for (const SkinStoreItem& item : items)
    if (!item.rewards.empty() && item.rewards.front().id == id) return item;
  throw std::out_of_range("SkinStoreData.GetItemById: id not found");
}

}  // namespace Drevan::Skin
