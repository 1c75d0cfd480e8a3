#include "wire/routes.h"

#include <cstdlib>

#include "engine/record/record_json.h"
#include "wire/codec.h"
#include "wire/models.h"

namespace Wire {

// Not sent, but made from what is.
static constexpr const char *normalCode = "normal code", *timeAndVersion = "created_time + api_version";

namespace Routes {

using Body = Route::Body;
using Reply = Route::Reply;

const Route save{"data/save_v2",
                 true,
                 8900,
                 1,
                 "saveLoad",
                 {"api_version", "auth_provider", "auth_token", "metadata"},
                 Body::Packed,
                 {"auth_provider", "auth_token", "snapshot_type", body, "description", "game_version", "device_model",
                  "device_name", "device_id", "created_time"},
                 Reply::InBody};
const Route load{"data/load",  true,
                 8900,         1,
                 "saveLoad",   {"api_version", "auth_provider", "auth_token", "game_version", "created_time", "hash"},
                 Body::None,   {"auth_provider", "auth_token", "game_version", "created_time"},
                 Reply::InBody};
const Route loadSpecific{
    "data/load/specific",
    true,
    8900,
    1,
    "saveLoad",
    {"api_version", "user_name", "hashed_password", "snapshot_id", "game_version", "created_time", "hash"},
    Body::None,
    {"user_name", "hashed_password", "snapshot_id", "game_version", "created_time"},
    Reply::InBody};

static const std::vector<const char*> asPlayer = {"auth_provider", "auth_token", "api_version"},
                                      signedRow = {"api_version", "auth_provider", "auth_token", "hash"},
                                      rowParts = {"auth_provider", "auth_token", body};

const Route updateTournament{"tournament/season/update", true, 8902, 1, "tournament", signedRow, Body::Packed, rowParts,
                             Reply::SuccessPacked};
const Route getTournament{"tournament/season/get", false, 8902, 1, "tournament", asPlayer, Body::None, {},
                          Reply::SuccessPacked};
const Route tournamentInfo{"tournament/info/get", false, 8902, 1, "tournament", asPlayer, Body::None, {},
                           Reply::SuccessPacked};
const Route rewardStatus{"tournament/reward/get", false, 8902, 1, "tournament", asPlayer, Body::None, {},
                         Reply::SuccessPacked};
const Route claimReward{
    "tournament/reward/update", true, 8902, 1, "tournament", asPlayer, Body::None, {}, Reply::Unread};
const Route updateDefense{"ranking/defense/update", true, 8902, 1, "rankingDefense", signedRow, Body::Packed, rowParts,
                          Reply::SuccessPacked};
const Route getDefense{"ranking/defense/get", false, 8902, 1, "rankingDefense", asPlayer, Body::None, {},
                       Reply::SuccessPacked};

static const std::vector<const char*> gift = {"auth_provider", "auth_token", "code", "game_id", "create_time", "hash"},
                                      giftParts = {"auth_provider", "auth_token", normalCode, "game_id", "create_time"};

const Route checkGift{"giftcode/check", true, 8800, 2, "giftCode", gift, Body::Form, giftParts, Reply::InBody};
const Route claimGift{"giftcode/claim", true, 8800, 2, "giftCode", gift, Body::Form, giftParts, Reply::InBody};

const Route location{
    "location/get",   false,        9000, 1, "serverUtils", {"api_version", "created_time", "hash"}, Body::None,
    {timeAndVersion}, Reply::InBody};
const Route eventTimes{"event/get", false, 8902, 1, "gameEvent", {"api_version"}, Body::None, {}, Reply::StatusPlain};
const Route remoteTables{"remote/get", false, 8902, 1, "gameEvent", {"api_version"}, Body::Names};
const Route eventConditions{"event/admin/get?event_type=-1", false, 8902, 1, "gameEvent", {"api_version"}};
const Route ban{"player/ban", false, 8902, 1, "ban", asPlayer};

const Route logTransaction{"transaction/log", true,   8901,         1, "purchasingLog", {"api_version", "hash"},
                           Body::Packed,      {body}, Reply::Unread};

}  // namespace Routes

const std::vector<const Route*>& AllRoutes() {
  using namespace Routes;
  static const std::vector<const Route*> all = {
      &save,         &load,        &loadSpecific,  &updateTournament, &getTournament, &tournamentInfo,
      &rewardStatus, &claimReward, &updateDefense, &getDefense,       &checkGift,     &claimGift,
      &location,     &eventTimes,  &remoteTables,  &eventConditions,  &ban,           &logTransaction};
  return all;
}

std::string Signature(const Route& route, const Fields& fields, std::string_view key) {
  auto value = [&](std::string_view name) {
    auto found = fields.find(name);
    return found == fields.end() ? std::string() : found->second;
  };
  auto number = [&](std::string_view name) { return std::strtoull(value(name).c_str(), nullptr, 10); };
  std::string text;
  for (std::string_view name : route.isSigned) {
    if (name == normalCode) {
      text += NormalCode(value("code"));
    } else if (name == timeAndVersion) {
      text += std::to_string(std::int64_t(number("created_time") + number("api_version")));
    } else {
      text += value(name);
    }
  }
  return SecurityHelper::HashHelper::HashSHA256(text.append(key));
}

void PackMetadata(Fields& fields) {
  const CorvelSaveLoad::SaveMetadata data{std::atoi(fields["snapshot_type"].c_str()),
                                          fields["description"],
                                          fields["game_version"],
                                          fields["device_model"],
                                          fields["device_name"],
                                          fields["device_id"],
                                          std::atoll(fields["created_time"].c_str()),
                                          fields["hash"]};
  fields["metadata"] = CorvelSaveLoad::StringCompressor::CompressString(Engine::WriteJson(data));
}

void ReadMetadata(Fields& fields) {
  constexpr std::size_t longest = 1 << 16;
  CorvelSaveLoad::SaveMetadata data;
  std::string text = CorvelSaveLoad::StringCompressor::DecompressString(fields["metadata"], longest);
  Engine::ReadJson(data, Engine::Json::Parse(std::move(text), "metadata"), Engine::ReadMode::Checked);
  fields["snapshot_type"] = std::to_string(data.SnapshotType);
  fields["description"] = data.Description;
  fields["game_version"] = data.GameVersion;
  fields["device_model"] = data.DeviceModel;
  fields["device_name"] = data.DeviceName;
  fields["device_id"] = data.DeviceId;
  fields["created_time"] = std::to_string(data.CreatedTime);
  fields["hash"] = data.Hash;
}

std::string NormalCode(std::string_view code) {
  constexpr const char* space = " \t\r\n\v\f";
  std::size_t begin = code.find_first_not_of(space);
  if (begin == code.npos) return "";
  std::string normal(code.substr(begin, code.find_last_not_of(space) + 1 - begin));
  for (char& c : normal)
    if (c >= 'a' && c <= 'z') c = char(c - 'a' + 'A');
  return normal;
}

}  // namespace Wire
