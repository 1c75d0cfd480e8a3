#include "game/battle/hud/hero_button.h"

#include "engine/contacts/collider.h"
#include "engine/events/events.h"
#include "game/battle/hud/hero_info.h"
#include "game/battle/hud/map_marks.h"
#include "game/battle/hud/touch_ui.h"
#include "game/battle/orders.h"
#include "game/battle/units/hero_slot.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/data/heroes.h"

namespace Drevan {

using namespace Engine;

void HeroButton::OnCreate() {
  button->onClick.Add(this, [this] { OnClick(); });
}

void HeroButton::InitData(HeroBase& hero) {
  slot = hero.slot;
  heroAvatar->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_icon_{0}", HeroIconId(hero))));
  lbLevel->SetText(std::to_string(hero.Loadout().level));
  focus->Object().SetActive(false);
  ShowAlive(true);

  SceneObject* touch = hero.Object().Child("touch");
  if (!touch) {
    touch = &SceneObject::Make("touch", &hero.Object());
    auto& body = touch->Add<CircleCollider>();
    body.radius = 0.75f, body.offset = {0, 0.85f};
  }
  touch->GetOrAdd<HeroTouch>().button = *this;
}

HeroBase* HeroButton::Hero() const { return slot ? slot->Hero() : nullptr; }

bool HeroButton::CanBeSent() const { return Hero() && Hero()->IsAlive(); }

void HeroButton::MoveSelectedHeroToPosition(Vec2 position) {
  if (HeroBase* hero = Hero()) Orders::Move(*hero, position);
}

// --- how he is

void HeroButton::ShowAlive(bool alive) {
  isActive = alive;
  for (Image* grey : {heroAvatar.Get(), border.Get(), health.Get()})
    grey->SetGrey(!alive);  // not the seconds over them
  button->SetInteractable(alive);
  lbLevel->Object().SetActive(alive);
  imgCooldownRevive->Object().SetActive(!alive);
  if (!alive) health->SetAmount(0);
}

void HeroButton::OnUpdate() {
  const HeroBase* hero = Hero();
  if (!hero) return;
  if (slot->IsHeroAlive() != isActive) ShowAlive(!isActive);
  if (!hero->IsAlive()) Deselect();  // he falls: nobody sends him now
  isActive ? health->SetAmount(hero->Stats().GetHealth()->CalculateCurrentPercent()) : ShowCountdown();
}

void HeroButton::ShowCountdown() {
  const float whole = slot->ReviveTime(), left = std::max(whole - slot->ReviveCount(), 0.f);
  imgCooldownRevive->SetAmount(whole > 0 ? left / whole : 0);
  if (const int seconds = int(std::ceil(left)); std::exchange(secondsLeft, seconds) != seconds)
    lbCooldownRevive->SetText(std::to_string(seconds));
}

// --- selection

void HeroButton::OnClick() {
  GamePlayUIManager* manager = GamePlayUIManager::Instance();
  if (!CanBeSent() || !manager) return;
  if (isSelected) return Deselect();
  if (SelectingHeroBtn) SelectingHeroBtn();
  Events::Emit(GamePlayEvent::SelectingHero, Hero()->Id());
  manager->TryOpenMultiUI(*this);
}

void HeroButton::SingleSelect() {
  GamePlayUIManager* manager = GamePlayUIManager::Instance();
  if (!CanBeSent() || !manager || manager->IsLock()) return;
  manager->CloseAllMultiUI();
  Events::Emit(GamePlayEvent::SelectingHero, Hero()->Id());
  manager->TryOpenMultiUI(*this);
}

void HeroButton::Deselect() {
  if (GamePlayUIManager* manager = isSelected ? GamePlayUIManager::Instance() : nullptr) manager->CloseMultiUI(*this);
}

void HeroButton::Open() {
  HeroBase* hero = Hero();
  if (!hero) return;
  if (HeroInfoController* info = HeroInfoController::Of(Object())) info->ShowInfo(*hero);
  if (std::exchange(isSelected, true)) return;
  focus->Object().SetActive(true);
  if (SceneObject* shown = ring.Show("select_circle", &hero->Object()))
    shown->Get<SelectHeroUiController>()->InitSelectCircle(hero->Id());
  if (hero->GetHeroStatBase().searchTarget == MoveType::All)
    if (SceneObject* shown = range.Show("ranger_attack_circle")) shown->Get<HeroCircle>()->SetTarget(*hero);
  Events::Listen(GamePlayEvent::OnTargetDone, this,
                 [this] { MoveSelectedHeroToPosition(Events::Get<Vec3>(GamePlayEvent::OnTargetDone).Flat()); });
  Events::Listen(GamePlayEvent::UIStateChanged, this, [this] { Deselect(); });
}

void HeroButton::Close() {
  if (!std::exchange(isSelected, false)) return;
  Events::StopAll(this);
  focus->Object().SetActive(false);
  ring.Hide();
  range.Hide();
  if (HeroInfoController* info = HeroInfoController::Of(Object())) info->HideInfoPopup();
}

// --- on the map

bool HeroTouch::OnTapped(CameraController&) {
  const HeroBase* hero = button ? button->Hero() : nullptr;
  if (!hero || !hero->IsAlive()) return false;
  Events::Emit(GamePlayEvent::OnSelectHeroOnMap, Vec3(hero->Place()));
  button->SingleSelect();
  return true;
}

}  // namespace Drevan
