#include "engine/files/codec.h"

namespace Engine {

TEST(Codec, KnownTexts) {
  EXPECT_EQ(Sha256Hex("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ(Sha256Hex(""), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
  for (auto [bytes, text] : {std::pair{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}}) {
    EXPECT_EQ(Base64(bytes), text);
    EXPECT_EQ(FromBase64(text), bytes);
  }
  EXPECT_EQ(FromBase64(" Zm9v\r\nYg==\n"), "foob");
  for (const char* wrong : {"Zg=", "Z", "Zg==Zg==", "Z===", "====", "Zm9*"}) EXPECT_FALSE(FromBase64(wrong)) << wrong;
}

TEST(Codec, GzipGivesTheTextBackButNeverTooMuch) {
  std::string large(1'000'000, 'a');
  for (const std::string& text : {std::string(), std::string("gold \xc3\xa9"), large}) {
    std::string packed = Gzip(text);
    EXPECT_FALSE(packed.empty());
    EXPECT_EQ(Gunzip(packed, large.size()), text);
  }
  std::string packed = Gzip(large);
  EXPECT_FALSE(Gunzip(packed, large.size() - 1));
  EXPECT_FALSE(Gunzip(packed.substr(0, packed.size() - 1), large.size()));
  EXPECT_FALSE(Gunzip("no gzip at all", 100));
  EXPECT_FALSE(Gunzip("", 100));
}

}  // namespace Engine
