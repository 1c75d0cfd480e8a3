#pragma once

#include "engine/time/routine.h"
#include "game/core/ports/battle.h"
#include "game/core/services/singleton.h"
#include "game/tutorial/hold.h"
#include "game/tutorial/tutorial_steps.h"

namespace Drevan {

class GamePlayControllerBase;

// All steps, by their number.
class TutorialFactory {
 public:
  void InitialFactory();
  TutorialBase* GetTutorial(int tutorialId) const;
  template <class TStep>
  TStep& Add(int tutorialId) {
    auto& made = anyTutorials[tutorialId];
    if (made) throw std::logic_error("two steps " + std::to_string(tutorialId));
    made = std::make_unique<TStep>(tutorialId);
    return static_cast<TStep&>(*made);
  }

 private:
  std::map<int, std::unique_ptr<TutorialBase>> anyTutorials;
};

// Runs the steps of lessons, one at a time, and knows which groups of them are complete. What a lesson changes for its
// time is held here, and free again when it ends, however it ends.
class TutorialManager final : public Singleton<TutorialManager>, public Tutorial {
 public:
  using Group = AnyTutorialConstants::Group;

  int CurrentTutorialId() override { return currentTutorialId; }
  void ExecuteStepTutorial(int tutorialId);
  void ExecuteCurrentStepTutorial() { ExecuteStepTutorial(currentTutorialId); }
  void CompleteTutorial(int tutorialId);
  void CompleteCurrentTutorial() { CompleteTutorial(currentTutorialId); }
  void ComputeNextStep();
  bool IsCurrentTutorial(int tutorialId) const { return currentTutorialId == tutorialId; }
  bool CheckCompleteGroupTutorial(int groupId) const;
  bool IsTutorialCompleted() const { return CheckCompleteGroupTutorial(Group::GROUP_0); }
  bool IsCompleteTutorialStep(int tutorialId, int groupId) const;
  void ExecuteSkipTutorial();
  void ExecuteAutoGroupCompleteTutorial();
  void CompleteAll();  // for testers, and for scripts that play on their own

  // --- what a lesson holds
  bool LockBuildTower = false, LockBackKeys = false, IsLockSellTower = false;
  bool IsLockUpgradeTower() const;
  Hold& Lesson() { return lesson; }  // until it ends
  Hold& Step() { return step; }      // until its running step is done
  void KeepTouches();                // from all but what is lifted, until the step is done
  void PauseBattle();                // again, too, while it is paused
  void ResumeBattle();
  // Later in the lesson; not at all once it has ended.
  void After(float gameSeconds, std::function<void()> act);
  void AfterReal(float seconds, std::function<void()> act);

  TutorialBase* Running() const { return running; }  // none while it waits for an event, or for its time to begin
  float Waited() const;                              // game seconds that the next step has waited for its time
  bool IsTeaching() const { return isTeaching; }
  void BeginLesson();  // its first step comes later
  void EndLesson();
  void FinishGroup(int tutorialId);  // the whole group of this step

  // --- for other rooms
  bool IsGroupComplete(int group) override { return CheckCompleteGroupTutorial(group); }
  bool IsInTutorial() override;
  bool LockBackKey() override { return LockBackKeys; }
  bool LocksBuilding() override { return LockBuildTower; }
  bool LocksSelling() override { return IsLockSellTower; }
  bool LocksRaising() override { return IsLockUpgradeTower(); }
  bool PaysForStart(int campaignId) override;
  bool LocksPause() override { return IsLockSellTower; }
  bool KeepsScreensQuiet() override;
  void ExecuteStep(int step) override { ExecuteStepTutorial(step); }
  void CompleteStep(int step) override { CompleteTutorial(step); }
  void ExecuteAutoGroupComplete() override { ExecuteAutoGroupCompleteTutorial(); }
  void ExecuteSkip() override { ExecuteSkipTutorial(); }
  void ExecuteSkipAll() override { CompleteAll(); }

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  Engine::Routine Do(float gameSeconds, float realSeconds, std::function<void()> act);

  int currentTutorialId = 0;
  TutorialFactory steps;
  TutorialBase *running = nullptr, *waiting = nullptr;
  double waitsSince = 0;
  bool isTeaching = false;
  Engine::Ref<GamePlayControllerBase> paused;  // the battle that a lesson has stopped
  float pausedSpeed = 0;
  Hold lesson, step;
};

inline TutorialManager& Manager() { return *TutorialManager::Instance(); }

}  // namespace Drevan
