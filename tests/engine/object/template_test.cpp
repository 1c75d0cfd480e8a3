#include "engine/assets/assets.h"
#include "engine/base/json.h"
#include "engine/object/fields.h"
#include "tests/engine/world.h"

namespace Engine {

struct Muzzle : Component {
  float power = 1;
};
COMPONENT(Muzzle, power)

struct Archer : Component {
  int arrows = 1;
  std::vector<std::string> names{"plain"};
  Vec2 aim;
  Name side;
  Ref<Muzzle> muzzle;
  std::vector<Ref<SceneObject>> hands;
};
COMPONENT(Archer, arrows, names, aim, side, muzzle, hands)

namespace {

using TemplateTest = WorldTest;

constexpr const char* archer = R"({"name": "archer", "tag": "hero", "scale": 2,
  "components": {"Archer": {"arrows": 5, "names": ["fire", "ice"], "aim": [1, 2], "side": "blue", "muzzle": "bow",
                            "hands": ["left", "."]}},
  "children": [{"name": "left", "position": [0, 1], "children": [{"name": "bow", "components": {"Muzzle": {"power": 3}}}]}]
})";

TEST_F(TemplateTest, CopiesLeadToTheirOwnParts) {
  auto read = Template::Read(Json::Parse(archer, "archer.json"));
  SceneObject &one = read->Instantiate(), &two = Template::Copy(one);
  one.Get<Archer>()->names.push_back("more");
  for (SceneObject* object : {&one, &two}) {
    Archer& made = *object->Get<Archer>();
    EXPECT_EQ(made.arrows, 5);
    EXPECT_EQ(made.names.size(), object == &one ? 3u : 2u);
    EXPECT_EQ(made.side, Name("blue"));
    EXPECT_EQ(made.muzzle->power, 3);
    EXPECT_EQ(&made.muzzle->Object(), object->Child("bow"));
    EXPECT_EQ(made.hands[0].Get(), object->Child("left"));
    EXPECT_EQ(made.hands[1].Get(), object);
    EXPECT_EQ(object->Child("bow")->Position(), Vec3(0, 2));
    EXPECT_EQ(object->tag, Name("hero"));
  }
}

TEST_F(TemplateTest, FaultsNameTheirPlace) {
  for (auto [text, message] :
       {std::pair{R"({"components": {"Archer": {"arows": 1}}})", R"(t:1: "arows": no such field)"},
        {R"({"components": {"Archr": {}}})", R"(t:1: "Archr": no such component)"},
        {R"({"components": {"Archer": {"muzzle": "bow"}}})",
         R"(t:1: "muzzle": the template has no object of this name)"},
        {R"({"colour": 1})", R"(t:1: "colour": no such property of an object)"}}) {
    try {
      Template::Read(Json::Parse(text, "t"));
      ADD_FAILURE() << text;
    } catch (const FileError& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
}

TEST_F(TemplateTest, AssetsAreFoundByPathOrSource) {
  Assets::AddSource([](const std::string& path) -> std::unique_ptr<Template> {
    if (path == "archer") return Template::Read(Json::Parse(archer));
    if (path == "chief")
      return Template::Read(Json::Parse(R"({"like": "archer", "name": "chief", "components": {"Archer": {"arrows": 9}},
        "children": [{"name": "left", "scale": 3}, {"name": "hat"}]})"));
    return nullptr;
  });
  EXPECT_EQ(Assets::FindTemplate("nobody"), nullptr);
  SceneObject& chief = Assets::GetTemplate("chief").Instantiate();
  EXPECT_EQ(chief.Get<Archer>()->arrows, 9);
  EXPECT_EQ(chief.Get<Archer>()->names.size(), 2u);
  EXPECT_EQ(&chief.Get<Archer>()->muzzle->Object(), chief.Child("bow"));
  EXPECT_EQ(chief.Children().size(), 2u);
  EXPECT_EQ(chief.Child("left")->LocalScale().x, 3);
  Assets::Close();
}

}  // namespace
}  // namespace Engine
