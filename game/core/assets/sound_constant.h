#pragma once

#include <string>

namespace Drevan {

// clang-format off
#define WHOLE_SOUND_NAMES(SOUND) \
  SOUND(BUTTON_CLICK, "Sounds/Sfx/UI/sfx_ui_click") SOUND(POPUP_CLOSE, "Sounds/Sfx/UI/sfx_ui_popup_close") \
  SOUND(POPUP_OPEN, "Sounds/Sfx/UI/sfx_ui_popup_open") SOUND(VICTORY, "Sounds/Sfx/UI/sfx_ui_victory") \
  SOUND(DEFEAT, "Sounds/Sfx/UI/sfx_ui_defeat") SOUND(STAR_RESULT, "Sounds/Sfx/UI/sfx_ui_star") \
  SOUND(CONFIRM, "Sounds/Sfx/UI/sfx_ui_confirm") SOUND(TOWER_UPGRADE, "Sounds/Sfx/UI/sfx_tower_build") \
  SOUND(TOWER_SELL, "Sounds/Sfx/UI/sfx_tower_sell") SOUND(CHEER, "Sounds/Sfx/UI/sfx_cheer") SOUND(LAMP_OUT, "Sounds/Sfx/UI/sfx_lamp_out") \
  SOUND(SENT, "Sounds/Sfx/UI/sfx_sent") SOUND(REFUSED, "Sounds/Sfx/UI/sfx_refused") SOUND(HEARTBEAT, "Sounds/Sfx/UI/sfx_heartbeat") \
  SOUND(FINAL_WAVE, "Sounds/Sfx/UI/sfx_ui_finalwave") \
  SOUND(PURCHASE, "Sounds/Sfx/UI/sfx_ui_buy") \
  SOUND(SOUND_SLOT_MACHINE_JACKPOT, "Sounds/Sfx/UI/sfx_slot_machine_jackpot") \
  SOUND(USER_UPGRADE, "Sounds/Sfx/UI/sfx_ui_skill_select") SOUND(GEM_COUNT, "Sounds/Sfx/UI/sfx_ui_gem_count") \
  SOUND(HERO_REVIVE, "Sounds/Sfx/1001/sfx_hero_mender_active") \
  SOUND(HERO_1001_PASSIVE_1, "Sounds/Sfx/1001/sfx_hero_mage_active_explode_3") \
  SOUND(HERO_1001_SKILL_IMPACT, "Sounds/Sfx/1001/sfx_hero_1001_active_impact") \
  SOUND(HERO_1001_SKILL_JUMP, "Sounds/Sfx/1001/sfx_hero_1001_active_jump") \
  SOUND(HERO_1001_PASSIVE_3, "Sounds/Sfx/1001/sfx_hero_thrower_passive_3_Throw") \
  SOUND(ENEMY_1001_DIE, "Sounds/Sfx/1001/sfx_hero_lancer_die_1") \
  SOUND(HERO_1002_SHOOT, "Sounds/Sfx/1002/sfx_hero_ranger_active_shoot_1") \
  SOUND(HERO_1002_EXPLODE, "Sounds/Sfx/1002/sfx_hero_mage_active_explode_1") \
  SOUND(HERO_1003_FORM1_TO_FORM2, "Sounds/Sfx/1003/sfx_hero_shifter_active_wolf") \
  SOUND(HERO_1003_FORM2_TO_FORM1, "Sounds/Sfx/1003/sfx_hero_shifter_active_human") \
  SOUND(HERO_1003_PASSIVE_1_FORM_1, "Sounds/Sfx/1003/sfx_hero_captain_die") \
  SOUND(HERO_1003_PASSIVE_1_FORM_2, "Sounds/Sfx/1003/sfx_hero_captain_passive3") \
  SOUND(HERO_1003_PASSIVE_2, "Sounds/Sfx/1003/sfx_hero_captain_active_start") \
  SOUND(HERO_1003_PASSIVE_3, "Sounds/Sfx/1003/sfx_hero_reaper_skill_passive3_getsoul") \
  SOUND(HERO_1003_DIE_FORM_1, "Sounds/Sfx/1003/sfx_hero_shifter_die_human") \
  SOUND(HERO_1003_DIE_FORM_2, "Sounds/Sfx/1003/sfx_hero_shifter_die_wolf") \
  SOUND(HERO_1005_MELEE, "Sounds/Sfx/1005/sfx_impact_magic_2") \
  SOUND(HERO_1005_RANGE, "Sounds/Sfx/1005/sfx_hero_mage_normalatk_shoot") \
  SOUND(HERO_1005_ACTIVE_SKILL_CHARGE, "Sounds/Sfx/1005/sfx_active") \
  SOUND(HERO_1005_ACTIVE_SKILL_IMPACT, "Sounds/Sfx/1005/sfx_hero_mage_passive1_1") \
  SOUND(HERO_1005_PASSIVE1, "Sounds/Sfx/1005/sfx_hero_mage_passive2_1") \
  SOUND(HERO_1005_PASSIVE2, "Sounds/Sfx/1005/sfx_hero_mage_active_shoot_2") \
  SOUND(HERO_1005_DIE, "Sounds/Sfx/1005/sfx_hero_mage_die") SOUND(HERO_1005_REVIVE, "Sounds/Sfx/1005/sfx_revive") \
  SOUND(HERO_1006_ACTIVE_IMPACT, "Sounds/Sfx/1006/sfx_hero1006_active_impact") \
  SOUND(HERO_1006_ACTIVE_SLASH, "Sounds/Sfx/1006/sfx_hero1006_active_slash") \
  SOUND(HERO_1006_PASSIVE1, "Sounds/Sfx/1006/sfx_hero1006_passive_1_impact") \
  SOUND(HERO_1006_PASSIVE2, "Sounds/Sfx/1006/sfx_hero1006_passive_2") \
  SOUND(HERO_1006_DIE, "Sounds/Sfx/1006/sfx_hero1006_die") \
  SOUND(HERO_1007_MELEE, "Sounds/Sfx/1007/sfx_1007_basic_attack_melee") \
  SOUND(HERO_1007_ACTIVE_SKILL, "Sounds/Sfx/1007/sfx_1007_active_skill") \
  SOUND(HERO_1007_CLONE_APPEAR, "Sounds/Sfx/1007/sfx_1007_clone_appear") \
  SOUND(HERO_1007_CLONE_EXPLOSION, "Sounds/Sfx/1007/sfx_1007_clone_explosion") \
  SOUND(HERO_1007_PASSIVE3, "Sounds/Sfx/1007/sfx_1007_passive3") SOUND(HERO_1007_DIE, "Sounds/Sfx/1007/sfx_1007_die") \
  SOUND(HERO_1007_REVIVE, "Sounds/Sfx/1007/sfx_1007_revive") \
  SOUND(HERO_1009_BASIC_ATTACK, "Sounds/Sfx/1009/sfx_hero_1009_atk_throw") \
  SOUND(HERO_1009_ACTIVE_SKILL_THROW, "Sounds/Sfx/1009/sfx_hero_1009_active_skill_throw") \
  SOUND(HERO_1009_ACTIVE_SKILL_BACK, "Sounds/Sfx/1009/sfx_hero_1009_active_skill_back") \
  SOUND(HERO_1009_PASSIVE_3, "Sounds/Sfx/1009/sfx_hero_1009_passive 3") \
  SOUND(HERO_1009_DIE, "Sounds/Sfx/1009/sfx_hero_1009_die") \
  SOUND(ENEMY_3005_RAGE_ACTIVATE, "Sounds/Sfx/Enemy/sfx_cast_barrack_431_transform") \
  SOUND(ENEMY_3007_BUFF_HEAL, "Sounds/Sfx/Enemy/sfx_enemy_orcshaman_cast_1") \
  SOUND(ENEMY_3010_BREAK, "Sounds/Sfx/Enemy/sfx_cast_golem_411_explode_2") \
  SOUND(ENEMY_3015_DIE, "Sounds/Sfx/Enemy/sfx_enemy_troll_die") \
  SOUND(ENEMY_3015_RAGE_ACTIVATE, "Sounds/Sfx/Enemy/sfx_enemy_troll_roar") \
  SOUND(ENEMY_3016_DIE, "Sounds/Sfx/Enemy/sfx_boss_warlock_die") \
  SOUND(ENEMY_3016_TOWER_CONTROL, "Sounds/Sfx/Enemy/sfx_enemy_orcshaman_cast_2") \
  SOUND(ENEMY_3027_Skill, "Sounds/Sfx/Enemy/sfx_enemy_3027_skill_impact") \
  SOUND(ENEMY_3036_SKILL_2, "Sounds/Sfx/Enemy/sfx_enemy_3036_skill_buff") \
  SOUND(ENEMY_3036_SKILL_1, "Sounds/Sfx/Enemy/sfx_enemy_3036_skill_silence") \
  SOUND(ENEMY_3031_EXPLOSION, "Sounds/Sfx/Enemy/sfx_enemy_3031_explosion") \
  SOUND(AMBIENCE_1_16, "Sounds/Music/Ambience/sfx_amb_map_1_2") \
  SOUND(AMBIENCE_17_20, "Sounds/Music/Ambience/sfx_amb_map_6") SOUND(POISON, "Sounds/Music/Ambience/sfx_amb_map_6") \
  SOUND(ALLIGATOR_BIT, "Sounds/Music/Ambience/sfx_hero_shifter_normalatk_wolf_3") \
  SOUND(CAVALRY_READY, "Sounds/Music/Ambience/horse_exterior_whinny_05") \
  SOUND(CAVALRY_ATTACK, "Sounds/Music/Ambience/horse_gallop_9") \
  SOUND(SPELL_4001_APPEAR, "Sounds/Sfx/4001/sfx spell 4001 blizzard") \
  SOUND(SPIRIT_EXPLOSION, "Sounds/Sfx/4003/sfx_item_meteorite_1") \
  SOUND(SPELL_4005_HEAL, "Sounds/Sfx/4005/sfx_item_healing") \
  SOUND(SPELL_4006_EXPLOSION, "Sounds/Sfx/4006/sfx_envi_pinenut") \
  SOUND(SPELL_4011_APPEAR, "Sounds/Sfx/4011/sfx_hero_captain_active_launch_3") \
  SOUND(SPELL_4011_DISAPPEAR, "Sounds/Sfx/4011/sfx_cast_mage_412_launch_2") \
  SOUND(SPELL_4011_PASSIVE, "Sounds/Sfx/4011/horror_spell_01") \
  SOUND(SPELL_4004_MELEE_1, "Sounds/Sfx/4004/sfx_spell_4004_star_guardian_atk_1") \
  SOUND(SPELL_4004_MELEE_2, "Sounds/Sfx/4004/sfx_spell_4004_star_guardian_atk_2") \
  SOUND(SPELL_4004_APPEAR, "Sounds/Sfx/4004/sfx_spell_4004_star_guardian")
// clang-format on

// The sounds that the game's code plays, as Engine::Sound knows them. Where a name holds {0}, the caller puts in the
// number of one of several recordings.
struct SoundConstant {
  // clang-format off
#define SOUND(field, name) static constexpr const char* field = name;

