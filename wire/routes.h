#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "wire/models.h"

namespace Wire {

// The values of one request by their names: those of the headers and form fields, and what is signed besides.
using Fields = std::map<std::string, std::string, std::less<>>;

// The body's name among the fields, as it travels.
inline constexpr const char* body = "data";
// Signed, but not sent: they are made from what is.
inline constexpr const char *normalCode = "normal code", *timeAndVersion = "created_time + api_version";

struct Family {
  const char* key;           // that signs, by its name in the settings
  int port = 8902;           // unless the settings say another
  int version = 1;           // of the interface
  bool isForTesters = true;  // they may have a server of their own
};

struct Route : Family {
  enum class Reply { Packed, Plain, InBody, Unread };  // InBody: its code stands there too
  enum class Body { None, Packed, Names, Form };       // Names: a JSON list as it is; Form: the fields stand in it

  const char* path = "";
  bool isPost = false;
  std::vector<const char*> fields = {};  // headers, or the form's fields, in this order
  Reply reply = Reply::Packed;
  Body body = Body::None;
  std::vector<const char*> isSigned = {};  // in this order, then the key
};

std::vector<const Route*>& AllRoutes();

// A route, and the record that comes back on it.
template <class Answer>
struct Question : Route {
  explicit Question(Route route) : Route(std::move(route)) { AllRoutes().push_back(this); }
  Question(const Question&) = delete;
};

// Every question that the game may ask its servers. Both sides are built on these rows.
namespace Routes {

using enum Route::Reply;
using Body = Route::Body;
using Names = const std::vector<const char*>;
inline constexpr bool get = false, post = true;

inline constexpr Family saves{"saveLoad", 8900};
inline Names asDevice = {"api_version", "auth_provider", "auth_token", "metadata"},
             savedParts = {"auth_provider", "auth_token",   "snapshot_type", body,        "description",
                           "game_version",  "device_model", "device_name",   "device_id", "created_time"},
             loadedParts = {"auth_provider", "auth_token", "game_version", "created_time"},
             loading = {"api_version", "auth_provider", "auth_token", "game_version", "created_time", "hash"},
             namedParts = {"user_name", "hashed_password", "snapshot_id", "game_version", "created_time"},
             naming = {"api_version",  "user_name", "hashed_password", "snapshot_id", "game_version",
                       "created_time", "hash"};
inline const Question<CorvelSaveLoad::SaveLoadInbound>  //
    save{{saves, "data/save_v2", post, asDevice, InBody, Body::Packed, savedParts}},
    load{{saves, "data/load", post, loading, InBody, Body::None, loadedParts}},
    loadSpecific{{saves, "data/load/specific", post, naming, InBody, Body::None, namedParts}};

inline Names asPlayer = {"auth_provider", "auth_token", "api_version"},
             signedRow = {"api_version", "auth_provider", "auth_token", "hash"},
             rowParts = {"auth_provider", "auth_token", body};
inline constexpr Family cup{"tournament"}, lamp{"rankingDefense"};
inline const Question<Nothing>  //
    updateTournament{{cup, "tournament/season/update", post, signedRow, Unread, Body::Packed, rowParts}},
    claimReward{{cup, "tournament/reward/update", post, asPlayer, Unread}},
    updateDefense{{lamp, "ranking/defense/update", post, signedRow, Unread, Body::Packed, rowParts}};
inline const Question<CorvelTournamentMode::RankingOutbound> getTournament{
    {cup, "tournament/season/get", get, asPlayer}};
inline const Question<CorvelTournamentMode::TournamentInfoOutbound> tournamentInfo{
    {cup, "tournament/info/get", get, asPlayer}};
inline const Question<CorvelTournamentMode::SeasonRewardState> rewardStatus{
    {cup, "tournament/reward/get", get, asPlayer}};
inline const Question<CorvelRankingDefendMode::RankingDefenseOutbound> getDefense{
    {lamp, "ranking/defense/get", get, asPlayer}};

inline constexpr Family gifts{"giftCode", 8800, 2, false};
inline Names gift = {"auth_provider", "auth_token", "code", "game_id", "create_time", "hash"},
             giftParts = {"auth_provider", "auth_token", normalCode, "game_id", "create_time"};
inline const Question<CorvelGiftCode::GiftCodeInbound>  //
    checkGift{{gifts, "giftcode/check", post, gift, InBody, Body::Form, giftParts}},
    claimGift{{gifts, "giftcode/claim", post, gift, InBody, Body::Form, giftParts}};

inline constexpr Family clock{"serverUtils", 9000, 1, false}, events{"gameEvent"}, bans{"ban"};
inline const Question<CorvelUtils::LocationInbound> location{
    {clock, "location/get", get, {"api_version", "created_time", "hash"}, InBody, Body::None, {timeAndVersion}}};
inline const Question<CorvelUtils::EventTimeOutbound> eventTimes{{events, "event/get", get, {"api_version"}, Plain}};
inline const Question<CorvelUtils::TableTexts> remoteTables{
    {events, "remote/get", get, {"api_version"}, Packed, Body::Names}};
inline const Question<CorvelUtils::EventConditionOutbound> eventConditions{
    {events, "event/admin/get?event_type=-1", get, {"api_version"}}};
inline const Question<CorvelUtils::PlayerBanOutbound> ban{{bans, "player/ban", get, asPlayer}};

inline constexpr Family purchases{"purchasingLog", 8901};
inline const Question<Nothing> logTransaction{
    {purchases, "transaction/log", post, {"api_version", "hash"}, Unread, Body::Packed, {body}}};

}  // namespace Routes

// Over the fields that the route signs.
std::string Signature(const Route& route, const Fields& fields, std::string_view key);

// A save's details travel packed in one header.
void PackMetadata(Fields& fields);
void ReadMetadata(Fields& fields);  // throws on what is none

// As a gift code is compared: without white space around it, in capital letters.
std::string NormalCode(std::string_view code);

}  // namespace Wire
