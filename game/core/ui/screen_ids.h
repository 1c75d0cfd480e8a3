#pragma once

#include "game/core/ui/screen.h"

// The screens that the core itself opens or asks for. All others stand beside what they are opened with.
namespace Drevan {

struct GamePlayWindowProperties;
struct PopupTowerUnlockProperty;
struct UnlockSystemWindowProperties;

SCREEN(tap_to_start)
SCREEN(home)
SCREEN(loading)
SCREEN(popup_ban)
SCREEN(popup_notice_unlock_system, UnlockSystemWindowProperties)
SCREEN(game_play, GamePlayWindowProperties)
SCREEN(game_play_hero_defense, GamePlayWindowProperties)
SCREEN(game_play_tournament, GamePlayWindowProperties)
SCREEN(game_pause)
SCREEN(popup_tower_unlock, PopupTowerUnlockProperty)
SCREEN(popup_cheat)
SCREEN(marketing_cheat)

// Nothing opens these.
namespace ScreenIds {
inline constexpr AnyScreen tutorial{"Art/Prefabs/Screens/tutorial"};
inline constexpr AnyScreen defensive_buff_panel{"Art/Prefabs/Screens/defensive_buff_panel"};
inline constexpr AnyScreen popup_buy_confirm{"Art/Prefabs/Screens/popup_buy_confirm"};
}  // namespace ScreenIds

}  // namespace Drevan
