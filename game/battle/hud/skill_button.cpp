#include "game/battle/hud/skill_button.h"

#include "engine/events/events.h"
#include "engine/time/tween.h"
#include "game/battle/hud/map_marks.h"
#include "game/battle/hud/touch_ui.h"
#include "game/battle/orders.h"
#include "game/battle/units/hero_slot.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"

namespace Drevan {

using namespace Engine;

// --- what lasts

void SkillButtonOverride::Show(float left, float whole) {
  Object().SetActive(left > 0);
  if (left > 0) imgCooldown->SetAmount(std::min(left / whole, 1.f));
}

// --- how the skill is

void SkillButton::OnCreate() {
  button->onClick.Add(this, [this] { OnClick(); });
}

void SkillButton::InitData(HeroBase& hero) {
  slot = hero.slot;
  iconSkill->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_{0}_skill_0", hero.Id())));
  lasting->iconSkill->SetPicture(iconSkill->GetPicture());
  isReady = true;
  ShowReady();
  for (SceneObject* hidden :
       {&imgCooldown->Object(), goFocus.Get(), goSilentSkill.Get(), focus.Get(), &lasting->Object()})
    hidden->SetActive(false);
  button->SetInteractable(true);
}

HeroBase* SkillButton::HeroTarget() const { return slot ? slot->Hero() : nullptr; }
int SkillButton::GetIDHero() const { return HeroTarget() ? HeroTarget()->Id() : -1; }

UI_STATE SkillButton::GetUIType() const {
  switch (HeroKind::Of(GetIDHero()).aim) {
    case HeroKind::Aim::AtOnce:
      return UI_STATE::Soft;
    case HeroKind::Aim::InRange:
      return UI_STATE::ActiveSkillInRange;
    default:
      return UI_STATE::ActiveSkill;
  }
}

void SkillButton::OnUpdate() {
  if (!HeroTarget()) return;
  const bool ready = slot->IsSkillReady();
  if (ready) {
    if (!isReady) Tweens::Punch(Object(), {0.12f, 0.12f}, 0.3f, 3, {});
  } else {
    imgCooldown->SetAmount(slot->CooldownTime() > 0 ? slot->CooldownLeft() / slot->CooldownTime() : 0);
    if (stage != Stage::Idle) Deselect();  // he has cast it
  }
  if (!HeroTarget()->IsAlive()) Deselect();  // he falls: nobody aims for him now
  if (std::exchange(isReady, ready) != ready) ShowReady();
  if (const bool silent = slot->IsSilent(); silent != goSilentSkill->IsSwitchedOn()) {
    goSilentSkill->SetActive(silent);
    button->SetInteractable(!silent);
    if (silent && stage != Stage::Idle) Deselect();
  }
  if (stage == Stage::Waiting && !slot->IsGoingToCast()) Close();
  lasting->Show(slot->LastsLeft(), slot->LastsTime());
}

void SkillButton::ShowReady() { imgCooldown->Object().SetActive(!isReady); }

void SkillButton::EnableButton(bool enabled) {
  button->SetEnabled(enabled);
  imgCooldown->Object().SetActive(false);
}

// --- casting it

void SkillButton::OnClick() {
  GamePlayUIManager* manager = GamePlayUIManager::Instance();
  HeroBase* hero = HeroTarget();
  if (!hero || !manager || !slot->IsSkillReady()) return;
  manager->SetMyUIState(GetUIType());  // ends any selection
  if (GetUIType() == UI_STATE::Soft) {
    Orders::Cast(*hero);
  } else if (stage != Stage::Idle) {
    hero->CancelActiveSkill();
    Close();
    manager->CloseCurrentUI(true);
  } else {
    if (SelectingSkillHeroBtn) SelectingSkillHeroBtn();
    manager->TryOpenUI(*this);
  }
}

void SkillButton::Open() {
  HeroBase* hero = HeroTarget();
  if (!hero) return;
  Close();
  stage = Stage::Aiming;
  goFocus->SetActive(true);
  aura.Show(Format("{0}_aura", hero->Id()), &hero->Object());
  if (GetUIType() == UI_STATE::ActiveSkillInRange) ShowRange(*hero);
  const auto leave = [this] { Deselect(); };
  Events::Listen(GamePlayEvent::OnTargetDone, this, &SkillButton::OnTargetDone);
  Events::Listen(GamePlayEvent::OnTargetFail, this, leave);
  Events::Listen(GamePlayEvent::UIStateChanged, this, leave);
  // He gets other orders.
  Events::Listen(GamePlayEvent::SelectingHero, this, [this] {
    if (Events::Get<int>(GamePlayEvent::SelectingHero) == GetIDHero()) Close();
  });
}

Reach SkillButton::GetReach() const {
  const HeroBase* hero = HeroTarget();
  if (!hero || GetUIType() != UI_STATE::ActiveSkillInRange) return {};
  return {hero->Place(), hero->SkillActive()->Range()};
}

void SkillButton::ShowRange(HeroBase& hero) {
  focus->SetActive(true);
  if (SceneObject* shown = ring.Show("select_circle", &hero.Object()))
    shown->Get<SelectHeroUiController>()->InitSelectCircle(hero.Id());
  if (SceneObject* shown = range.Show("skill_active_attack_circle"))
    shown->Get<HeroCircle>()->SetTarget(hero, GetReach().radius);
}

void SkillButton::Close() {
  if (std::exchange(stage, Stage::Idle) == Stage::Idle) return;
  Events::StopAll(this);
  goFocus->SetActive(false);
  focus->SetActive(false);
  for (SeenOnMap* seen : {&aura, &ring, &range}) seen->Hide();
}

void SkillButton::Deselect() {
  GamePlayUIManager* manager = stage != Stage::Idle ? GamePlayUIManager::Instance() : nullptr;
  if (manager && manager->CurrentUi() == this) manager->CloseCurrentUI(true);
  Close();
}

void SkillButton::OnTargetDone() {
  const Vec2 place = Events::Get<Vec3>(GamePlayEvent::OnTargetDone).Flat();
  const bool needsRange = GetUIType() == UI_STATE::ActiveSkillInRange;
  const bool listens = (!needsRange || GetReach().Holds(place)) && ActiveSelectedHeroSkillToTarget(place);
  if (!listens) Deselect();
  if (needsRange || !listens) ShowTapMarker(listens ? "move_effect" : "cancel_x", place);
}

// He may have to turn round first: until he casts it, another tap on the button calls it off.
bool SkillButton::ActiveSelectedHeroSkillToTarget(Vec2 position) {
  HeroBase* hero = HeroTarget();
  const bool listens = hero && Orders::Cast(*hero, position);
  Deselect();
  if (listens && slot->IsGoingToCast()) {
    stage = Stage::Waiting;
    goFocus->SetActive(true);
  }
  return listens;
}

}  // namespace Drevan
