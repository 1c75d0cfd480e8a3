#pragma once

#include "server/office.h"

namespace Server {

struct Request {
  bool isPost = false;
  std::string path;      // without the first slash and the query
  Wire::Fields headers;  // lower-case names
  std::string body;
  std::string sender;  // the address
};
struct Reply {
  int status = 200;
  std::string body;
};

// The only door: what passes is in order, and what doesn't gets the number that its route has for that, changes nothing
// and costs one line in the log.
class Gate {
 public:
  static constexpr std::size_t longestBody = 4 << 20, longestUnsigned = 10 << 10, longestText = 8 << 20;

  // What may follow these lines. Whoever signs nothing has little to say.
  static std::size_t LongestBody(bool isPost, std::string_view path);

  explicit Gate(Office& office) : office(office) {}
  Reply Handle(const Request& request, std::int64_t now);

 private:
  Answer Ask(const Desk& desk, const Request& request, std::int64_t now);

  Office& office;
};

}  // namespace Server
