#include "game/battle/flow/spawn_controller.h"

#include "engine/base/log.h"
#include "engine/events/events.h"
#include "game/battle/flow/battle_screens.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/end_point_controller.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/game_play_data.h"
#include "game/battle/flow/hero_loadout.h"
#include "game/battle/flow/tower_point_controller.h"
#include "game/battle/units/enemy_base.h"
#include "game/battle/units/hero_base.h"
#include "game/battle/units/hero_slot.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

using namespace Engine;

// A campaign map names its enemies, so the first of each kind brings half of its groups along.
int SpawnControllerBase::CopiesInAdvance(int enemyId) {
  const MapCampaignInfo* map = GamePlayData::Instance().CurrentMapCampaign;
  if (std::ranges::find(known, enemyId) != known.end()) return 0;
  known.push_back(enemyId);
  if (!map || BattleEntry::gameMode != GameMode::CampaignMode) return 0;
  return int(std::nearbyint(float(map->GetTotalEnemyInMapById(enemyId)) / 2));
}

EnemyBase* SpawnControllerBase::SpawnEnemy(int enemyId, int lineId) {
  if (enemyId == 0) return nullptr;
  if (const Map::LineController* line = MapController->Line(lineId))
    return SpawnEnemy(enemyId, line->GetSpawnPoint(), line, line->GetPathWaypoints());
  Log::Error("There is no line " + std::to_string(lineId));
  return nullptr;
}

EnemyBase* SpawnControllerBase::SpawnEnemy(int enemyId, Vec2 spawnPoint, const PathLine* line, PathLine::Points paths) {
  SceneObject* object = nullptr;
  const bool isFirst = !std::ranges::count(known, enemyId);
  try {
    object = ResourceUtils::GetUnit(std::to_string(enemyId), {spawnPoint, spawnPoint.y / 10}, 0, nullptr,
                                    CopiesInAdvance(enemyId));
    EnemyBase* enemy = object ? object->Get<EnemyBase>() : nullptr;
    if (!enemy) throw std::runtime_error("that is no enemy");
    enemy->lineController = line ? line : MapController->GetNearestLine(spawnPoint);
    enemy->SetInfo(enemyId, GamePlayControllerBase::Instance()->ModeId + 1);
    enemy->goldDrop = GamePlayData::Instance().GetGoldReceiveKillEnemy(enemyId);
    CountEnemy(*enemy);
    const bool isCopy = EnemyKind::Of(enemyId).tableOf != 0;  // of somebody who has a name
    if (isFirst && enemy->mySize == UnitSize::Boss && !isCopy) Port<BattleScreens>::Get().ShowBoss(enemyId);
    const bool hasOwnWay = typeid(*enemy) != typeid(EnemyBase);
    if (paths.empty() && !hasOwnWay) paths = enemy->lineController->CalculateRemainPathWayPoints(spawnPoint);
    if (!paths.empty()) enemy->MoveToEndPoint(std::move(paths));
    return enemy;
  } catch (const std::exception& error) {
    Log::Error("Enemy " + std::to_string(enemyId) + " can't come: " + error.what());
    if (object) Pool::Despawn(*object);
    return nullptr;
  }
}

HeroBase* SpawnControllerBase::SpawnHero(int heroId, int indexHero) {
  const Vec2 place = MapController->PointSpawnHero(indexHero);
  SceneObject* object = ResourceUtils::GetUnit(std::to_string(heroId), {place, place.y / 10});
  HeroBase* hero = object ? object->Get<HeroBase>() : nullptr;
  if (!hero) return nullptr;
  SceneObject::Make("hero_slot_" + std::to_string(indexHero), &Object()).Add<HeroSlot>().InitData(*hero);
  return hero;
}

void SpawnControllerBase::CountEnemy(EnemyBase& enemy) {
  if (std::ranges::find(enemies, &enemy, &LifeRef<EnemyBase>::Get) != enemies.end()) return;
  enemies.push_back(enemy);
  Events::Emit(GamePlayEvent::CheckTriggerCallHero);
}

void SpawnControllerBase::OnEnemyLeft(EnemyBase& enemy) {
  std::erase_if(enemies, [&](const LifeRef<EnemyBase>& one) { return one.Get() == &enemy; });
}

// The nearest exit takes it.
void SpawnControllerBase::OnLineEnded(EnemyBase& enemy) {
  const std::vector<EndPointController*> exits = MapController->Object().GetAllInChildren<EndPointController>();
  const auto nearest = std::ranges::min_element(
      exits, {}, [&](const EndPointController* exit) { return Distance(exit->Position().Flat(), enemy.Place()); });
  if (nearest != exits.end()) (*nearest)->LetThrough(enemy);
}

void SpawnControllerBase::OnEnemyKilled(EnemyBase& enemy) {
  GamePlayData::Instance().AddMoneyInGame(MoneyInGameType::Gold, enemy.goldDrop, "kill_enemy");
  if (enemy.goldDrop > 0) Port<BattleScreens>::Get().ShowGoldEarned(enemy.Place());
}

void SpawnControllerBase::ClearEnemyOnMap(std::span<const int> stays) {
  const auto leaves = [stays](const EnemyBase& enemy) { return std::ranges::find(stays, enemy.Id()) == stays.end(); };
  std::erase_if(enemies, [&](const LifeRef<EnemyBase>& one) { return !one || leaves(*one); });
  for (EnemyBase* enemy : Scenes::FindAll<EnemyBase>())
    if (leaves(*enemy)) Pool::Despawn(enemy->Object());
}

// One that vanished without a word doesn't keep the battle waiting.
bool SpawnControllerBase::IsClear() {
  std::erase_if(enemies, [](const LifeRef<EnemyBase>& one) { return !one; });
  return enemies.empty();
}

HeroLoadout SpawnControllerBase::LoadoutOf(int heroId) { return LoadoutOfHero(heroId); }

std::span<HeroBase* const> SpawnControllerBase::Heroes() { return GamePlayControllerBase::Instance()->GetHeroes(); }

bool SpawnControllerBase::IsBehindTower(Vec2 place) {
  if (!MapController) return false;
  return std::ranges::any_of(MapController->Object().GetAllInChildren<TowerPointController>(),
                             [place](const TowerPointController* spot) { return spot->HidesAt(place); });
}

void SpawnController::OnUpdate() {
  const auto* battle = GamePlayControllerBase::Instance();
  if (battle->State == GamePlayState::Called && CallWave::Instance()->HasSpawnedAll() && IsClear())
    Events::Emit(GamePlayEvent::OnEndGame, true);
}

}  // namespace Drevan
