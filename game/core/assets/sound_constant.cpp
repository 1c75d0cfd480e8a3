#include "game/core/assets/sound_constant.h"

#include "engine/base/random.h"
#include "game/core/base/text_format.h"

namespace Drevan {

static std::string OneOf(const char* name, int from, int to) {
  return name + std::to_string(Engine::Random::Looks().Int(from, to + 1));
}

const std::string& SoundConstant::ENEMY_3033_SKILL() {
  static const std::string name = OneOf("sfx_enemy_3033_aoeatk_", 1, 2);
  return name;
}

std::string SoundConstant::EnemySummon() { return OneOf("Sounds/Sfx/Enemy/sfx_boss_warlock_summon_", 1, 2); }

std::string ResourceSoundManager::GetAudioMusic(const std::string& nameAudio) { return "Sounds/Music/" + nameAudio; }
std::string ResourceSoundManager::GetSoundTower(int towerId, const std::string& nameAudio) {
  return Format("Sounds/GamePlay/Tower{0}/{1}", towerId, nameAudio);
}
std::string ResourceSoundManager::GetSoundEnemy(int enemyId, const std::string& nameAudio) {
  return Format("Sounds/Sfx/Enemy/{0}/{1}", enemyId, nameAudio);
}

const char* ResourceSoundManager::GetMusicMapByLvl(int campId) {
  int map = campId % 10000 / 100;
  return map < 5    ? SoundConstant::MusicMapCampaign_1_5
         : map < 10 ? SoundConstant::MusicMapCampaign_6_10
         : map < 15 ? SoundConstant::MusicMapCampaign_11_15
                    : SoundConstant::MusicMapCampaign_16;
}

const char* ResourceSoundManager::GetAmbienceMusicNameByLevel(int id) {
  return id % 10000 / 100 < 16 ? SoundConstant::AMBIENCE_1_16 : SoundConstant::AMBIENCE_17_20;
}

}  // namespace Drevan
