#include "game/core/assets/resource_utils.h"

#include "engine/assets/assets.h"
#include "engine/draw/graphics.h"
#include "engine/effects/effect.h"
#include "engine/effects/recipes.h"
#include "engine/object/template.h"
#include "engine/widgets/layouts.h"
#include "game/core/base/text_format.h"

namespace Drevan {

using namespace Engine;

// Effects have recipes; those that are an object by themselves go back to the pool when they are over.
static std::unique_ptr<Template> MakeEffect(const std::string& path) {
  constexpr std::string_view folder = "Art/Prefabs/VFX/", others = "Art/Prefabs/GamePlays/";
  const bool isOther = path.starts_with(others) && path.find("/Others/") != path.npos;
  if (!isOther && !path.starts_with(folder)) return nullptr;
  const std::string name = path.substr(isOther ? others.size() : folder.size());
  if (!Effects::Recipes::Find(name)) return nullptr;
  auto made = std::make_unique<Template>(name.substr(name.rfind('/') + 1));
  auto& effect = made->Pattern().Add<Effect>();
  effect.effect = name;
  effect.leaves = true;
  return made;
}

void ResourceUtils::InstallEffects() { Assets::AddSource(MakeEffect); }

void ResourceUtils::InstallSources() {
  Assets::AddSource([](const std::string& path) { return Layouts::Get().MakeTemplate(path); });
  InstallEffects();
}

// --- pictures

Picture ResourceUtils::GetSpriteAtlas(std::string_view atlasName, std::string_view spriteName) {
  return Graphics::Get().names.Sprite(atlasName, spriteName);
}

Picture ResourceUtils::GetSprite(std::string_view dir, std::string_view spriteName) {
  const Names::Named* found = Graphics::Get().names.Find("sprites", Format("{0}/{1}", dir, spriteName));
  return found ? found->picture : Picture();
}

// How precious a currency looks: 3 to 1.
static int Tier(int moneyType) {
  switch (moneyType) {
    case 0:
      return 3;
    case 6:
    case 12:
    case 13:
    case 14:
    case 17:
    case 20:
      return 2;
    default:
      return 1;
  }
}

Picture ResourceUtils::GetSpriteTab(std::string_view nameImg) { return GetSpriteAtlas("tab_image", nameImg); }
Picture ResourceUtils::GetIconMoney(int moneyType) { return GetSpriteAtlas("money", std::to_string(moneyType)); }
Picture ResourceUtils::GetBorderMoney(int moneyType) {
  return GetSpriteAtlas("border_item", Format("border_{0}_rect", Tier(moneyType)));
}
Picture ResourceUtils::GetBgrMoney(int moneyType) {
  return GetSpriteAtlas("border_item", Format("bgr_rarity_{0}", Tier(moneyType)));
}
Picture ResourceUtils::GetSpriteEnemyGuide(int enemyId) { return GetSprite("GuideEnemies", std::to_string(enemyId)); }
Picture ResourceUtils::GetSpriteAvatar(int avatarId) { return GetSpriteAvatar(Format("avatar_{0}", avatarId)); }
Picture ResourceUtils::GetSpriteAvatar(std::string_view avatarName) { return GetSpriteAtlas("avatar", avatarName); }
Picture ResourceUtils::GetSpriteHeroIcon(std::string_view spriteName) {
  return GetSpriteAtlas("hero_icons", spriteName);
}
Picture ResourceUtils::GetHeroIcon(int heroId) { return GetSprite("HeroIcons", Format("hero_icon_{0}", heroId)); }
Picture ResourceUtils::GetSpriteSpell(std::string_view spriteName) { return GetSpriteAtlas("spell", spriteName); }
Picture ResourceUtils::GetRankIconLargeTournament(int rank) {
  return GetSpriteAtlas("icon_rank_tournament", Format("icon_rank_{0}_large", rank));
}
Picture ResourceUtils::GetRankIconSmallTournament(int rank) {
  return GetSpriteAtlas("icon_rank_tournament", Format("icon_rank_{0}_small", rank));
}

// --- templates and scene objects

static const Template* Find(std::string_view folder, std::string_view name) {
  return Assets::FindTemplate(Format("Art/Prefabs/{0}/{1}", folder, name));
}

static SceneObject* Spawn(const Template* of, SceneObject* parent) { return of ? &Pool::Spawn(*of, parent) : nullptr; }

static SceneObject* Spawn(const Template* of, Vec3 place, float turn, SceneObject* parent, int preload = 0) {
  if (!of) return nullptr;
  if (preload > 0) Pool::Preload(*of, preload);
  return &Pool::Spawn(*of, place, turn, parent);
}

static SceneObject* SpawnKept(const Template* of, SceneObject* parent) {
  if (of) Pool::Persist(*of);
  return Spawn(of, parent);
}

const Template* ResourceUtils::GetUnitPrefab(std::string_view prefabName) {
  return Find("GamePlays/Units", prefabName);
}
const Template* ResourceUtils::GetTutorial(std::string_view prefabName) { return Find("Tutorial", prefabName); }
const Template* ResourceUtils::LoadStageWorldMap(int indexWorld) {
  return Find("WorldMap", Format("stage_campaign_world_{0}", indexWorld));
}
const Template* ResourceUtils::LoadSkinAvatar(int skinId) {
  return Find("VFX/SkinAvatar", Format("{0}_avatar", skinId));
}

SceneObject* ResourceUtils::GetUnit(std::string_view prefabName, Object* parent) {
  return Spawn(GetUnitPrefab(prefabName), parent);
}
SceneObject* ResourceUtils::GetUnit(std::string_view prefabName, Place position, float rotation, Object* parent,
                                    int preLoad) {
  return Spawn(GetUnitPrefab(prefabName), position, rotation, parent, preLoad);
}
SceneObject* ResourceUtils::GetUnitOther(std::string_view prefabName, Object* parent) {
  return Spawn(Find("GamePlays/Others", prefabName), parent);
}
SceneObject* ResourceUtils::GetSpellUnit(std::string_view prefabName, Place position, float rotation, Object* parent) {
  return Spawn(Find("GamePlays/Spells", prefabName), position, rotation, parent);
}
SceneObject* ResourceUtils::GetStatus(std::string_view prefabName, Object* parent) {
  return Spawn(Find("GamePlays/Status", prefabName), parent);
}
SceneObject* ResourceUtils::GetVfx(std::string_view type, std::string_view name, Place position, float rotation,
                                   Object* parent, int preload) {
  return Spawn(Find(Format("VFX/{0}", type), name), position, rotation, parent, preload);
}
void ResourceUtils::GetEffectBuildTower(const Object& posInstance) {
  GetVfx("Effects", "fx_common_tower_build_upgrade", posInstance.Position());
}
SceneObject* ResourceUtils::GetMapPrefab(int worldId, int mapId) {
  return Spawn(Find("Maps", Format("map_campaign_{0}_{1}", worldId, mapId)), nullptr);
}
SceneObject* ResourceUtils::GetMapDefenseModePrefab(int mapId) {
  return Spawn(Find("HeroDefenseMap", Format("map_herodefense_{0}", mapId)), nullptr);
}
SceneObject* ResourceUtils::GetCutScene(std::string_view nameCutScene, Object* parent) {
  return Spawn(Find("Cutscene", nameCutScene), parent);
}

SceneObject* ResourceUtils::GetRewardUi(int type, bool verticalType, bool limit, Object* parent) {
  std::string name = verticalType ? "vertical_item_template" : std::to_string(type);
  return SpawnKept(Find("Rewards", limit ? name + "_limit" : name), parent);
}
SceneObject* ResourceUtils::GetCustomRewardUi(bool verticalType, Object* parent) {
  return SpawnKept(Find("Rewards", verticalType ? "vertical_item_template" : "custom_reward"), parent);
}
SceneObject* ResourceUtils::GetHeroClasses(Object* parent) {
  return SpawnKept(Find("HeroRoom", "info_classes"), parent);
}
SceneObject* ResourceUtils::LoadLimitedEvent(Object* parent, bool isTab, int indexEvent) {
  return LoadLimitedEventResource(parent, isTab ? "limited_event_tab" : std::to_string(indexEvent));
}
SceneObject* ResourceUtils::LoadLimitedEventResource(Object* parent, std::string_view pathname) {
  return SpawnKept(Find("Events/LimitedEvents", pathname), parent);
}
SceneObject* ResourceUtils::GetSubscriptionItem(std::string_view name, Object* parent) {
  return SpawnKept(Find("Shop", name), parent);
}

}  // namespace Drevan
