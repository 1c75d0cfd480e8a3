#include "game/menu/install.h"

#include "engine/base/json.h"
#include "engine/program/drive.h"
#include "game/core/resource_type.h"
#include "game/menu/home/badge_rules.h"
#include "game/profile/user_campaign_data.h"
#include "game/profile/user_data.h"

namespace Drevan {

static std::string DescribePlayer() {
  const UserData& user = UserData::Instance();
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

void InstallMenu() {
  Engine::Drive::AddWord("player", DescribePlayer);
  AddBadgeRules();
}

}  // namespace Drevan
