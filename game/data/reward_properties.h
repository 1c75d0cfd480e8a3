#pragma once

#include <functional>

#include "game/core/ui/screen.h"
#include "game/data/reward.h"

// What shows rewards is opened with.
namespace Drevan {

struct ToastSingleRewardPanelProperties {
  Reward reward;
  std::function<void()> CloseCallBack;
};
SCREEN(single_reward, ToastSingleRewardPanelProperties)

struct MultiRewardWindowProperties {
  std::vector<Reward> rewards;
  std::function<void()> CloseCallBack;
  std::string source;  // why they were granted
};
SCREEN(multi_reward, MultiRewardWindowProperties)

}  // namespace Drevan
