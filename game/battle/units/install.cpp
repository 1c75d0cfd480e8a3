#include "game/battle/units/install.h"

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/object/template.h"
#include "game/core/base/text_format.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

using namespace Engine;

static std::unique_ptr<Template> MakePlainEnemy(const std::string& path) {
  constexpr std::string_view folder = "Art/Prefabs/GamePlays/Units/";
  if (!path.starts_with(folder)) return nullptr;
  const std::string name = path.substr(folder.size());
  const int id = std::atoi(name.c_str());
  if (std::to_string(id) != name || !GameContainer::Instance().Get<UnitDataBase>().GetEnemyById(id)) return nullptr;
  return Template::Read(Json::Parse(Format(R"({{"like": "{0}enemy", "name": "{1}"}})", folder, name)));
}

void InstallUnits() { Assets::AddSource(MakePlainEnemy); }

}  // namespace Drevan
