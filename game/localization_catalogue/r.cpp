#include "game/localization_catalogue/r.h"

#include "game/core/text/localization.h"

namespace Drevan::R {

static std::string Composed(const char* sheet, const char* key, int id) {
  return Localization::Current().Get(sheet, Format(key, id));
}

std::string enemy::GetNameEnemy(int enemyId) { return Composed("enemy", "enemy_name_{0}", enemyId); }
std::string enemy::GetDesEnemy(int enemyId) { return Composed("enemy", "enemy_des_{0}", enemyId); }
std::string enemy::GetWarnEnemy(int enemyId) { return Composed("enemy", "enemy_warn_{0}", enemyId); }
std::string heroes::GetNameHero(int heroId) { return Composed("heroes", "hero_name_{0}", heroId); }
std::string heroes::GetTagHero(int heroId) { return Composed("heroes", "hero_tag_{0}", heroId); }

}  // namespace Drevan::R
