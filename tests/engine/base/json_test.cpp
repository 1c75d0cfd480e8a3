#include "engine/base/json.h"

namespace Engine {

TEST(Json, ReadsWhatPeopleWrite) {
  Json json = Json::Parse(R"(// a note
    {"name": "Wren \"the\" scout", "lives": 20, "speed": 1.5, "list": [1, 2, {"deep": true},], "name": "last"})");
  EXPECT_EQ(json["name"].Text(), "last");
  EXPECT_EQ(json["lives"].Int(), 20);
  EXPECT_EQ(json["lives"].Float(), 20);
  EXPECT_EQ(json["list"].Size(), 3u);
  EXPECT_TRUE(json["list"][2]["deep"].Bool());
  EXPECT_FALSE(json["list"][3]);
  EXPECT_EQ(json["missing"]["deeper"].Int(7), 7);
  std::string keys;
  for (auto [key, value] : json) keys += key, keys += ' ';
  EXPECT_EQ(keys, "name lives speed list name ");
}

TEST(Json, NamesFileAndLineOfAFault) {
  auto fault = [](auto act) -> std::string {
    try {
      act();
    } catch (const FileError& error) {
      return error.what();
    }
    return "none";
  };
  EXPECT_EQ(fault([] { Json::Parse("{\n\"a\": 1,\n\"b\" 2}", "x.json"); }).substr(0, 9), "x.json:3:");
  Json json = Json::Parse("{\"a\": \"one\\ntwo\",\n\n\"b\": {\"c\": 3.5}}", "x.json");
  EXPECT_EQ(fault([&] { json["b"]["c"].Text(); }), "x.json:3: \"c\": expected a text");
  EXPECT_EQ(fault([&] { json["a"].Int(); }), "x.json:1: \"a\": expected a whole number");
}

TEST(Json, ReadsEveryNumber) {
  const std::string zeros(348, '0');
  for (const auto& [text, number] :
       std::initializer_list<std::pair<std::string, double>>{{"0." + zeros + "1", 0},
                                                             {"-0." + zeros + "1e300", -1e-49},
                                                             {"0e300", 0},
                                                             {"1e-400", 0},
                                                             {"5e-324", 5e-324},
                                                             {"0.30000000000000004", 0.1 + 0.2},
                                                             {"1.7976931348623157e308", 1.7976931348623157e308},
                                                             {"18446744073709551615", 18446744073709551615.0}})
    EXPECT_EQ(Json::Parse("[" + text + "]")[0].Double(), number) << text;
  EXPECT_EQ(Json::Parse("[9223372036854775807,-9223372036854775808]")[1].Long(), INT64_MIN);
  for (const char* text : {"[2e308]", "[1e999]", "[-]", "[1.]", "[01]", "[.5]", "[0x10]"})
    EXPECT_THROW(Json::Parse(text), FileError) << text;
}

TEST(Json, WritesWhatItReads) {
  JsonWriter writer;
  writer.BeginObject().Key("text").Value("a\"b\\\n\x01\xc3\xa9").Key("n").Value(std::int64_t(-9007199254740993));
  writer.Key("f").Value(0.1f).Key("whole").Value(3.0).Key("l").BeginList().Value(true).Null().EndList().EndObject();
  EXPECT_EQ(
      writer.Text(),
      "{\"text\":\"a\\\"b\\\\\\n\\u0001\xc3\xa9\",\"n\":-9007199254740993,\"f\":0.1,\"whole\":3.0,\"l\":[true,null]}");
  Json back = Json::Parse(writer.Text());
  EXPECT_EQ(back["text"].Text(), "a\"b\\\n\x01\xc3\xa9");
  EXPECT_EQ(back["n"].Long(), -9007199254740993);
}

}  // namespace Engine
