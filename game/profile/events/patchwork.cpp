#include "game/profile/events/patchwork.h"

#include "game/core/event_ids.h"
#include "game/data/season_events.h"
#include "game/data/tables.h"
#include "game/profile/lists.h"
#include "game/profile/quest_item.h"

namespace Drevan {

RECORD_OF(BingoEventUserData, SeasonEventUserData, dictQuestData, listRewardReceived)
static const AddLiveEvent<BingoEventUserData> patchwork{EventIds::BINGO, "bingo_tab_name", "BingoEventUserData"};

bool BingoEventUserData::IsWaiting() const { return Port<QuestBooks>::Get().HasFullBingoLine(); }

void BingoEventUserData::ForgetProgress() {
  dictQuestData.Clear();
  listRewardReceived.clear();
}

std::array<bool, 9> BingoEventUserData::FullLines() const {
  constexpr int lines[8][3] = {{0, 1, 2}, {3, 4, 5}, {6, 7, 8}, {2, 4, 6}, {0, 3, 6}, {1, 4, 7}, {2, 5, 8}, {0, 4, 8}};
  const std::vector<QuestRecord> board = GetListQuestUserData();  // in the order in which it was saved first
  const auto isDone = [&](int cell) {
    return !board.empty() && board[std::min(std::size_t(cell), board.size() - 1)]->IsComplete();
  };
  std::array<bool, 9> full{};
  for (std::size_t i = 0; i < 8; i++) full[i] = std::all_of(std::begin(lines[i]), std::end(lines[i]), isDone);
  full[8] = std::all_of(full.begin(), full.end() - 1, [](bool line) { return line; });
  return full;
}

void BingoEventUserData::PayWaiting(const PayGifts& pay) {
  const auto& gifts = OnlineEventTable<BingoEventRewardLocalData>().bingoRewards;
  const std::array<bool, 9> full = FullLines();
  for (std::size_t line = 0; line < std::min(gifts.size(), full.size()); line++) {
    if (!full[line] || Contains(listRewardReceived, gifts[line].itemId)) continue;
    listRewardReceived.push_back(gifts[line].itemId);
    pay(gifts[line].bingoEventRewards, "bingo_event");
  }
}

}  // namespace Drevan
