#include "game/data/reward_popups.h"

#include "game/core/ui/ui_frame.h"
#include "game/data/reward_properties.h"

namespace Drevan {

using Act = std::function<void()>;

void PopupUtils::ShowReward(const Reward& reward, Act callBack) {
  UIFrame* frame = UIFrame::Instance();
  if (frame->IsScreenRegistered(ScreenIds::single_reward)) frame->HidePanel(ScreenIds::single_reward, false);
  frame->ShowPanel(ScreenIds::single_reward, {reward, std::move(callBack)});
}

void PopupUtils::ShowReward(const std::vector<Reward>& rewards, Act callBack, const std::string& source) {
  if (rewards.size() == 1) return ShowReward(rewards[0], std::move(callBack));
  ShowMultipleReward(rewards, std::move(callBack), source);
}

void PopupUtils::ShowMultipleReward(const std::vector<Reward>& rewards, Act callBack, const std::string& source) {
  if (rewards.empty()) return;
  UIFrame* frame = UIFrame::Instance();
  if (frame->FindWindow(ScreenIds::multi_reward)) frame->CloseWindowImmediately(ScreenIds::multi_reward);
  frame->OpenWindow(ScreenIds::multi_reward, {rewards, std::move(callBack), source});
}

}  // namespace Drevan
