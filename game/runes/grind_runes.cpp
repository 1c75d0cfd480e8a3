#include "game/runes/grind_runes.h"

#include "engine/events/events.h"
#include "engine/sound/sound.h"
#include "game/core/assets/sound_constant.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/ui/ui_frame.h"
#include "game/data/game_container.h"
#include "game/data/inventory.h"
#include "game/data/reward.h"
#include "game/data/reward_popups.h"
#include "game/profile/items.h"
#include "game/profile/user_data.h"
#include "game/shop/ad_request.h"

namespace Drevan {

static float ExtraForShow() {
  const auto& rows = GameContainer::Instance().Get<InventoryDataBase>().Get<DismantleAdsDustData>().convertDustPercents;
  return rows.empty() ? 0 : rows.front().percent;
}

int GrindRunes::SandFrom(const Runes& runes) {
  std::vector<HeldRune> held;
  for (const auto& rune : runes) held.push_back({rune->runeIdConvert, rune->rarity, rune->level});
  return GameContainer::Instance().GetRuneDismantleDatabase().GetTotalExp(held);
}

static bool CanBeGround(const GrindRunes::Runes& runes) {
  const auto isFree = [](const auto& rune) {
    return !rune->IsEquipped() && User().GetInventory(InventoryType::Rune, rune->itemId) == rune;
  };
  return !runes.empty() && std::ranges::all_of(runes, isFree) && GrindRunes::SandFrom(runes) > 0;
}

static void Grind(const GrindRunes::Runes& runes, bool afterShow) {
  const float sand = float(GrindRunes::SandFrom(runes));
  User().RemoveRunes(runes, "");
  const Reward gain =
      Reward::Create(ResourceType::Money, MoneyType::ExpRune, int(afterShow ? ExtraForShow() * sand + sand : sand));
  if (afterShow)
    Reward::AddToUserData(gain, AdRequest::source, AdRequest::Placement(AdPlace::Dismantle));
  else
    Reward::AddToUserData(gain, "dismantle_rune");
  PopupUtils::ShowReward(gain);
  Engine::Events::Emit(GamePlayEvent::OnRefreshRune);
}

void GrindRunes::Ask(const Runes& runes, const std::string& title, const std::string& question,
                     std::function<void()> done) {
  if (!CanBeGround(runes)) return;
  auto grind = [runes, done = std::move(done)](bool afterShow) {
    if (!CanBeGround(runes)) return;
    Grind(runes, afterShow);
    if (done) done();
  };
  Open(ScreenIds::popup_notice_dismantle, {title, question, SandFrom(runes), std::move(grind)});
}

void DismantlePromptWindowController::AddListeners() {
  gridReward.emplace(*rewardContainer);
  btnYes->onClick.Add(this, [this] { Answer(false); });
  btnWatchAds->onClick.Add(this, [this] {
    AdRequest::Play(AdPlace::Dismantle, this, [this](bool isEarned) {
      if (isEarned) Answer(true);
    });
  });
  OutTransitionFinished.Add(this, [this](auto&) { gridReward->ReturnPool(); });
}

void DismantlePromptWindowController::OnPropertiesSet() {
  txtTile->SetText(Properties().title);
  txtContent->SetText(Properties().content);
  txtWatchAds->SetText(Phrase("+ {0}%", ExtraForShow() * 100));
  gridReward->ReturnPool();
  gridReward->SetData(std::vector{Reward::Create(ResourceType::Money, MoneyType::ExpRune, Properties().totalExp)});
}

// Once: whoever taps twice, or closes it during a show, grinds nothing more.
void DismantlePromptWindowController::Answer(bool afterShow) {
  const auto grind = std::exchange(Properties().grind, nullptr);
  if (!grind || !IsOpen()) return;
  UIClose();
  grind(afterShow);
  Engine::Sound::Play(SoundConstant::CONFIRM);
}

}  // namespace Drevan
