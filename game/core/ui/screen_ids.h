#pragma once

namespace Drevan {

// Every screen of the game: the path of its layout.
struct ScreenIds {
  // clang-format off
#define SCREEN(name) static constexpr const char* name = "Art/Prefabs/Screens/" #name;
  SCREEN(tap_to_start) SCREEN(home) SCREEN(loading) SCREEN(toast_short_noti_panel) SCREEN(single_reward)
  SCREEN(multi_reward) SCREEN(patch_note) SCREEN(popup_ban) SCREEN(popup_force_update) SCREEN(popup_server_maintain)
  SCREEN(popup_login) SCREEN(popup_pick_language) SCREEN(popup_setting) SCREEN(popup_profile)
  SCREEN(popup_change_avatar) SCREEN(popup_change_name) SCREEN(popup_giftcode) SCREEN(popup_rating)
  SCREEN(comunity_popup) SCREEN(popup_notice) SCREEN(popup_notice_form_2) SCREEN(popup_notice_text)
  SCREEN(popup_notice_dont_ask_again_today) SCREEN(popup_notice_unlock_system) SCREEN(popup_notice_introduce_daderu)
  SCREEN(popup_info) SCREEN(popup_info_big) SCREEN(popup_quit_game) SCREEN(item_info) SCREEN(daily_reward)

  SCREEN(change_world) SCREEN(campaign_info)

  SCREEN(game_play) SCREEN(game_play_hero_defense) SCREEN(game_play_tournament) SCREEN(game_pause)
  SCREEN(game_victory) SCREEN(game_defeat) SCREEN(hero_defense_result) SCREEN(tournament_result)
  SCREEN(new_enemies_popup) SCREEN(defensive_buff_panel) SCREEN(popup_watch_ads_add_life_point)
  SCREEN(popup_watch_ads_call_hero) SCREEN(popup_tower_unlock)

  SCREEN(hero_room_scene) SCREEN(skin_info_window) SCREEN(popup_new_hero) SCREEN(tower_upgrade_system)
  SCREEN(popup_reset_upgrade_tower) SCREEN(encyclopedia_window)

  SCREEN(gacha_scene) SCREEN(rune_gacha_info) SCREEN(spell_gacha_info) SCREEN(rune_inventory_info)
  SCREEN(rune_item_inventory_info) SCREEN(popup_enhance_rune) SCREEN(popup_notice_dismantle)
  SCREEN(popup_item_spell_info) SCREEN(popup_spell_info) SCREEN(popup_shard_conversion)

  SCREEN(shop_scene) SCREEN(popup_buy_confirm) SCREEN(popup_iap_confirm) SCREEN(popup_buy_now)
  SCREEN(popup_buy_now_new) SCREEN(popup_buy_stamina) SCREEN(popup_offer_package) SCREEN(popup_spell_package)
  SCREEN(popup_subscription) SCREEN(subscription_select_daily_reward) SCREEN(subscription_reselect_daily_reward)
  SCREEN(subscription_tab_infor) SCREEN(first_purchase_popup) SCREEN(popp_starter_pack) SCREEN(hero_4_bundle)
  SCREEN(hero_5_bundle) SCREEN(hero_4_resource_flash_sale) SCREEN(rune_flash_sale) SCREEN(spell_flash_sale)
  SCREEN(rune_package) SCREEN(rewarded_ads) SCREEN(popup_watch_ads_or_use_gem) SCREEN(popup_watch_ads_rewards)
  SCREEN(popup_watch_ads_rewards_general) SCREEN(popup_watch_ads_daily_check_in)

  SCREEN(quest_scene)

  SCREEN(pre_register) SCREEN(popup_battle_pass) SCREEN(seasonal_battle_pass) SCREEN(glory_road_getmore)
  SCREEN(hero_academy_event) SCREEN(new_hero_event) SCREEN(upcoming_hero_event) SCREEN(limited_event)
  SCREEN(popup_buy_key_new_hero) SCREEN(popup_upgrade_box_new_hero) SCREEN(popup_preview_reward_new_hero_box)
  SCREEN(popup_preview_reward_bingo) SCREEN(popup_event_exchange_rewards) SCREEN(popup_select_rune_event_exchange)
  SCREEN(popup_buy_token_event_lucky_wheel)

  SCREEN(tournament_lobby) SCREEN(tournament_select_heroes_popup) SCREEN(popup_buy_tournament_ticket)
  SCREEN(popup_out_of_tournament_ticket) SCREEN(popup_reward_tournament) SCREEN(popup_claim_reward_tournament)
  SCREEN(popup_tournament_spell_banned) SCREEN(popup_leaderboard_top_player) SCREEN(popup_change_buff)
  SCREEN(hero_defend_mode_scene) SCREEN(hero_defend_select_hero) SCREEN(popup_select_defend_point)
  SCREEN(popup_unlock_defend_point) SCREEN(popup_buff_dsp) SCREEN(popup_preview_reward_defense_mode)

  SCREEN(tutorial) SCREEN(popup_cheat) SCREEN(marketing_cheat)
#undef SCREEN
  // clang-format on
};

}  // namespace Drevan
