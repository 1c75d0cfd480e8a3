#include "game/kit/reward_look.h"

#include "game/core/assets/resource_utils.h"
#include "game/core/text/localization.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/game_container.h"
#include "game/data/inventory.h"
#include "game/data/spells.h"
#include "game/data/table_texts.h"
#include "game/localization_catalogue/currency_type.h"
#include "game/localization_catalogue/gameplay.h"

namespace Drevan {

using Engine::Picture;

namespace {

constexpr int specialRarity = 2;  // the least that a special random thing has

std::string Text(const char* sheet, const char* key, int id) {
  return Localization::Current().Get(sheet, Format(key, id));
}

// What may come alone has a word for that.
std::string NameOfMoney(const Reward& money) {
  const auto one = Localization::Current().Find(Format("currency_type.currency_{0}_one", money.id));
  return money.number == 1 && one ? *one : Ultilities::GetNameCurrency(money.id);
}

// 0 for one that isn't in the tables.
int GetRaritySpell(int spellId) {
  const auto& spells = GameContainer::Instance().Get<InventoryDataBase>().Get<Spell::SpellDataBases>();
  const Spell::SpellDataBase* spell = spells.GetSpellDataBase(spellId);
  return spell ? spell->spellStatDatas.rarity : 0;
}

RewardText DescribeInventory(const Reward& item, bool isShard) {
  using namespace Ultilities;
  const int id = item.id;
  const auto packOfRunes = [&](int rarity) {
    const std::string name = GetRarity(rarity);
    return RewardText{L::currency_type::inventory_random_rune(name),
                      L::currency_type::inventory_rune_pack_random_des(item.number, name), rarity};
  };
  const auto packOfSpells = [&](int rarity) {
    return RewardText{L::currency_type::inventory_spell_pack_random(),
                      L::currency_type::inventory_spell_pack_random_des_1(item.number, GetRarity(rarity)), rarity};
  };

  switch (item.itemType) {
    case InventoryType::Spell:
      if (isShard)
        return {L::gameplay::specific_shard_name(GetNameSpell(id)),
                L::currency_type::inventory_unique_spell_fragment_des(GetNameSpell(id)), GetRaritySpell(id)};
      return {GetNameSpell(id), Text("spell", "spell_default_description_{0}", GetSpellIdFamily(id)),
              GetRaritySpell(id)};
    case InventoryType::Rune: {
      const auto [kind, rarity] = InventoryDataBase::GetRuneId(id);
      return {GetNameRune(id), Text("rune", "rune_detail_des_{0}", kind), rarity};
    }
    case InventoryType::SpellFragment:
      return {L::gameplay::specific_shard_name(GetRarity(id)), L::currency_type::inventory_spell_fragment_des(), id};
    case InventoryType::SpellSpecial:
      return {L::currency_type::inventory_spell_pack_random(), L::currency_type::inventory_spell_pack_random_des("3"),
              specialRarity};
    case InventoryType::RandomRune0:
    case InventoryType::RandomRune1:
    case InventoryType::RandomRune2:
    case InventoryType::RandomRune3:
    case InventoryType::RandomRune4:
      return packOfRunes(item.itemType - InventoryType::RandomRune0);
    case InventoryType::RandomSpell0:
    case InventoryType::RandomSpell1:
    case InventoryType::RandomSpell2:
    case InventoryType::RandomSpell3:
    case InventoryType::RandomSpell4:
      return packOfSpells(item.itemType - InventoryType::RandomSpell0);
    case InventoryType::RandomSpecialSpell:
      return {L::currency_type::inventory_spell_pack_random(), "", specialRarity};
    case InventoryType::RandomSpecialRune:
      return {L::currency_type::inventory_rune_pack_random(), L::currency_type::inventory_random_rune_item_detail_des(),
              specialRarity};
    default:
      return {};
  }
}

}  // namespace

RewardText DescribeItem(const Reward& item, bool isShard) {
  switch (item.type) {
    case ResourceType::Money:
      return {NameOfMoney(item), Text("currency_type", "currency_{0}_des", item.id),
              Ultilities::GetRarityMoney(item.id)};
    case ResourceType::Inventory:
      return DescribeInventory(item, isShard);
    case ResourceType::Hero:
      return {Ultilities::GetNameHero(item.id), "", 4};
    case ResourceType::SkinHero:
      return {Ultilities::GetNameSkin(item.id), "", 3};
    default:
      return {};
  }
}

RewardText DescribeToast(const Reward& reward) {
  RewardText text = DescribeItem(reward, false);
  if (reward.type == ResourceType::Inventory && reward.itemType == InventoryType::SpellFragment)
    text.name = L::gameplay::common_shard();
  if (reward.type != ResourceType::Money)
    text.description = reward.type == ResourceType::Hero ? Ultilities::GetTagHero(reward.id) : "";
  return text;
}

Picture ItemLook::Background() const {
  return ResourceUtils::GetSpriteAtlas("border_item", Format("bgr_rarity_{0}", rarity));
}
Picture ItemLook::Border() const {
  return ResourceUtils::GetSpriteAtlas("border_item", Format("border_{0}_rect", rarity));
}

ItemLook LookOfItem(const Reward& item) {
  const auto spell = [](int rarity, const std::string& sprite) {
    return ItemLook{.rarity = rarity, .icon = ResourceUtils::GetSpriteSpell(sprite)};
  };
  const auto rune = [](int rarity, const std::string& sign) {
    return ItemLook{.rarity = rarity,
                    .stone = ResourceUtils::GetSpriteAtlas("rune", Format("icon_rune_{0}", rarity)),
                    .sign = ResourceUtils::GetSpriteAtlas("rune", sign)};
  };
  const int type = item.itemType;
  if (type == InventoryType::Spell) return spell(GetRaritySpell(item.id), Format("icon_{0}_0", item.id));
  if (type == InventoryType::Rune) {
    const auto [kind, rarity] = InventoryDataBase::GetRuneId(item.id);
    return rune(rarity, Format("icon_{0}", kind));
  }
  if (type == InventoryType::SpellFragment) return spell(item.id, Format("icon_fragment_{0}", item.id));
  if (type >= InventoryType::RandomRune0 && type <= InventoryType::RandomRune4)
    return rune(type - InventoryType::RandomRune0, "icon_unknow");
  if (type >= InventoryType::RandomSpell0 && type <= InventoryType::RandomSpell4) {
    const int rarity = type - InventoryType::RandomSpell0;
    return spell(rarity, Format("icon_random_spell_{0}", rarity));
  }
  if (type == InventoryType::RandomSpecialRune) return rune(specialRarity, "icon_unknow");
  return spell(specialRarity, "icon_random_spell");
}

}  // namespace Drevan
