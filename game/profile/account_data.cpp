#include "game/profile/account_data.h"

#include "engine/services/device.h"
#include "engine/services/platform.h"
#include "game/core/ports/battle.h"
#include "game/core/ports/online.h"
#include "game/data/game_container.h"
#include "game/data/tutorial.h"
#include "game/profile/lists.h"
#include "wire/codec.h"

namespace Drevan {

namespace {

const Engine::DeviceService::Facts& Device() { return Engine::Platform::Current().device->facts; }

}  // namespace

AccountData::AccountData()
    : userName("Player_" + Device().id.substr(0, 11)), userId(Device().id), accountCreated(TimeManager::NowUtc()) {}

void AccountData::SetToken(const std::string& token) {
  tokenId = token;
  userId = Wire::PlayerId(token);
}

void AccountData::LogOpenGame() {
  if (IsToday(gameLog.lastTimeOpenGame)) return;
  gameLog.openGameCount++;
  gameLog.lastTimeOpenGame = TimeManager::NowUtc();
}

CorvelLog::AuthProvider AccountData::GetProvider() const {
  using CorvelLog::AuthProvider;
  using Kind = Engine::DeviceService::Kind;
  if (authProvider != AuthProvider::NONE) return authProvider;
  return Device().kind == Kind::IPhone    ? AuthProvider::IOS_DEVICE_ID
         : Device().kind == Kind::Android ? AuthProvider::ANDROID_DEVICE_ID
                                          : AuthProvider::WINDOWS_DEVICE_ID;
}

void AccountData::AddCompletedGroupId(int tutorialId) {
  if (const StepTutorialData* step = GameContainer::Instance().GetTutorialData().GetStepTutorialData(tutorialId))
    AddOnce(anyGroupCompleteStepTutorial[step->groupId], tutorialId);
  if (isCompleteTrackingTut || !CheckCompleteGroupTutorial(0)) return;
  Port<Attribution>::Get().CompleteTutorialEvent();
  isCompleteTrackingTut = true;
}

bool AccountData::IsCompleteTutorial(int tutorialId, int groupId) const {
  const std::vector<int>* steps = anyGroupCompleteStepTutorial.Find(groupId);
  return steps && Contains(*steps, tutorialId);
}

bool AccountData::CheckCompleteGroupTutorial(int groupId) const {
  const std::vector<int>* steps = anyGroupCompleteStepTutorial.Find(groupId);
  return steps && std::ranges::all_of(GameContainer::Instance().GetTutorialData().anyStepTutorialData,
                                      [&](const StepTutorialData& step) {
                                        return step.groupId != groupId || Contains(*steps, step.tutorialId);
                                      });
}

void AccountData::AddFullGroupTutorial() {
  int running = Port<Tutorial>::Get().CurrentTutorialId();
  if (const StepTutorialData* step = GameContainer::Instance().GetTutorialData().GetStepTutorialData(running))
    AddFullGroupTutorialFollowId(step->groupId);
}

void AccountData::AddFullGroupTutorialFollowId(int groupId) {
  std::vector<int>& steps = anyGroupCompleteStepTutorial[groupId];
  steps.clear();
  for (const StepTutorialData& step : GameContainer::Instance().GetTutorialData().anyStepTutorialData)
    if (step.groupId == groupId) steps.push_back(step.tutorialId);
}

void AccountData::ExecuteAutoGroupCompleteTutorial() {
  for (auto& [group, steps] : anyGroupCompleteStepTutorial)
    for (int id : steps) {
      const StepTutorialData* step = GameContainer::Instance().GetTutorialData().GetStepTutorialData(id);
      if (!step || !step->isAutoCompleteGroup) continue;
      AddFullGroupTutorialFollowId(step->groupId);
      break;
    }
}

}  // namespace Drevan
