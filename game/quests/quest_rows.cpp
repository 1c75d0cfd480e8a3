#include "game/quests/quest_rows.h"

#include "game/core/base/text_format.h"
#include "game/data/rows.h"
#include "game/localization_catalogue/text_key.h"
#include "game/quests/quest_ways.h"

namespace Drevan {

namespace {

int NeedOf(const QuestItem& quest) { return RowAt(quest.questLocalData.infoQuests, quest.currLevel).numberRequire; }

std::string Text(const char* sheet, const std::string& key) { return TextKey{sheet, key.c_str()}(); }

}  // namespace

void QuestRow::OnCreate() {
  rewards.emplace(*panelReward);
  btnClaim->onClick.Add(this, [this] { claimCallback(questData); });
  btnGoto->onClick.Add(this, [this] { questData->GoToTarget(); });
}

void QuestRow::InitData(std::shared_ptr<QuestItem> quest, std::function<void(std::shared_ptr<QuestItem>)> claim) {
  questData = std::move(quest);
  claimCallback = std::move(claim);
  const int count = questData->questUserData ? questData->questUserData->count : 0, need = NeedOf(*questData);
  txtTitle->SetText(Title(*questData));
  txtProgress->SetText(
      Format(count < need ? "<color='#E91B24'>{0}</color><color='#FFFFFF'>/{1}</color>" : "{0}/{1}", count, need));
  imgProgress->SetAmount(need > 0 ? std::min(float(count) / float(need), 1.f) : 1);
  btnClaim->Object().SetActive(questData->IsCanReceive());
  btnGoto->Object().SetActive(questData->questLocalData.haveGoto > 0 && !questData->IsComplete() &&
                              QuestWay::Of(*questData).go);
  txtClaimed->Object().SetActive(questData->IsReceived());
  rewards->ReturnPool();
  rewards->SetData(questData->rewards);
}

std::string ItemDailyQuestUi::Title(const QuestItem& quest) const {
  return Format(Text("quest", Format("quest_daily_{0}", quest.questId)), NeedOf(quest));
}

std::string ItemAchievementUi::Title(const QuestItem& quest) const {
  const int named = quest.victim.empty() ? 0 : quest.victim.front();
  if (quest.targetType == TargetType::ReacheRankTournament)
    return Format(Text("quest", "quest_reach_rank_tournament"),
                  Text("playable_mode", Format("tournament_rank_{0}", named)));
  const std::string text = Text("achievement", Format("achievement_{0}", quest.questId));
  if (quest.targetType == TargetType::Set6Rune) return Format(text, quest.victim.size() > 1 ? quest.victim[1] : 1);
  if (quest.targetType == TargetType::AnyRune && quest.questType == QuestType::Upgrade)
    return Format(text, named, NeedOf(quest));
  return Format(text, NeedOf(quest));
}

}  // namespace Drevan