  // For ResourceSoundManager::GetAudioMusic.
  SOUND(MusicMenu, "m_menu") SOUND(MusicMapCampaign_1_5, "m_map_1") SOUND(MusicMapCampaign_6_10, "m_map_6")
  SOUND(MusicMapCampaign_11_15, "m_map_16") SOUND(MusicMapCampaign_16, "m_map_34_40")

  // For GetSoundTower.
  SOUND(Tower2001Cast, "sfx_cast_archer_{0}") SOUND(Tower2001CastSkill1, "sfx_cast_archer_7")
  SOUND(Tower2001CastSkill2, "sfx_cast_archer_411") SOUND(Tower2002Cast, "sfx_cast_mage_{0}")
  SOUND(Tower2002ImpactSkill1, "sfx_cast_mage_412_explode_2") SOUND(Tower2002CastSkill2, "sfx_cast_mage_431_aura")
  SOUND(Tower2002ImpactTeleport, "sfx_impact_magic_1") SOUND(Tower2003Impact, "sfx_impact_golem_{0}")
  SOUND(Tower2003CastSkill, "sfx_cast_golem_42_atk_2") SOUND(Tower2004Cast, "sfx_cast_barrack_{0}")
  SOUND(Tower2004UpgradeLvl3, "sfx_cast_barrack_421_2") SOUND(Tower2004CastSkill, "sfx_cast_barrack_431_atk_2")
  SOUND(TOWER_2005_NORMAL_ATTACK, "sfx_tower_2005_basic_atk")
  SOUND(TOWER_2005_NORMAL_ATTACK_IMPACT, "sfx_tower_2005_basic_atk_impact")
  SOUND(TOWER_2005_SKILL_1, "sfx_tower_2005_skill_1")
  SOUND(TOWER_2005_SKILL_1_IMPACT, "sfx_tower_2005_skill_1_impact")
  SOUND(TOWER_2005_SKILL_2, "sfx_tower_2005_skill_2")
  SOUND(TOWER_2006_NORMAL_ATTACK, "sfx_tower_2006_basic_attack_{0}")
  SOUND(TOWER_2006_SPIDER_NORMAL_DIE, "sfx_tower_2006_spider_normal_die_{0}")
  SOUND(TOWER_2006_SKILL_1, "sfx_tower_2006_skill_1") SOUND(TOWER_2006_SKILL_2, "sfx_tower_2006_skill_2")
  SOUND(TOWER_2006_SKILL_1_IMPACT, "sfx_tower_2006_spider_explode")
  SOUND(TOWER_2007_NORMAL_ATTACK_IMPACT, "sfx_tower_2007_basic_attack_impact_{0}")
  SOUND(TOWER_2007_SKILL_1_LAUNCH, "sfx_tower_2007_skill_1_launch")
  SOUND(TOWER_2007_SKILL_1_MAIN_IMPACT, "sfx_tower_2007_skill_1_main_impact")
  SOUND(TOWER_2007_SKILL_1_SMALL_IMPACT, "sfx_tower_2007_skill_1_small_impact")
  SOUND(TOWER_2007_SKILL_2_ACTIVE, "sfx_tower_2007_skill_2_active")
  SOUND(TOWER_2008_TROOP_NORMAL_ATTACK, "sfx_tower_2008_slash_{0}")
  SOUND(TOWER_2008_TROOP_THRUST, "sfx_tower_2008_thrust")
  SOUND(TOWER_2008_TROOP_SKILL, "sfx_tower_2008_skill_1_active")
  SOUND(TOWER_2008_MAGE_NORMAL_ATTACK, "sfx_tower_2008_mage attack_{0}")
  SOUND(TOWER_2008_MAGE_BUFF, "sfx_tower_2008_mage_buff_heal_{0}")

