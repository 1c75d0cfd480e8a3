#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

// Every question that the game may ask its servers. Both sides are built on these rows.
namespace Wire {

// The values of one request by their names: those of the headers and form fields, and what is signed besides.
using Fields = std::map<std::string, std::string, std::less<>>;

// The body's name among the fields, as it travels.
inline constexpr const char* body = "data";

struct Route {
  enum class Body { None, Packed, Names, Form };  // Names: a JSON list as it is; Form: the fields stand in the body
  // Where the answer's code stands, and whether its text is packed. Only some say something besides a failure.
  enum class Reply { StatusPacked, SuccessPacked, StatusPlain, InBody, Unread };

  const char* path;
  bool isPost;
  int port;                         // unless the settings say another
  int version;                      // of the interface
  const char* key;                  // that signs, by its name in the settings
  std::vector<const char*> fields;  // headers, or the form's fields, in this order
  Body body = Body::None;
  std::vector<const char*> isSigned = {};  // in this order, then the key
  Reply reply = Reply::StatusPacked;
  // What the client itself answers when nothing readable came.
  int FailureCode() const { return reply == Reply::InBody ? 1 : 4000; }
};

namespace Routes {
extern const Route save, load, loadSpecific;
extern const Route updateTournament, getTournament, tournamentInfo, rewardStatus, claimReward;
extern const Route updateDefense, getDefense;
extern const Route checkGift, claimGift;
extern const Route location, eventTimes, remoteTables, eventConditions, ban;
extern const Route logTransaction;
}  // namespace Routes

const std::vector<const Route*>& AllRoutes();

// Over the fields that the route signs.
std::string Signature(const Route& route, const Fields& fields, std::string_view key);

// A save's details travel packed in one header.
void PackMetadata(Fields& fields);
void ReadMetadata(Fields& fields);  // throws on what is none

// As a gift code is compared: without white space around it, in capital letters.
std::string NormalCode(std::string_view code);

}  // namespace Wire
