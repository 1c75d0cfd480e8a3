#include "game/battle/flow/battle_setup.h"

#include "engine/time/routine.h"
#include "game/battle/flow/battle_screens.h"
#include "game/battle/flow/battle_spells.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/camera_controller.h"
#include "game/battle/flow/game_play_controller.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/units/hero_base.h"
#include "game/core/assets/resource_utils.h"
#include "game/data/game_container.h"
#include "game/profile/user_data.h"
#include "game/profile/user_hero_data.h"

namespace Drevan {

using namespace Engine;

static Routine HeroesLater() {
  co_await Wait(1);
  BattleSetup::SpawnHeroList();
}

void BattleSetup::SpawnHeroesLater() { GamePlayControllerBase::RunInBattle(HeroesLater()); }

bool BattleSetup::SpawnMap(int mapId, SceneObject* (*make)(int mapId)) {
  SpawnControllerBase& spawner = *SpawnControllerBase::Instance();
  if (spawner.MapController && spawner.MapController->mapId == mapId) return false;
  if (spawner.MapController) Pool::Despawn(spawner.MapController->Object());
  SceneObject* object = make(mapId);
  if (!object) return false;
  spawner.MapController = object->Get<Map::MapController>();
  spawner.MapController->mapId = mapId;
  CameraController* camera = GamePlayControllerBase::Instance()->GetCameraController();
  if (camera) camera->Setup(spawner.MapController->BorderMap());
  return true;
}

void BattleSetup::Begin(int campaignId) {
  SpawnHeroesLater();
  const bool isNew = SpawnMap(campaignId, [](int id) {
    const auto [world, map, mode] = MapCampaignInfo::GetWorldMapModeId(id);
    return ResourceUtils::GetMapPrefab(world, map);
  });
  if (!isNew) return;
  const auto [world, map, mode] = MapCampaignInfo::GetWorldMapModeId(campaignId);
  GamePlayData& data = GamePlayData::Instance();
  data.CurrentMapCampaign = GameContainer::Instance().GetMapData(world, map, mode);
  data.CurrentDataWatchAdCallHero = GameContainer::Instance().GetCallHeroMapData(world, map, mode);
  data.SetCampaignMapData();
  static_cast<CampaignCallWave&>(*CallWave::Instance()).LoadMapData();
}

void BattleSetup::SpawnHeroList() {
  UserHeroData& heroes = UserHeroes();
  BattleEntry::heroSkinDict.clear();
  for (int heroId : BattleEntry::heroList) {
    const HeroItem* own = heroes.GetHeroById(heroId);
    if (BattleEntry::heroSkinDict.try_emplace(heroId, own ? own->currentSkin : 0).second) SpawnHero(heroId, false);
  }
  heroes.ResetHeroesTrialSkinInGamePlay();
  Port<BattleSpells>::Get().Bring();
  Port<BattleScreens>::Get().ShowHeroes();
}

HeroBase* BattleSetup::SpawnHero(int heroId, bool isFromCallHero) {
  auto& battle = *GamePlayControllerBase::Instance();
  HeroBase* hero = SpawnControllerBase::Instance()->SpawnHero(heroId, int(battle.GetHeroes().size()));
  if (!hero) return nullptr;
  if (isFromCallHero) ResourceUtils::GetVfx("Effects", "fx_common_hero_rebirth", hero->Position());
  battle.AddHero(*hero);
  if (isFromCallHero) Port<BattleScreens>::Get().ShowHeroes();
  return hero;
}

}  // namespace Drevan