  // For GetSoundEnemy.
  SOUND(ENEMY_3037_CUTSCENE, "sfx_boss_3037_appear_cutscene_sound")
  SOUND(ENEMY_3037_SKILL_1_PHASE_1, "sfx_3037_boss_phase_1_skill_bite")
  SOUND(ENEMY_3037_SKILL_1_PHASE_2, "sfx_boss_3037_skill_1_phase_2_tail_{0}")
  SOUND(ENEMY_3037_SKILL_2_PHASE_2_PREPARE, "sfx_3037_boss_phase_2_skill_2_growl")
  SOUND(ENEMY_3037_SKILL_2_PHASE_2_ACTIVE, "sfx_3037_boss_phase_2_skill_2_bite")
  SOUND(ENEMY_3037_DIE, "sfx_boss_3027_die") SOUND(ENEMY_3038_CUTSCENE, "sfx_boss_3038_appear_cutscene_sound")
  SOUND(ENEMY_3038_SKILL_1_PHASE_1, "sfx_boss_3038_phase_1_skill_1")
  SOUND(ENEMY_3038_SKILL_1_PHASE_2, "sfx_boss_3038_phase_2_skill_1")
  SOUND(ENEMY_3038_SKILL_2_PHASE_2, "sfx_boss_3038_phase_2_skill_2")
  SOUND(ENEMY_3038_SKILL_3_PHASE_2, "sfx_boss_3038_phase_2_skill_3")
  SOUND(ENEMY_3038_NORMAL_ATTACK_IMPACT, "sfx_impact_magic_1") SOUND(ENEMY_3038_DIE, "sfx_boss_3038_die")
  SOUND(ENEMY_3035_SKILL_IMPACT_2, "sfx_enemy_3035_impact_2")

  // Whole names, also as a list.
  WHOLE_SOUND_NAMES(SOUND)
#undef SOUND
#define SOUND(field, name) name,
  static constexpr const char* wholeNames[] = {WHOLE_SOUND_NAMES(SOUND)};
#undef SOUND
  // clang-format on

  static const std::string& ENEMY_3033_SKILL();  // for GetSoundEnemy

  // Whole names of one of several recordings, another one each time.
  static std::string EnemySummon();
};

// Puts the names of sounds together.
struct ResourceSoundManager {
  static std::string GetAudioMusic(const std::string& nameAudio);
  static std::string GetSoundTower(int towerId, const std::string& nameAudio);
  static std::string GetSoundEnemy(int enemyId, const std::string& nameAudio);
  // What plays in a campaign's battle.
  static const char* GetMusicMapByLvl(int campId);  // for GetAudioMusic
  static const char* GetAmbienceMusicNameByLevel(int id);
};

}  // namespace Drevan
