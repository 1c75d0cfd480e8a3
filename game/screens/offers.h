#pragma once

#include "game/core/ui/screen.h"

// Offers of the shop, and of its chests.
namespace Drevan {

SCREEN(popup_buy_now)
SCREEN(popup_buy_now_new)
SCREEN(popup_spell_package)
SCREEN(popup_subscription)
SCREEN(popp_starter_pack)
SCREEN(hero_4_bundle)
SCREEN(hero_5_bundle)
SCREEN(hero_4_resource_flash_sale)
SCREEN(rune_flash_sale)
SCREEN(spell_flash_sale)
SCREEN(rune_package)

}  // namespace Drevan
