#include "engine/contacts/contacts.h"

#include <set>
#include <sstream>

#include "engine/base/json.h"
#include "engine/contacts/collider.h"
#include "tests/engine/world.h"

namespace Engine {
namespace {

// Says whom its object meets and leaves: "hero+wolf" "hero-wolf"; "hero=wolf" while it lasts.
struct Ears : Component {
  void OnContactEnter(Collider&, Collider& other) override { Tell('+', other); }
  void OnContactLeave(Collider&, Collider& other) override { Tell('-', other); }
  void Tell(char what, Collider& other);
  std::function<void()> onEnter;
};

class ContactsTest : public WorldTest {
 public:
  using WorldTest::Said;
  using WorldTest::Say;

 protected:
  void SetUp() override {
    WorldTest::SetUp();
    Contacts::SetLayers(Json::Parse(R"({"hero": ["wolf"], "wolf": [], "ghost": []})"));
  }

  // Where it doesn't matter who comes first.
  static std::string SaidInAnyOrder() {
    std::istringstream words(Said());
    std::multiset<std::string> sorted{std::istream_iterator<std::string>(words), {}};
    std::string all;
    for (const std::string& word : sorted) all += word + " ";
    return all;
  }

  // A circle of radius 0.5 on the layer of that name.
  static SceneObject& Make(const char* name, float x, SceneObject* parent = nullptr) {
    SceneObject& made = SceneObject::Make(name, parent);
    made.layer = name;
    made.SetLocalPosition({x, 0});
    made.Add<Ears>();
    made.Add<CircleCollider>();
    return made;
  }
};

void Ears::Tell(char what, Collider& other) {
  ContactsTest::Say(Object().GetName() + what + other.Object().GetName());
  if (what == '+' && onEnter) onEnter();
}

TEST_F(ContactsTest, EnterComesOnceHoweverTheyCameToTouch) {
  struct Case {
    const char* how;
    void (*before)(SceneObject& hero);
    void (*then)(SceneObject& hero);
  };
  const Case cases[] = {
      {"switched on", [](SceneObject& hero) { hero.SetActive(false); },
       [](SceneObject& hero) { hero.SetActive(true); }},
      {"collider switched on", [](SceneObject& hero) { hero.Get<Collider>()->SetEnabled(false); },
       [](SceneObject& hero) { hero.Get<Collider>()->SetEnabled(true); }},
      {"grown", [](SceneObject& hero) { hero.Get<CircleCollider>()->radius = 0.01f; },
       [](SceneObject& hero) { hero.Get<CircleCollider>()->radius = 1; }},
      {"its parent grown", [](SceneObject& hero) { hero.Parent()->SetLocalScale(0.1f); },
       [](SceneObject& hero) { hero.Parent()->SetLocalScale(1); }},
      {"moved",
       [](SceneObject& hero) {
         hero.SetPosition({9, 0});
       },
       [](SceneObject& hero) {
         hero.SetPosition({0, 0});
       }},
      {"put on another layer", [](SceneObject& hero) { hero.layer = "ghost"; },
       [](SceneObject& hero) { hero.layer = "hero"; }},
  };
  for (const Case& c : cases) {
    SceneObject& camp = SceneObject::Make("camp");
    SceneObject &hero = Make("hero", 0, &camp), &wolf = Make("wolf", 0.8f);
    c.before(hero);
    Frames(2);
    EXPECT_EQ(Said(), "") << c.how;
    c.then(hero);
    EXPECT_EQ(Said(), "") << c.how;
    Frames(3);
    EXPECT_EQ(SaidInAnyOrder(), "hero+wolf wolf+hero ") << c.how;
    c.before(hero);
    Frames(1);
    EXPECT_EQ(SaidInAnyOrder(), "hero-wolf wolf-hero ") << c.how;
    camp.Destroy();
    wolf.Destroy();
  }
}

TEST_F(ContactsTest, WhoIsSwitchedOffLeavesInsideThatCall) {
  Template pattern("hero");
  pattern.Pattern().layer = "hero";
  pattern.Pattern().Add<Ears>();
  auto& collider = pattern.Pattern().Add<CircleCollider>();
  collider.radius = 0.1f, collider.offset = {5, 0};
  struct Case {
    const char* how;
    void (*off)(SceneObject& hero);
  };
  const Case cases[] = {
      {"collider", [](SceneObject& hero) { hero.Get<Collider>()->SetEnabled(false); }},
      {"collider taken off", [](SceneObject& hero) { hero.Destroy(*hero.Get<Collider>()); }},
      {"object", [](SceneObject& hero) { hero.SetActive(false); }},
      {"parent", [](SceneObject& hero) { hero.Parent()->SetActive(false); }},
      {"despawned", [](SceneObject& hero) { Pool::Despawn(hero); }},
      {"destroyed", [](SceneObject& hero) { hero.Destroy(); }},
      {"parent destroyed", [](SceneObject& hero) { hero.Parent()->Destroy(); }},
  };
  Make("wolf", 5.55f);
  for (const Case& c : cases) {
    SceneObject& hero = Pool::Spawn(pattern, &SceneObject::Make("camp"));
    Frames(1);
    EXPECT_EQ(Said(), "wolf+hero hero+wolf") << c.how;
    c.off(hero);
    EXPECT_EQ(Said(), "hero-wolf wolf-hero") << c.how;
    Frames(2);
    EXPECT_EQ(Said(), "") << c.how;
  }
}

TEST_F(ContactsTest, OffAndOnInOneFrameIsALeaveAndAnEnter) {
  SceneObject& hero = Make("hero", 0);
  Make("wolf", 0);
  Frames(1);
  Said();
  hero.SetActive(false);
  hero.SetActive(true);
  EXPECT_EQ(Said(), "hero-wolf wolf-hero");
  Frames(2);
  EXPECT_EQ(Said(), "wolf+hero hero+wolf");  // the wolf has been there longer now
}

TEST_F(ContactsTest, BothSidesAreToldWhateverTheFirstDoes) {
  for (bool destroyed : {false, true}) {
    SceneObject &hero = Make("hero", 0), &wolf = Make("wolf", 0);
    for (SceneObject* first : {&hero, &wolf}) {
      first->Get<Ears>()->onEnter = [&hero, destroyed] { destroyed ? hero.Destroy() : hero.SetActive(false); };
    }
    Frames(1);
    EXPECT_EQ(Said(), "hero+wolf wolf+hero hero-wolf wolf-hero");
    wolf.Destroy();
  }
}

// Two wolves come at the same time; the first kills the hero whom the second has not met yet.
TEST_F(ContactsTest, APairThatEndedBeforeItsEnterLeavesRightAfterIt) {
  SceneObject &hero = Make("hero", 0), &first = Make("wolf", 0), &second = Make("wolf", 0);
  second.SetName("cub");
  first.Get<Ears>()->onEnter = [&] { hero.Destroy(); };
  Frames(1);
  EXPECT_EQ(Said(), "hero+wolf wolf+hero hero-wolf wolf-hero hero+cub cub+hero hero-cub cub-hero");
}

TEST_F(ContactsTest, LeavesComeBeforeEntersAndStays) {
  struct Patient : Ears {
    void OnContactStay(Collider&, Collider& other) override { Tell('=', other); }
  };
  SceneObject &hero = Make("hero", 0), &wolf = Make("wolf", 0), &cub = Make("wolf", 3);
  cub.SetName("cub");
  Frames(1);
  hero.Add<Patient>().Object().Destroy(*hero.Get<Ears>());
  Said();
  Frames(1);
  EXPECT_EQ(Said(), "hero=wolf");
  hero.SetPosition({3, 0});
  Frames(2);
  EXPECT_EQ(Said(), "hero-wolf wolf-hero hero+cub cub+hero hero=cub");
  Time::SetScale(0);
  wolf.SetPosition({3, 0});
  Frames(3);
  EXPECT_EQ(Said(), "");
}

TEST_F(ContactsTest, AOneStepWindowMeetsEverybodyOnceWheneverItOpens) {
  struct Blow : Component {
    void OnPhysicsStep() override { Strike(0); }
    void OnUpdate() override { Strike(1); }
    void OnContactEnter(Collider&, Collider&) override { Strike(2); }
    void Strike(int now) {
      if (when == now) when = -1, Routines::StartShared(OpenFor(box, now == 1 ? 0.005f : 0));
    }
    int when = -1;
    Ref<Collider> box;
  };
  SceneObject &bell = Make("hero", 5), &rope = Make("wolf", 5);  // their contact is the callback that opens the window
  SceneObject& hero = Make("hero", 0);
  Make("wolf", 0.5f);
  Make("wolf", -0.5f).SetName("cub");
  auto& box = *hero.Get<Collider>();
  box.SetEnabled(false);
  auto& blow = bell.Add<Blow>();
  blow.box = box;
  bell.Destroy(*bell.Get<Ears>());
  rope.Destroy(*rope.Get<Ears>());
  Frame::At(Moment::Skeletons, [&] { blow.Strike(3); });
  for (float frame : {0.004f, 0.02f, 0.09f}) {
    for (int when : {0, 1, 2, 3}) {
      rope.SetActive(false);
      Frames(10, frame);
      EXPECT_EQ(Said(), "");
      blow.when = when;
      rope.SetActive(true);
      Frames(20, frame);
      EXPECT_EQ(Said(), "wolf+hero hero+wolf cub+hero hero+cub hero-wolf wolf-hero hero-cub cub-hero") << when;
      EXPECT_FALSE(box.IsEnabled());
    }
  }
}

struct Boss : Ears {
  static constexpr bool ownsColliders = true;
};

TEST_F(ContactsTest, TheNearestOwnerFurtherUpHearsToo) {
  SceneObject& castle = SceneObject::Make("castle");
  SceneObject& boss = SceneObject::Make("boss", &castle);
  SceneObject &hero = Make("hero", 0, &SceneObject::Make("hand", &boss)), &wolf = Make("wolf", 0);
  castle.Add<Boss>();
  boss.Add<Ears>();  // isn't an owner
  boss.Add<Boss>();
  Frames(1);
  EXPECT_EQ(Said(), "hero+wolf boss+wolf wolf+hero");
  hero.SetParent(&castle);
  wolf.SetActive(false);
  EXPECT_EQ(Said(), "wolf-hero hero-wolf boss-wolf");
  wolf.SetActive(true);
  Frames(1);
  EXPECT_EQ(Said(), "hero+wolf castle+wolf wolf+hero");
}

TEST_F(ContactsTest, AnExceptionStopsNobodyElse) {
  SceneObject& hero = Make("hero", 0);
  Make("wolf", 0);
  hero.Get<Ears>()->onEnter = [] { throw std::runtime_error("unit is null"); };
  Log::Listener quiet([](Log::Level, std::string_view text) { Say(text.find("unit is null") < 99 ? "logged" : "?"); });
  Frames(1);
  EXPECT_EQ(Said(), "hero+wolf logged wolf+hero");
}

TEST_F(ContactsTest, APointFindsWhatLiesUnderItNow) {
  SceneObject &hero = Make("hero", 0), &wolf = Make("wolf", 0), &ghost = SceneObject::Make("ghost");
  ghost.layer = "ghost";
  auto& roof = ghost.Add<PolygonCollider>();
  roof.corners = {{0, 0}, {4, 0}, {0, 4}};
  ghost.Add<BoxCollider>().offset = {-3, 0};
  Frames(1);
  Time::SetScale(0);
  auto names = [](Vec2 point, const std::vector<Name>& layers = {}) {
    std::string all;
    for (Collider* one : Contacts::At(point, layers)) all += one->Object().GetName() + " ";
    return all;
  };
  wolf.SetPosition({1, 1, -2});
  hero.SetPosition({1, 1, -1});
  EXPECT_EQ(names({1, 1}), "wolf hero ghost ");
  EXPECT_EQ(names({1, 1}, {"ghost", "hero"}), "hero ghost ");
  EXPECT_EQ(names({3, 3}), "");
  ghost.SetLocalScale({-2, 1});
  EXPECT_EQ(names({1, 1}), "wolf hero ");
  EXPECT_EQ(names({-4, 1}), "ghost ");
  EXPECT_EQ(names({6.9f, 0.4f}), "ghost ");
  EXPECT_EQ(names({7.1f, 0.4f}), "");
}

TEST_F(ContactsTest, AFaultyLayerTableNamesTheLine) {
  for (const char* text : {"{\"hero\": [\"wofl\"]}", "{\"hero\": 5}", "[1]"}) {
    EXPECT_THROW(Contacts::SetLayers(Json::Parse(text)), FileError) << text;
  }
}

}  // namespace
}  // namespace Engine
