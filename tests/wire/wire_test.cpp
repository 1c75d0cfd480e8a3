#include <gtest/gtest.h>

#include "wire/codec.h"
#include "wire/routes.h"

using CorvelSaveLoad::StringCompressor;

TEST(Wire, PacksAnyTextAndRefusesWhatIsNone) {
  for (std::string text : {std::string(), std::string("Gute Nacht, Gänse! 夜"), std::string(300'000, 'x')}) {
    const std::string packed = StringCompressor::CompressString(text);
    EXPECT_FALSE(packed.empty());
    EXPECT_EQ(StringCompressor::DecompressString(packed), text);
  }
  // "hello" as gzip and base64 make it
  EXPECT_EQ(StringCompressor::DecompressString("H4sIAAAAAAAAA8tIzcnJBwCGphA2BQAAAA=="), "hello");
  for (const char* bad : {"no base64!", "aGVsbG8=", "H4sIAAAAAAAAA8tI"})
    EXPECT_THROW(StringCompressor::DecompressString(bad), std::exception) << bad;
  EXPECT_THROW(StringCompressor::DecompressString(StringCompressor::CompressString(std::string(1000, 'x')), 999),
               std::exception);
}

// The sums are those of sha256sum.
TEST(Wire, SignsItsFieldsInTheirOrder) {
  using namespace Wire::Routes;
  const Wire::Fields fields = {{"auth_provider", "10"},  {"auth_token", "tok"},   {"game_version", "0.1.0"},
                               {"created_time", "1700"}, {"api_version", "1"},    {"code", " full moon\n"},
                               {"game_id", "6"},         {"create_time", "1701"}, {"data", "DATA"},
                               {"snapshot_type", "0"},   {"description", "d"},    {"device_model", "m"},
                               {"device_name", "n"},     {"device_id", "i"},      {"user_name", "u"},
                               {"hashed_password", "p"}, {"snapshot_id", "7"}};
  struct Case {
    const Wire::Route& route;
    const char* text;
  };
  for (const Case& each : {Case{save, "10tok0DATAd0.1.0mni1700key"},
                           {load, "10tok0.1.01700key"},
                           {loadSpecific, "up70.1.01700key"},
                           {updateTournament, "10tokDATAkey"},
                           {updateDefense, "10tokDATAkey"},
                           {claimGift, "10tokFULL MOON61701key"},
                           {checkGift, "10tokFULL MOON61701key"},
                           {location, "1701key"},
                           {logTransaction, "DATAkey"}})
    EXPECT_EQ(Wire::Signature(each.route, fields, "key"), SecurityHelper::HashHelper::HashSHA256(each.text))
        << each.route.path;
  EXPECT_EQ(SecurityHelper::HashHelper::HashSHA256("abc"),
            "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}
