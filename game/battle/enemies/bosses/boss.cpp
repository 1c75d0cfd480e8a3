#include "game/battle/enemies/bosses/boss.h"

#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/units/bars.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/contact/target_collection.h"
#include "game/battle/units/rally_soldier.h"

namespace Drevan {

using namespace Engine;

static const Map::MapController* TheMap() {
  const auto* spawner = SpawnControllerBase::Instance();
  return spawner ? spawner->MapController.Get() : nullptr;
}

// --- phases

void Boss::OnEnable() {
  EnemyBase::OnEnable();
  if (auto* waves = CallWave::Instance())
    waves->startSpawnWave.Add(this, [this](int wave) {
      if (IsAlive() && IsAtHome()) PhaseChangeHandle(wave);
    });
}

void Boss::OnDisable() {
  if (auto* waves = CallWave::Instance()) waves->startSpawnWave.RemoveOwner(this);
  EnemyBase::OnDisable();
}

void Boss::InitAction() {
  if (SceneObject* picture = StandIn()) picture->SetActive(false);
  const Phases phases = GetPhases();
  const auto inReach = std::ranges::find(phases, true, &BossPhase::isInReach);
  Enter(IsAtHome() || inReach == phases.end() ? 0 : int(inReach - phases.begin()));
  if (!IsAtHome()) SetColliders(false);  // until he has come in, as all others
}

void Boss::Enter(int next) {
  phase = next;
  const BossPhase& now = GetPhases()[std::size_t(phase)];
  for (const SpineKind::Names& one : now.motions) Spine().SetNames(one.motion, one.names, one.pick);
  for (int i = 0; i < Skills().Count(); i++)
    Skills().Learn(std::size_t(i), std::ranges::count(now.skills, i) ? std::max(level, 1) : 0);
  Resume();
}

void Boss::Resume() {
  const bool inReach = GetPhases()[std::size_t(phase)].isInReach;
  SetMoveType(inReach ? MoveType::Ground : MoveType::None);
  SetInReach(inReach);
  SetColliders(true);
  State().Set(ActionState::None);
  OnPhase();
}

void Boss::SetInReach(bool inReach) {
  isInReach = inReach;
  immutable = !inReach;
  canChooseIsTarget = inReach;
  if (!inReach) StatusController().RemoveAll();
  if (HealthBar()) HealthBar()->Object().SetActive(inReach);
}

// Out of reach he still sees others.
void Boss::SetColliders(bool on) {
  EnemyBase::SetColliders(on);
  if (isInReach || !on) return;
  BlockCollider().Object().SetActive(false);
  GetBodyCollider()->Object().SetActive(false);
}

std::vector<Dummy*> Boss::InSight() const {
  std::vector<Dummy*> seen = Sight().Targets();
  std::erase_if(seen, [](const Dummy* one) { return !one->IsAlive(); });
  return seen;
}

Boss::Change::Change(Boss& boss) : boss(boss) {
  boss.SetInReach(false);
  boss.SetColliders(false);
  boss.SetTarget(nullptr);
  boss.GetMultiMove().SetTarget({});
  Act(boss, Motion::Idle);
  boss.isChanging = true;
}

void Boss::OnUpdate(float deltaTime) {
  if (!isChanging) return EnemyBase::OnUpdate(deltaTime);
  if (State().Current() == ActionState::Move) GetMultiMove().Execute();
}

float Boss::Show(Name animation) {
  const auto shown = Spine().SetAnimation(0, animation, false);
  return shown ? shown->length : 0;
}

bool Boss::IsTime(int wave, int trigger) {
  const CallWave* waves = CallWave::Instance();
  return wave >= trigger || (waves && wave >= waves->GetMaxWave());
}

// --- on the map

bool Boss::IsAtHome() const {
  const Map::MapController* map = TheMap();
  return map && map->Boss().id == HomeOf();
}

SceneObject* Boss::StandIn() const {
  const Map::MapController* map = TheMap();
  const std::string name = "object_" + std::to_string(Id());
  for (SceneObject* one : map ? map->Object().Children() : std::vector<SceneObject*>())
    if (one->GetName() == name && Distance(one->Position().Flat(), Place()) < 0.1f) return one;
  return nullptr;
}

void Boss::WalkLine(int number) {
  const Map::MapController* map = TheMap();
  if (const Map::LineController* line = IsAtHome() ? map->Line(number) : nullptr)
    lineController = line;
  else if (map && !lineController)
    lineController = map->Line(0);
  if (lineController) MoveToEndPoint(lineController->CalculateRemainPathWayPoints(Place()));
}

void Boss::WalkTo(Vec2 place) {
  SetMoveType(MoveType::Ground);
  MoveToEndPoint({place});
}

void Boss::GetHurt(const DamageInfo& hit) {
  if (isInReach) EnemyBase::GetHurt(hit);
}

// Whoever holds him up waits until he is done with his skill.
void Boss::OnBlockedBy(Dummy& blocker) {
  if (IsCasting()) return SetTarget(&blocker);
  EnemyBase::OnBlockedBy(blocker);
}

// --- whom they look for

std::vector<Dummy*> AlliesOnMap() {
  std::vector<Dummy*> allies = Scenes::FindAll<Dummy>();
  std::erase_if(allies, [](const Dummy* one) {
    const BodyCollider* body = one->GetBodyCollider();
    return one->unitType != UnitType::Hero || !one->IsAlive() || !one->canChooseIsTarget || !body || !body->IsOn();
  });
  return allies;
}

std::vector<Dummy*> ChooseTargets(const std::vector<Dummy*>& allies, int number) {
  std::vector<Dummy*> chosen;
  const auto comrades = [](const Dummy* a, const Dummy* b) {
    const auto *first = dynamic_cast<const RallySoldier*>(a), *second = dynamic_cast<const RallySoldier*>(b);
    return first && second && first->tower && first->tower == second->tower;
  };
  for (Dummy* one : allies) {
    if (int(chosen.size()) >= number) break;
    if (std::ranges::none_of(chosen, [&](const Dummy* other) { return comrades(one, other); })) chosen.push_back(one);
  }
  return chosen;
}

}  // namespace Drevan
