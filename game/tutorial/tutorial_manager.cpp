#include "game/tutorial/tutorial_manager.h"

#include "engine/time/frame.h"
#include "game/battle/flow/game_play_controller_base.h"
#include "game/data/game_container.h"
#include "game/profile/account_data.h"
#include "game/profile/user_data.h"
#include "game/tutorial/guided_battle.h"
#include "game/tutorial/lesson_driver.h"
#include "game/tutorial/lessons.h"
#include "game/tutorial/tutorial_ui.h"

namespace Drevan {

using namespace Engine;

static AccountData& Account() { return *User().accountData; }
static const StepTutorialData* RowOf(int tutorialId) {
  return GameContainer::Instance().GetTutorialData().GetStepTutorialData(tutorialId);
}

void TutorialFactory::InitialFactory() {
  if (!anyTutorials.empty()) return;
  AddFirstBattle(*this);
  AddSecondBattle(*this);
  AddThirdBattle(*this);
  AddWaysToStages(*this);
  AddTowerSchool(*this);
  AddHeroRoom(*this);
  AddSummons(*this);
}

TutorialBase* TutorialFactory::GetTutorial(int tutorialId) const {
  auto found = anyTutorials.find(tutorialId);
  return found == anyTutorials.end() ? nullptr : found->second.get();
}

void TutorialManager::OnCreate() { steps.InitialFactory(); }

void TutorialManager::OnDestroy() {
  EndLesson();
  Port<Tutorial>::Empty();
}

// --- one step after the other

void TutorialManager::ExecuteStepTutorial(int tutorialId) {
  TutorialBase* found = steps.GetTutorial(tutorialId);
  if (found) {
    isTeaching = true;
    step.Release();
    running = found;
    if (std::exchange(waiting, nullptr) != found) waitsSince = Time::Now();
    if (found->IsPassed()) {
      currentTutorialId = tutorialId;
      return CompleteTutorial(tutorialId);
    }
    if (found->MayBegin())
      found->Execute();
    else
      waiting = std::exchange(running, nullptr);
  }
  currentTutorialId = tutorialId;
}

// One that doesn't run is only recorded.
void TutorialManager::CompleteTutorial(int tutorialId) {
  TutorialBase* done = steps.GetTutorial(tutorialId);
  if (!done) return;
  done->Complete();
  if (done != running) return;
  running = nullptr;
  step.Release();
  if (done->ends) done->ends();
  if (done->then == TutorialBase::Then::End) return FinishGroup(tutorialId), EndLesson();
  ComputeNextStep();
  if (done->then == TutorialBase::Then::Next) ExecuteCurrentStepTutorial();
  // What is said stays until somebody says something else.
  if (auto* layer = TutorialUI::Instance(); layer && !dynamic_cast<DialogType*>(running)) layer->Dialog().HideDialog();
}

void TutorialManager::ComputeNextStep() {
  const StepTutorialData* row = RowOf(currentTutorialId);
  const int wanted = row ? row->customizeNextTutorialId : AnyTutorialConstants::DEFAULT_CUSTOMIZE_TUTORIAL_ID;
  currentTutorialId = wanted != AnyTutorialConstants::DEFAULT_CUSTOMIZE_TUTORIAL_ID ? wanted : currentTutorialId + 1;
}

// --- groups

bool TutorialManager::CheckCompleteGroupTutorial(int groupId) const {
  return Account().CheckCompleteGroupTutorial(groupId);
}

bool TutorialManager::IsCompleteTutorialStep(int tutorialId, int groupId) const {
  return Account().IsCompleteTutorial(tutorialId, groupId);
}

void TutorialManager::FinishGroup(int tutorialId) {
  if (const StepTutorialData* row = RowOf(tutorialId)) Account().AddFullGroupTutorialFollowId(row->groupId);
}

void TutorialManager::ExecuteSkipTutorial() {
  Account().AddFullGroupTutorial();
  EndLesson();
}

void TutorialManager::ExecuteAutoGroupCompleteTutorial() {
  Account().ExecuteAutoGroupCompleteTutorial();
  LessonDriver::CountWhatIsKnown();
}

void TutorialManager::CompleteAll() {
  for (int group : GameContainer::Instance().GetTutorialData().CalculateAnyGroups())
    Account().AddFullGroupTutorialFollowId(group);
  EndLesson();
}

// --- what a lesson holds

bool TutorialManager::IsLockUpgradeTower() const {
  constexpr int firstRaise = 13;
  return isTeaching && !IsTutorialCompleted() && currentTutorialId < firstRaise;
}

void TutorialManager::KeepTouches() {
  TutorialUI::Get().ActiveBlockRegion();
  step.Keep([] {
    if (auto* layer = TutorialUI::Instance()) layer->InactiveBlockRegion();
  });
}

// It stands still, but takes orders.
void TutorialManager::PauseBattle() {
  auto* battle = GamePlayControllerBase::Instance();
  if (!battle || battle->IsPause || battle->Speed() == 0) return;
  paused = battle;
  pausedSpeed = battle->Speed();
  battle->SetSpeed(0);
}

float TutorialManager::Waited() const { return float(Time::Now() - waitsSince); }

// Other windows stop the battle, too, and let it run on when they close.
void TutorialManager::OnUpdate() {
  if (waiting && GuidedBattle::IsShown() && (waiting->IsPassed() || waiting->MayBegin()))
    ExecuteStepTutorial(waiting->tutorialId);
  if (paused && !paused->IsPause && Time::Scale() > 0) Time::SetScale(0);
}

void TutorialManager::ResumeBattle() {
  if (auto battle = std::exchange(paused, nullptr)) battle->SetSpeed(pausedSpeed);
}

Routine TutorialManager::Do(float gameSeconds, float realSeconds, std::function<void()> act) {
  if (gameSeconds > 0) co_await Wait(gameSeconds);
  if (realSeconds > 0) co_await WaitReal(realSeconds);
  act();
}

void TutorialManager::After(float gameSeconds, std::function<void()> act) {
  lesson.Keep([waiting = Run(Do(gameSeconds, 0, std::move(act)))]() mutable { waiting.Stop(); });
}

void TutorialManager::AfterReal(float seconds, std::function<void()> act) {
  lesson.Keep([waiting = Run(Do(0, seconds, std::move(act)))]() mutable { waiting.Stop(); });
}

void TutorialManager::BeginLesson() {
  EndLesson();
  isTeaching = true;
}

void TutorialManager::EndLesson() {
  running = waiting = nullptr;
  step.Release();
  lesson.Release();
  LockBuildTower = LockBackKeys = IsLockSellTower = isTeaching = false;
  currentTutorialId = 0;  // so that skipping it later skips no lesson that is still to come
  ResumeBattle();
  if (auto* layer = TutorialUI::Instance()) layer->Hide();
}

bool TutorialManager::PaysForStart(int campaignId) { return GuidedBattle::For(campaignId) != nullptr; }

bool TutorialManager::IsInTutorial() {
  const auto* layer = TutorialUI::Instance();
  if (const auto* hand = dynamic_cast<const FocusType*>(running); hand && hand->isOffer) return false;
  return (layer && layer->IsInTutorial()) || dynamic_cast<FocusType*>(running);  // its hand may still be on its way
}

bool TutorialManager::KeepsScreensQuiet() { return isTeaching || LessonDriver::IsDueAtHome(); }

}  // namespace Drevan
