#pragma once

#include <map>

#include "server/database.h"
#include "server/rivals.h"
#include "server/tables.h"
#include "wire/routes.h"

namespace Server {

struct Options {
  std::filesystem::path database;
  std::string assets;                                       // the app's package
  std::map<std::string, std::string, std::less<>> keys;     // by the routes' names for them
  std::map<std::string, std::string, std::less<>> testers;  // who may open saves by name: the sum of the password
  int rivals = 400;
  std::uint64_t seed = 1;  // of the rivals
};

// All that the answers are made of.
struct Office {
  explicit Office(Options newOptions)
      : options(std::move(newOptions)),
        tables(options.assets),
        database(options.database),
        rivals(tables, options.rivals, options.seed) {}

  const Options options;
  const Tables tables;
  Database database;
  const Rivals rivals;
};

// Why a request isn't answered. Each family of routes has numbers of its own for these.
struct Refusal {
  enum Why { Signature, Version, Unreadable, Nothing, Trouble } why;
  const char* what;  // for the log
};

// A request that was found to be in order: known, of a version that is spoken here, signed, and readable.
struct Call {
  Office& office;
  const Wire::Fields& fields;
  const std::string& body;  // unpacked
  std::int64_t now;         // milliseconds
  std::string sender;

  const std::string& Field(std::string_view name) const;
  std::int64_t Number(std::string_view name) const;
  std::string Login() const;  // what is kept of the token; empty without one
  // The account of the login. The first gives 0 when there is none, the second makes one.
  std::int64_t Account(Connection& database) const;
  std::int64_t NeedAccount(Connection& database) const;
};

struct Answer {
  int code = 0;
  std::string text;  // JSON
};

// Who answers a question. It stands once, behind that function:
//
//   static const Desk ban{Wire::Routes::ban, Ban};
struct Desk {
  Desk(const Wire::Route& route, Answer (*answer)(const Call&));
  Desk(const Desk&) = delete;

  const Wire::Route& route;
  Answer (*const answer)(const Call&);
};

// For the server's keeper.
void AddGift(Office& office, const GiftCode& gift);
void SetBan(Office& office, const std::string& player, bool isBanned);

}  // namespace Server
