#pragma once

#include <functional>

#include "game/core/ui/properties.h"
#include "game/data/reward.h"

namespace Drevan {

struct ToastSingleRewardPanelProperties : PanelProperties {
  explicit ToastSingleRewardPanelProperties(Reward reward = {}, std::function<void()> closeCallBack = nullptr)
      : reward(reward), CloseCallBack(std::move(closeCallBack)) {}
  Reward reward;
  std::function<void()> CloseCallBack;
};

struct MultiRewardWindowProperties : WindowProperties {
  explicit MultiRewardWindowProperties(std::vector<Reward> rewards = {}, std::function<void()> closeCallBack = nullptr,
                                       std::string source = {})
      : rewards(std::move(rewards)), CloseCallBack(std::move(closeCallBack)), source(std::move(source)) {}
  std::vector<Reward> rewards;
  std::function<void()> CloseCallBack;
  std::string source;  // why they were granted
};

// Show what the player has just received. `callBack` runs when that is closed; nothing received calls nothing.
namespace PopupUtils {

void ShowReward(const Reward& reward, std::function<void()> callBack = nullptr);
void ShowReward(const std::vector<Reward>& rewards, std::function<void()> callBack = nullptr,
                const std::string& source = "");
void ShowMultipleReward(const std::vector<Reward>& rewards, std::function<void()> callBack = nullptr,
                        const std::string& source = "");

}  // namespace PopupUtils
}  // namespace Drevan
