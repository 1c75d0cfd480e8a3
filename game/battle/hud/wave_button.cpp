#include "game/battle/hud/wave_button.h"

#include "engine/widgets/canvas.h"
#include "game/battle/flow/call_wave.h"
#include "game/battle/flow/map_controller.h"
#include "game/battle/hud/stands_on_map.h"
#include "game/battle/hud/touch_ui.h"
#include "game/battle/orders.h"
#include "game/core/game_config.h"
#include "game/data/enemies.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"

namespace Drevan {

using namespace Engine;

void StartWaveButton::OnCreate() {
  btnCallWave->onClick.Add(this, [this] { OnClick(); });
  Object().GetOrAdd<CanvasGroup>();
}

// Enemies come in under it: what is aimed at them goes through. Soldiers are sent elsewhere.
void StartWaveButton::OnUpdate() {
  ShowGold();
  const auto* menus = GamePlayUIManager::Instance();
  Get<CanvasGroup>()->blocksTouches = !menus || !menus->IsAiming() || menus->MyUIState() == UI_STATE::Rally;
}

void StartWaveButton::InitButton(const Map::PointCallSpawn& point) {
  laneId = point.laneId;
  StandsOnMap::PutAtEdge(Object(), point.Position().Flat());
  constexpr float turns[] = {-90, 90, 0, 180};  // into the map, from each Location
  pointer->SetLocalRotation(turns[int(point.location)]);
  nextWaveTimer->SetAmount(0);
  InitInfoWave();
}

void StartWaveButton::InitInfoWave() {
  dictEnemyInLane = CallWave::Instance()->GetListEnemyInLane(laneId);
  if (dictEnemyInLane.Size() == 0) return HideButton();
  ShowIcon();
  ShowGold();
  Object().SetActive(true);
}

// The first boss or flyer decides.
void StartWaveButton::ShowIcon() {
  constexpr int firstRuffian = 3021;
  const char* icon = "icons/menu/wave_ground";
  float scale = 1;
  for (const auto& [id, amount] : dictEnemyInLane) {
    if (std::ranges::find(GameConfig::ListBossIds, id) != GameConfig::ListBossIds.end()) {
      icon = "icons/menu/wave_boss";
      scale = 1.1f;
      break;
    }
    if (id >= firstRuffian) icon = "icons/menu/wave_ruffian";
    const EnemyData* enemy = GameContainer::Instance().Get<UnitDataBase>().GetEnemyById(id);
    if (!enemy || enemy->GetStats(1).moveType != MoveType::Fly) continue;
    icon = "icons/menu/wave_air";
    break;
  }
  myIcon->SetPicture(icon);
  myIcon->Object().SetLocalScale(scale);
}

// The battle may be over while its window is still leaving.
void StartWaveButton::ShowGold() {
  const CallWave* waves = CallWave::Instance();
  if (!waves) return;
  const int gold = waves->GoldForEarlyCall();
  if (std::exchange(shownGold, gold) != gold) lbGold->SetText(gold > 0 ? "+" + std::to_string(gold) : "");
}

void StartWaveButton::ShowNextWave() {
  InitInfoWave();
  Tweens::KillAll(*nextWaveTimer);
  nextWaveTimer->SetAmount(0);
  nextWaveTimer->FillTo(1, GameConfig::TimeDelayStartWave - GameConfig::TimeDelayShowCallWave, {.ease = Ease::Line});
}

void StartWaveButton::HideButton() {
  auto* menus = GamePlayUIManager::Instance();
  if (menus && menus->CurrentUi() == this) menus->CloseCurrentUI(true);
  Object().SetActive(false);
}

void StartWaveButton::OnClick() {
  if (!Orders::CanCall()) return;
  if (isConfirm)
    Orders::Call();
  else
    GamePlayUIManager::Instance()->TryOpenUI(*this);
}

void StartWaveButton::Open() {
  isConfirm = true;
  iconTick->SetActive(true);
  myIcon->Object().SetActive(false);
  onStartButtonConfirmed(*this);
}

void StartWaveButton::Close() {
  if (!std::exchange(isConfirm, false)) return;
  iconTick->SetActive(false);
  myIcon->Object().SetActive(true);
  onStartButtonUnconfirmed(*this);
}

}  // namespace Drevan
