#include "engine/draw/drawing.h"

namespace Engine {

namespace {

const Materials materials{{"blue", {"#00f", "#008", "#004"}}, {"gold", {"#ff0", "#fc0", "#a80"}}};

const std::string chest = R"svg(<svg viewBox="0 0 100 80">
<defs><radialGradient id="blue"><stop stop-color="#123"/></radialGradient>
<linearGradient id="_own"><stop stop-color="#84b04e"/></linearGradient></defs>
<ellipse fill="#1b1230"/>
<g stroke="#000"><g id="box" data-pivot="50,70" data-stand="40,60" data-stand-2="20,50" data-soldier="units/x">
<g fill="none"><path d="inner"/><g id="coins" data-pivot="50,40" data-parent="box" data-state="open"><path d="coins" fill="url(#blue)"/></g></g>
<path d="front" fill="#84b04e"/></g>
<g id="lid" data-pivot="10,40" data-state="closed"><path d="lid"/></g></g></svg>)svg";

std::string Names(const Drawing& drawing) {
  std::string names;
  for (const Drawing::Part& part : drawing.parts)
    names += part.name + (part.parent.empty() ? " " : "<" + part.parent + " ");
  return names;
}

bool Balanced(const std::string& text) {
  int depth = 0;
  for (std::size_t at = 0; (at = text.find('<', at)) != std::string::npos; at++) {
    if (text.compare(at, 4, "</g>") == 0)
      --depth;
    else if (text.compare(at, 3, "<g ") == 0)
      ++depth;
    if (depth < 0) return false;
  }
  return depth == 0;
}

}  // namespace

TEST(Drawing, IsTakenApartIntoItsGroups) {
  Drawing drawing(chest, "chest", materials);
  EXPECT_EQ(Names(drawing), "shadow box coins<box lid ");
  EXPECT_EQ(drawing.box, (Rect{0, 0, 100, 80}));
  EXPECT_EQ(drawing.parts[2].pivot, (Vec2{50, 40}));
  EXPECT_EQ(drawing.stands, (std::vector<Vec2>{{40, 60}, {20, 50}}));
  EXPECT_EQ(drawing.soldier, "units/x");
  // A group inside another keeps the style of those around it and leaves theirs alone.
  EXPECT_NE(drawing.parts[2].content.find("stroke=\"#000\""), std::string::npos);
  EXPECT_NE(drawing.parts[2].content.find("fill=\"none\""), std::string::npos);
  EXPECT_EQ(drawing.parts[1].content.find("coins"), std::string::npos);
  EXPECT_NE(drawing.parts[1].content.find("front"), std::string::npos);
  for (const Drawing::Part& part : drawing.parts) EXPECT_TRUE(Balanced(part.content)) << part.content;
}

TEST(Drawing, ShowsOneStateAndPutsSoldiersInside) {
  Drawing drawing(chest, "chest", materials);
  auto order = [](const std::string& text, std::initializer_list<const char*> all) {
    std::size_t at = 0;
    for (const char* piece : all) at = at == std::string::npos ? at : text.find(piece, at);
    return at != std::string::npos;
  };
  std::string open = drawing.Whole("", "", "<soldier/>");
  EXPECT_TRUE(order(open, {"#1b1230", "inner", "front", "<soldier/>", "coins"}));
  EXPECT_FALSE(order(open, {"\"lid\""}));
  std::string closed = drawing.Whole("closed", "shadow");
  EXPECT_TRUE(order(closed, {"inner", "\"lid\""}));
  EXPECT_FALSE(order(closed, {"#1b1230"}));
  EXPECT_FALSE(order(closed, {"\"coins\""}));
}

TEST(Drawing, TakesOtherMaterialsAndColours) {
  Drawing plain(chest, "chest", materials), other(chest, "chest", materials, ReadSwaps("blue=gold #84b04e=#a7ac4c"));
  EXPECT_NE(plain.defs.find("#008"), std::string::npos);
  EXPECT_EQ(plain.defs.find("#123"), std::string::npos) << "the palette holds, not what the file says";
  EXPECT_NE(other.defs.find("id=\"blue\""), std::string::npos);
  EXPECT_NE(other.defs.find("#fc0"), std::string::npos);
  EXPECT_NE(other.defs.find("#a7ac4c"), std::string::npos);
  EXPECT_NE(other.parts[1].content.find("#a7ac4c"), std::string::npos);
  EXPECT_EQ(WriteSwaps(Chain(ReadSwaps("blue=gold red=navy"), ReadSwaps("gold=cream blue=leaf"))),
            "blue=cream gold=cream red=navy");
  EXPECT_THROW(Drawing("<svg viewBox=\"0 0 9 9\"><path fill=\"url(#tin)\"/></svg>", "x", materials), FileError);
  EXPECT_THROW(Drawing("<svg viewBox=\"0 0 9 9\">url(#</svg>", "x", materials), FileError);
  EXPECT_THROW(Drawing("no drawing", "x", materials), FileError);
}

}  // namespace Engine
