#pragma once

#include <functional>

#include "game/data/reward.h"

namespace Drevan {

// Show what the player has just received. `callBack` runs when that is closed; nothing received calls nothing.
namespace PopupUtils {

void ShowReward(const Reward& reward, std::function<void()> callBack = nullptr);
void ShowReward(const std::vector<Reward>& rewards, std::function<void()> callBack = nullptr,
                const std::string& source = "");
void ShowMultipleReward(const std::vector<Reward>& rewards, std::function<void()> callBack = nullptr,
                        const std::string& source = "");

}  // namespace PopupUtils
}  // namespace Drevan
