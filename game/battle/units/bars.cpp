/*
 * Drives the small bars and icons beside a unit from the changed signals of its health and shield.
 * FillBar scales the fill and switches the frame, at once or after a delay; the two controllers
 * subscribe to the values and turn them into shares. Bars without a frame or fill are tolerated.
 */
#include "game/battle/units/bars.h"

#include "game/battle/units/stats.h"
#include "game/battle/units/status/shield_point.h"

namespace Drevan {

using namespace Engine;

void FillBar::Show(float share) {
  // A delayed hide still pending would switch off the bar that is shown now.
  hiding.Stop();
  if (fill) fill->SetLocalScale({std::clamp(share, 0.f, 1.f), fill->LocalScale().y});
  if (frame) frame->SetActive(true);
}

static Routine HideLater(FillBar& bar, float delay) {
  co_await Wait(delay);
  bar.Hide();
}

void FillBar::Hide(float delay) {
  hiding.Stop();
  if (delay > 0) {
    hiding = Run(HideLater(*this, delay));
  } else if (frame) {
    frame->SetActive(false);
  }
}

void HealthBarController::SetHealthBar(HealthPoint& newHealth) {
  // The last one may have been another unit's, which is gone.
  health = &newHealth;
  // The same health may come back with a reused unit; without this it would call twice.
  newHealth.changed.RemoveOwner(this);
  newHealth.changed.Add(this, [this, of = health] {
    // A subscription to an earlier health stays behind, and this check makes it do nothing.
    if (health == of) UpdateHealth();
  });
  UpdateHealth();
  Hide();
}

void HealthBarController::UpdateHealth() {
  const float share = health->CalculateCurrentPercent();
  const bool isHurt = share > 0 && share < 1;
  // At full or no health a hidden bar stays hidden, but a visible one still moves to its end
  // position and goes 1.5 seconds later. Being hurt again calls Show, which cancels that.
  if (isHurt || (frame && frame->IsActive())) Show(share);
  if (!isHurt) Hide(1.5f);
}

void StatusBarController::OnEnable() {
  for (FillBar* bar : {shieldBar.Get(), virtualHpBar.Get()})
    if (bar) bar->Hide();
  // A unit that is used again must not keep the icons of its last life.
  for (StatusType type : {StatusType::Terrify, StatusType::WeakenArmor, StatusType::ShieldPoint}) SetIcon(type, false);
}

void StatusBarController::SetIcon(StatusType type, bool on) {
  const char* name = type == StatusType::Terrify                     ? "icon_terrify"
                     : type == StatusType::WeakenArmor               ? "icon_weaken_armor"
                     : type == StatusType::ShieldPoint && !shieldBar ? "icon_amor_buff"  // else the bar says it
                                                                     : nullptr;
  // Types without a name here, and units without such a child, are passed over.
  if (SceneObject* icon = name ? Object().Child(name) : nullptr) icon->SetActive(on);
}

void StatusBarController::AddShieldBar(ShieldPoint& shield) {
  if (!shieldBar) return;
  shieldBar->Show(1);
  // The value at this moment counts as full: a shield that starts at 200 and falls to 50 shows a
  // quarter.
  shield.changed.Add(this, [this, &shield, most = shield.Value()] {
    if (shield.Value() > 0) return shieldBar->Show(shield.Value() / most);
    shieldBar->Hide();
  });
}

void StatusBarController::AddVirtualHpBar(HealthPoint& health) {
  if (!virtualHpBar) return;
  virtualHpBar->Show(1);
  health.changed.Set(this, [this, &health] {
    const float share = health.CalculateCurrentPercent();
    share > 0 ? virtualHpBar->Show(share) : virtualHpBar->Hide();
  });
}

}  // namespace Drevan
