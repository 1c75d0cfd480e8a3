#include "game/battle/units/install.h"

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/object/template.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/base/text_format.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

using namespace Engine;

// Gives the pattern of all enemies the size of one kind.
static void Shape(SceneObject& pattern, const EnemyKind& kind) {
  const auto lift = [&](std::string_view part, float height) {
    SceneObject& object = *pattern.Child(part);
    const Vec3 place = object.LocalPosition();
    object.SetLocalPosition({place.x, height, place.z});
  };
  lift("health_bar", kind.height + 0.1f);
  lift("status_bar", kind.height + 0.25f);
  lift("muzzle", kind.height / 2);
  // A flyer is met both on the ground below it and where it is seen.
  const float girth = kind.hover > 0                    ? kind.hover / 2 + 0.1f
                      : kind.size == UnitSize::Boss     ? 0.5f
                      : kind.size == UnitSize::MiniBoss ? 0.35f
                                                        : 0.25f;
  lift("body", girth);
  pattern.Child("body")->Get<CircleCollider>()->radius = girth;
  pattern.Child("attack")->Get<CircleCollider>()->radius = kind.meleeReach + 0.2f;
  pattern.Get<EnemyBase>()->mySize = kind.size;
  if (kind.sight <= 0) return;
  SceneObject& sight = SceneObject::Make("sight", &pattern);
  sight.layer = "find_enemies";
  sight.Add<CircleCollider>().radius = kind.sight;
  sight.Add<AllyTargetCollection>().targetType = MoveType::All;
}

static std::unique_ptr<Template> MakePlainEnemy(const std::string& path) {
  constexpr std::string_view folder = "Art/Prefabs/GamePlays/Units/";
  if (!path.starts_with(folder)) return nullptr;
  const std::string name = path.substr(folder.size());
  const int id = std::atoi(name.c_str());
  if (std::to_string(id) != name || !GameContainer::Instance().Get<UnitDataBase>().GetEnemyById(id)) return nullptr;
  auto made = Template::Read(Json::Parse(Format(R"({{"like": "{0}enemy", "name": "{1}"}})", folder, name)));
  Shape(made->Pattern(), EnemyKind::Of(id));
  return made;
}

void InstallUnits() { Assets::AddSource(MakePlainEnemy); }

}  // namespace Drevan
