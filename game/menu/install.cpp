#include "game/install.h"

#include "engine/base/json.h"
#include "engine/program/drive.h"
#include "game/core/resource_type.h"
#include "game/core/ui/ui_frame.h"
#include "game/data/reward.h"
#include "game/menu/direction_go_to.h"
#include "game/menu/home/badge_rules.h"
#include "game/profile/unlock_flow_data.h"
#include "game/profile/user_campaign_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

static std::string DescribePlayer() {
  const UserData& user = User();
  Engine::JsonWriter json;
  json.BeginObject();
  json.Key("energy").Value(user.GetMoney(MoneyType::Stamina));
  json.Key("gems").Value(user.GetMoney(MoneyType::Diamond));
  json.Key("dust").Value(user.GetMoney(MoneyType::Crystal));
  json.Key("world").Value(user.campaignData->currentWorldId);
  json.Key("stages").Value(user.campaignData->HighestPassLevel());
  json.EndObject();
  return json.Take();
}

using Words = Engine::Drive::Words;

// "gift TYPE ID NUMBER ITEMTYPE": as a reward says it.
static void Give(Words words) {
  const auto number = [&](std::size_t index) { return index < words.size() ? std::stoi(words[index]) : 0; };
  const auto type = Engine::ValueOf<ResourceType>(Engine::Drive::Word(words, 0));
  if (!type) throw std::runtime_error("there is no reward of this type");
  Reward::AddToUserData(std::vector<Reward>{{*type, number(1), number(2), number(3)}}, "");
}

// Notices of new spells and runes lead on.
class MenuShortcuts final : public Shortcuts {
 public:
  void GotoGacha(int tab) override { DirectionGoTo::GotoGacha(tab); }
  void GotoHeroRoom(int tab) override { tab ? DirectionGoTo::GotoRuneHeroRoom() : DirectionGoTo::GotoSpellHeroRoom(); }
};

void InstallMenu() {
  static MenuShortcuts shortcuts;
  Port<Shortcuts>::Fill(shortcuts);
  Engine::Drive::AddWord("player", DescribePlayer);
  Engine::Drive::AddCommand("gift", Give);
  Engine::Drive::AddCommand("open", [](Words words) {
    UIFrame* frame = UIFrame::Instance();
    if (!frame) throw std::runtime_error("there are no screens now");
    frame->OpenWindow("Art/Prefabs/Screens/" + Engine::Drive::Word(words, 0));
  });
  Engine::Drive::AddCommand("win", [](Words words) {  // so many stages of the first world
    for (int stage = std::stoi(Engine::Drive::Word(words, 0)); stage-- > 0;) User().SetCampaignStar(stage * 100, 3);
  });
  AddBadgeRules();
}

}  // namespace Drevan
