#include "game/battle/hud/spell_bar.h"

#include "engine/assets/assets.h"
#include "engine/events/events.h"
#include "engine/motion/skeleton.h"
#include "engine/object/pool.h"
#include "engine/widgets/input.h"
#include "game/battle/flow/camera_controller.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/battle/flow/spawn_controller.h"
#include "game/battle/hud/tower_ring.h"
#include "game/battle/orders.h"
#include "game/battle/spells/spell_book.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/utilities/popup_utils.h"
#include "game/localization_catalogue/popup.h"
#include "game/profile/feature_rules.h"

namespace Drevan {

using namespace Engine;

// --- a spell

void SpellButton::OnCreate() {
  button->onClick.Add(this, [this] { OnClick(); });
  Object().GetOrAdd<CanvasGroup>();
}

void SpellButton::Repaint(Spell::SpellUnitBase& shown) {
  spell = shown;
  spellIcon->SetPicture(ResourceUtils::GetSpriteSpell(Format("{0}_0", shown.Id())));
  heroIcon->Object().SetActive(shown.Hero() != nullptr);
  if (shown.Hero())
    heroIcon->SetPicture(ResourceUtils::GetSpriteHeroIcon(Format("hero_icon_info_{0}", shown.Hero()->Id())));
  selectedSpell->SetActive(false);
}

// Roads end at the right edge, too: who walks under it stays in view.
void SpellButton::LetThrough() {
  constexpr float faint = 0.35f, perSecond = 4;
  const SpawnControllerBase* spawner = SpawnControllerBase::Instance();
  const Camera* battle = Camera::Main();
  if (!spawner || !battle) return;
  const Rect place = Get<Widget>()->OnScreen();
  const auto isUnder = [&](const LifeRef<EnemyBase>& one) {
    constexpr Vec2 middle{0, 0.4f};
    return one && one->IsAlive() && place.Contains(battle->ToScreen(one->Place() + middle));
  };
  float& alpha = Get<CanvasGroup>()->alpha;
  const float step = perSecond * Time::Delta();
  alpha += std::clamp((std::ranges::any_of(spawner->Enemies(), isUnder) ? faint : 1) - alpha, -step, step);
}

void SpellButton::OnUpdate() {
  LetThrough();
  if (!spell) return;
  imgCooldown->Object().SetActive(!spell->IsReady());
  if (!spell->IsReady()) imgCooldown->SetAmount(std::min(spell->CooldownLeft() / spell->Row().cooldown, 1.f));
  if (isOpen) Aim();
}

// A mouse shows what the spell would reach. A finger stays on the button.
void SpellButton::Aim() {
  const Vec2 pointer = Input::Pointer();
  const CameraController* camera = GamePlayControllerBase::Instance()->GetCameraController();
  const auto [success, place] = camera->CheckPointTargetSuccess(pointer);
  if (!success || !Input::Under(pointer).empty()) return reach.Hide();
  SceneObject* circle = reach.Show("aim_circle");
  if (!circle) return;
  DrawCircleOnGround(*circle, place);
  circle->SetLocalScale(spell->Radius() / circleRadius);
}

// A second tap puts it back.
void SpellButton::OnClick() {
  GamePlayUIManager* manager = GamePlayUIManager::Instance();
  if (!spell || !spell->IsReady() || !manager) return;
  isOpen ? manager->CloseCurrentUI(true) : manager->TryOpenUI(*this);
}

void SpellButton::Open() {
  if (std::exchange(isOpen, true)) return;
  selectedSpell->SetActive(true);
  Events::Listen(GamePlayEvent::OnSpellSelectTarget, this, [this] {
    ActiveSelectedHeroSkillToTarget(Events::Get<Vec3>(GamePlayEvent::OnSpellSelectTarget).Flat());
  });
  // Something else wants the next tap.
  Events::Listen(GamePlayEvent::UIStateChanged, this, [this] { Close(); });
}

void SpellButton::Close() {
  if (!std::exchange(isOpen, false)) return;
  Events::StopAll(this);
  reach.Hide();
  selectedSpell->SetActive(false);
}

// Who closes the book puts the spell back, too.
void SpellButton::OnDisable() {
  GamePlayUIManager* manager = GamePlayUIManager::Instance();
  if (isOpen && manager) manager->CloseCurrentUI(true);
  Close();
}

void SpellButton::ActiveSelectedHeroSkillToTarget(Vec2 position) {
  if (spell && Orders::Cast(*spell, position)) GamePlayUIManager::Instance()->CloseCurrentUI(true);
}

// --- the book

void SpellBarController::OnCreate() {
  bookBtn->onClick.Add(this, [this] { OnClick(); });
  spellList->GetOrAdd<CanvasGroup>();
}

// The ring of a tower that stands there has the place to itself.
void SpellBarController::OnUpdate() {
  const GamePlayUIManager* menus = GamePlayUIManager::Instance();
  const auto* ring = menus ? dynamic_cast<const TowerOption*>(menus->CurrentUi()) : nullptr;
  const bool gives =
      ring && ring->IsOn() && ring->Get<Widget>()->OnScreen().Overlaps(spellList->Get<Widget>()->OnScreen());
  auto& group = *spellList->Get<CanvasGroup>();
  group.alpha = gives ? 0 : 1;
  group.blocksTouches = !gives;
}

void SpellBarController::OnEnable() {
  Events::Listen(GamePlayEvent::OnConfirmCallWave, this, [this] {
    if (isLocked && IsAvailable()) Run(Unlock(), Scope::Active);
  });
}

void SpellBarController::OnDisable() {
  Events::StopAll(this);
  if (!IsClose()) CloseSpellBook();
}

bool SpellBarController::IsAvailable() const {
  return !buttons.empty() || Spell::UnlockFeatureUtilities::IsSpellAvailable();
}

void SpellBarController::Initialize() {
  const bool wasOpen = !IsClose();
  spellList->DestroyChildren();
  buttons.clear();
  for (Spell::SpellUnitBase* spell : SpellBook::Instance().Spells()) {
    SceneObject& made = Pool::Spawn(Assets::GetTemplate("spell_button"), spellList.Get());
    made.SetName(Format("spell_{0}", spell->Id()));
    buttons.emplace_back(made.Get<SpellButton>())->Repaint(*spell);
  }
  isLocked = GamePlayControllerBase::Instance()->State == GamePlayState::Init;
  bookBtn->SetInteractable(true);  // the last battle may have ended while it opened
  ShowBook(wasOpen && !isLocked);
  lockIcon->Object().DestroyChildren();
  if (isLocked && IsAvailable()) ResourceUtils::GetVfx("UI", "fx_ui_pre_unlock_book", Vec3(), 0, &lockIcon->Object());
}

void SpellBarController::ShowBook(bool open) {
  effect->Object().SetActive(open);
  openBook->Object().SetActive(open);
  closeBook->Object().SetActive(!open);
  spellList->SetActive(open);
  lockIcon->Object().SetActive(isLocked || !IsAvailable());
  closeBook->SetGrey(!IsAvailable());
}

void SpellBarController::OnClick() {
  if (!IsAvailable())
    return PopupUtils::ShowToastNoti(
        L::popup::spell_unlock_condition(Spell::UnlockFeatureUtilities::SPELL_AVAILABLE_AT_STAGE_ID + 1));
  if (isLocked) return PopupUtils::ShowToastNoti(L::popup::start_battle_to_use());
  if (buttons.empty()) return PopupUtils::ShowToastNoti(L::popup::not_equip_spell());
  ShowBook(IsClose());
}

static void PlayUnlock(SceneObject& parent, const char* skeleton, bool loop) {
  SceneObject& made = SceneObject::Make(skeleton, &parent);
  made.Add<Widget>();
  auto& figure = made.Add<Skeleton>();
  figure.Load(skeleton);
  figure.Set(0, "unlock", loop);
}

void SpellBarController::UnlockNow() {
  isLocked = false;
  ShowBook(true);
}

// Taps do nothing meanwhile.
Routine SpellBarController::Unlock() {
  SceneObject& lock = lockIcon->Object();
  lock.DestroyChildren();
  bookBtn->SetInteractable(false);
  PlayUnlock(lock, "spell_book_lock", false);
  for (int frame = 0; frame < 15; frame++) co_await NextFrame();
  ResourceUtils::GetVfx("UI", "fx_ui_unlock_book", Vec3(), 0, &lock);
  co_await Wait(1);
  lock.DestroyChildren();
  bookBtn->SetInteractable(true);
  isLocked = false;
  ShowBook(SpellCount() > 0);
}

}  // namespace Drevan
