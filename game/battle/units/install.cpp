#include "game/install.h"

#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/object/template.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/hero_base.h"
#include "game/core/base/text_format.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

using namespace Engine;

static void Lift(SceneObject& pattern, std::string_view part, float height) {
  SceneObject& object = *pattern.Child(part);
  const Vec3 place = object.LocalPosition();
  object.SetLocalPosition({place.x, height, place.z});
}

// How large each is shown of what its kind says, so that crowds can be counted. The skeletons' scales agree.
static float Shown(UnitSize size) { return size == UnitSize::Boss ? 0.9f : size == UnitSize::MiniBoss ? 0.85f : 0.7f; }

// Gives the pattern of all enemies the size of one kind.
static void Shape(SceneObject& pattern, const EnemyKind& kind) {
  const float height = kind.height * Shown(kind.size);
  Lift(pattern, "health_bar", height + 0.1f);
  Lift(pattern, "status_bar", height + 0.22f);
  if (kind.size == UnitSize::Boss) pattern.Child("health_bar")->SetLocalScale({3.6f, 1.5f});
  Lift(pattern, "muzzle", height / 2);
  // A flyer is met both on the ground below it and where it is seen.
  const float girth = kind.hover > 0                    ? kind.hover / 2 + 0.1f
                      : kind.size == UnitSize::Boss     ? 0.5f
                      : kind.size == UnitSize::MiniBoss ? 0.35f
                                                        : 0.25f;
  Lift(pattern, "body", girth);
  pattern.Child("body")->Get<CircleCollider>()->radius = girth;
  pattern.Child("attack")->Get<CircleCollider>()->radius = std::max(kind.meleeReach + 0.2f, 0.f);
  pattern.Get<EnemyBase>()->mySize = kind.size;
  if (kind.sight <= 0) return;
  SceneObject& sight = SceneObject::Make("sight", &pattern);
  sight.layer = "find_enemies";
  sight.Add<CircleCollider>().radius = kind.sight;
  sight.Add<AllyTargetCollection>().targetType = MoveType::All;
}

static void Shape(SceneObject& pattern, const HeroKind& kind) {
  constexpr float shown = 0.9f;
  Lift(pattern, "health_bar", kind.height * shown + 0.1f);
  Lift(pattern, "status_bar", kind.height * shown + 0.22f);
  pattern.Get<HeroBase>()->heroId = kind.id;
}

// Heroes and enemies without a template of their own.
static std::unique_ptr<Template> MakeUnit(const std::string& path) {
  constexpr std::string_view folder = "Art/Prefabs/GamePlays/Units/";
  if (!path.starts_with(folder)) return nullptr;
  const std::string name = path.substr(folder.size());
  const int id = std::atoi(name.c_str());
  if (std::to_string(id) != name) return nullptr;
  const auto like = [&](std::string_view pattern) {
    return Template::Read(Json::Parse(Format(R"({{"like": "{0}{1}", "name": "{2}"}})", folder, pattern, name)));
  };
  constexpr std::string_view enemy = R"({{"like": "Art/Prefabs/GamePlays/Units/enemy", "name": "{1}",
    "components": {{"{0}": {{"normalAttackBox": "attack", "pointSpawnBullet": "muzzle"}}}}}})";
  std::unique_ptr<Template> made;
  if (const HeroKind& kind = HeroKind::Of(id); kind.id) {
    made = like(kind.shoots ? "hero_shooter" : "hero");
    Shape(made->Pattern(), kind);
  } else if (const EnemyKind& kind = EnemyKind::Of(id);
             kind.id || GameContainer::Instance().Get<UnitDataBase>().GetEnemyById(id)) {
    made = Template::Read(Json::Parse(Format(enemy, kind.component, name)));
    Shape(made->Pattern(), kind);
  }
  return made;
}

void InstallUnits() { Assets::AddSource(MakeUnit); }

}  // namespace Drevan
