#include "game/competitive/ranking.h"

#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/utilities/ultilities.h"
#include "game/data/game_container.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

std::string Ranking::NameOf(const std::string& written) {
  constexpr int letters = 18;
  std::string name;
  int count = 0;
  for (std::size_t i = 0; i < written.size(); i++) {
    const auto byte = static_cast<unsigned char>(written[i]);
    const bool beginsLetter = (byte & 0xc0) != 0x80;
    if (beginsLetter && ++count > letters) return name + "...";
    if (byte < ' ') continue;
    name += byte == '<' ? '(' : byte == '>' ? ')' : written[i];
  }
  return name;
}

int Ranking::RowOf(int rank, std::size_t rows) { return std::clamp(rank - 1, 0, int(std::min(rows, longest)) - 1); }

std::string Ranking::NumberOf(std::int64_t value) {
  return Ultilities::FormatCurrence(float(std::max<std::int64_t>(value, 0)));
}

void Ranking::ShowTeam(const std::vector<Engine::Ref<HeroBarCellTopPlayerView>>& cells, const Heroes& heroes) {
  std::size_t place = 0;
  for (const auto& hero : heroes) {
    if (place == cells.size()) break;
    const HeroData* known = GameContainer::Instance().GetHeroData(hero.HeroId);
    if (!known) continue;
    HeroBarCellTopPlayerView& cell = *cells[place++];
    cell.Object().SetActive(true);
    cell.iconHero->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_icon_{0}", hero.HeroId)));
    cell.txtLevel->SetText(std::to_string(std::clamp(hero.HeroLevel, 1, 99)));
  }
  for (; place < cells.size(); place++) cells[place]->Object().SetActive(false);
}

Ranking::Heroes Ranking::OwnTeam() {
  Heroes team;
  UserHeroData& heroes = UserHeroes();
  for (const HeroSelectedData& one : heroes.selectedHeroes)
    if (const HeroItem* hero = heroes.GetHeroById(one.heroId)) team.push_back({one.heroId, hero->level});
  return team;
}

}  // namespace Drevan
