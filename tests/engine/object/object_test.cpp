/*
 * Checks the life of objects and components from creation through pooling and scene changes to the
 * end, together with the signals, events and sounds that depend on it. Witness components say each
 * step of their life, so a test acts, runs frames and compares one string that shows both which
 * calls came and in what order. Said() hands back what was said since it was last asked, which is
 * why some tests call it just to drop the beginning.
 */
#include "engine/base/signal.h"
#include "engine/events/events.h"
#include "engine/object/of_world.h"
#include "engine/sound/sound.h"
#include "tests/engine/world.h"

namespace Engine {
namespace {

// Makes the two functions public, because the components below speak from outside the fixture.
class ObjectTest : public WorldTest {
 public:
  using WorldTest::Said;
  using WorldTest::Say;
};

// Says each step of its life: "create a", "enable a" ...
struct Witness : Component {
  void OnCreate() override { Tell("create"); }
  void OnEnable() override { Tell("enable"); }
  void OnStart() override { Tell("start"); }
  void OnUpdate() override { Tell("update"); }
  void OnDisable() override { Tell("disable"); }
  void OnDestroy() override { Tell("destroy"); }
  void Tell(const std::string& what) {
    ObjectTest::Say(what + "-" + Object().GetName());
    // The step is said before act runs, so it is on record even if act throws or switches the
    // object off.
    if (act) act(what);
  }
  std::function<void(const std::string&)> act;
};

struct Early : Witness {
  // A lower order goes first when components are created, enabled, started and updated, wherever
  // they sit in the tree.
  static constexpr int order = -1;
};

TEST_F(ObjectTest, WholeTreeIsCreatedBeforeAnythingIsEnabled) {
  // The tree is a with children b and c, and d below b. Components on a template's pattern stay
  // quiet; their life begins with the instance.
  Template unit("a");
  unit.Pattern().Add<Witness>();
  SceneObject& b = SceneObject::Make("b", &unit.Pattern());
  b.Add<Witness>();
  SceneObject& hidden = SceneObject::Make("c", &unit.Pattern());
  hidden.Add<Witness>();
  hidden.SetActive(false);
  SceneObject::Make("d", &b).Add<Early>();
  EXPECT_EQ(Said(), "");

  SceneObject& made = unit.Instantiate();
  // "d" leads because of its order, and "c" is missing because an object that is switched off is
  // not even created yet.
  EXPECT_EQ(Said(), "create-d create-a create-b enable-d enable-a enable-b");
  Frames(1);
  // Starting waits for the next frame, and everything is started before anything is updated.
  EXPECT_EQ(Said(), "start-d start-a start-b update-d update-a update-b");
  made.Child("c")->SetActive(true);
  EXPECT_EQ(Said(), "create-c enable-c");
  made.SetActive(true);
  EXPECT_EQ(Said(), "");
  made.SetActive(false);
  // Disabling walks the tree from the top and pays no heed to order, so "d" comes after its parent
  // "b".
  EXPECT_EQ(Said(), "disable-a disable-b disable-d disable-c");
  made.SetActive(true);
  Frames(1);
  // Being enabled again brings no second create or start. Only "c" starts, as it was switched off
  // before a frame could do it.
  EXPECT_EQ(Said(), "enable-d enable-a enable-b enable-c start-c update-d update-a update-b update-c");
}

TEST_F(ObjectTest, ADestroyedObjectIsOutAtOnceButUsableUntilTheFrameEnds) {
  SceneObject& list = SceneObject::Make("list");
  SceneObject& row = SceneObject::Make("row", &list);
  Ref<Witness> witness = row.Add<Witness>();
  Said();
  list.DestroyChildren();
  // A component that never started is still disabled and destroyed in full.
  EXPECT_EQ(Said(), "disable-row destroy-row");
  EXPECT_TRUE(list.Children().empty());
  EXPECT_EQ(Scenes::Find<Witness>(), nullptr);
  ASSERT_TRUE(witness);
  EXPECT_EQ(witness->Object().GetName(), "row");
  // Destroying it again is allowed and says nothing more.
  row.Destroy();
  Frames(1);
  // The reference empties itself when the frame ends. From then on Get gives null, while the arrow
  // throws.
  EXPECT_FALSE(witness);
  EXPECT_EQ(witness.Get(), nullptr);
  EXPECT_THROW(witness->IsOn(), std::logic_error);
  EXPECT_EQ(Said(), "");
}

TEST_F(ObjectTest, ASingleComponentGoesTheSameWay) {
  SceneObject& object = SceneObject::Make("a");
  Ref<Witness> witness = object.Add<Witness>();
  Frames(1);
  Said();
  object.Destroy(*witness);
  EXPECT_EQ(Said(), "disable-a destroy-a");
  EXPECT_EQ(object.Get<Witness>(), nullptr);
  EXPECT_TRUE(witness);
  Frames(1);
  EXPECT_FALSE(witness);
}

TEST_F(ObjectTest, WhoIsSwitchedOffMeanwhileIsNotEnabled) {
  SceneObject& a = SceneObject::Make("a");
  a.SetActive(false);
  a.Add<Witness>().act = [&](const std::string& what) {
    // This switches the object off in the middle of enabling its own tree. "b" has been created by
    // then but must not be enabled, and in the next frame neither of them starts or updates.
    if (what == "enable") a.SetActive(false);
  };
  SceneObject::Make("b", &a).Add<Witness>();
  a.SetActive(true);
  EXPECT_EQ(Said(), "create-a create-b enable-a disable-a");
  Frames(1);
  EXPECT_EQ(Said(), "");
}

TEST_F(ObjectTest, AnExceptionEndsOnlyItsOwnCall) {
  std::string logged;
  Log::Listener listener([&](Log::Level, std::string_view text) { logged += text; });
  SceneObject::Make("bad").Add<Witness>().act = [](const std::string& what) {
    if (what == "update") throw std::runtime_error("broken");
  };
  SceneObject::Make("good").Add<Witness>();
  Frames(1);
  Said();
  // The component that threw is updated again in the second frame, so an exception costs it one
  // call and does not switch it off.
  Frames(1);
  EXPECT_EQ(Said(), "update-bad update-good");
  EXPECT_NE(logged.find("bad: broken"), std::string::npos);
}

TEST_F(ObjectTest, ThePoolGivesANewLife) {
  Template arrow("arrow");
  arrow.Pattern().Add<Witness>();
  arrow.Pattern().SetLocalScale(2);
  SceneObject& parent = SceneObject::Make("quiver");
  parent.SetLocalPosition({1, 1});
  // The place is relative to the parent: {3, 0} below a quiver at {1, 1} ends up at {4, 1}.
  SceneObject& first = Pool::Spawn(arrow, {3, 0}, 90, &parent);
  EXPECT_EQ(Said(), "create-arrow enable-arrow");
  EXPECT_EQ(first.Position(), Vec3(4, 1));
  Ref<SceneObject> ref = first;
  LifeRef<SceneObject> life = first;
  std::uint32_t id = first.LifeId();
  first.SetLocalScale(5);
  Pool::Despawn(first, 10);  // dies with this life
  Pool::Despawn(first);
  // Despawning what already rests has no effect, so "disable-arrow" is said once.
  Pool::Despawn(first);
  EXPECT_EQ(Said(), "disable-arrow");
  // A resting object still counts as its last life; the LifeRef empties when the next one begins.
  EXPECT_TRUE(life);

  SceneObject& other = Pool::Spawn(arrow);
  EXPECT_NE(&other, &first);  // not before the next frame
  Frames(1);
  Said();
  SceneObject& again = Pool::Spawn(arrow);
  EXPECT_EQ(&again, &first);
  // A reused object is enabled but not created again, and its scale is back at the pattern's 2
  // instead of the 5 set in its former life.
  EXPECT_EQ(Said(), "enable-arrow");
  EXPECT_EQ(again.LocalScale(), (Vec2{2, 2}));
  EXPECT_TRUE(ref);
  EXPECT_FALSE(life);
  EXPECT_NE(again.LifeId(), id);
  // Fifteen seconds pass, more than the 10 of the delayed despawn, which must not hit the new
  // life.
  Frames(150, 0.1f);
  EXPECT_TRUE(again.IsActive());
}

TEST_F(ObjectTest, PooledThingsBelowGoBackToTheirOwnPool) {
  Template unit("unit"), fire("fire");
  SceneObject& burning = Pool::Spawn(unit);
  SceneObject& flames = Pool::Spawn(fire, &burning);
  SceneObject& badge = SceneObject::Make("badge", &burning);
  // What came from a pool is detached and rests on its own, while the badge, made by hand, stays
  // with the unit.
  Pool::Despawn(burning);
  EXPECT_TRUE(Pool::IsResting(flames));
  EXPECT_EQ(flames.Parent(), nullptr);
  EXPECT_EQ(badge.Parent(), &burning);

  Frames(1);
  SceneObject& second = Pool::Spawn(unit);
  Pool::Spawn(fire, &second);
  // Destroying the unit, too, must send the pooled fire below it back instead of taking it along.
  second.Destroy();
  EXPECT_TRUE(Pool::IsResting(flames));
}

TEST_F(ObjectTest, TheOldSceneIsGoneBeforeTheNewOneBegins) {
  for (const char* name : {"menu", "battle"})
    Scenes::Define(name, [name](SceneObject& root) { SceneObject::Make(name, &root).Add<Witness>(); });
  SceneObject& kept = SceneObject::Make("hub");
  kept.Add<Witness>();
  Scenes::Persist(kept);
  Scenes::Load("menu", [] { Say("done"); });
  // Load does nothing at once. The scene is built after the updates of the next frame, and "done"
  // follows a frame later, when the new components have started.
  EXPECT_EQ(Said(), "create-hub enable-hub");
  Frames(2);
  EXPECT_EQ(Said(), "start-hub update-hub create-menu enable-menu start-menu done update-hub update-menu");
  Scenes::Load("battle");
  // Loads wait in line and take a frame each, so "battle" is built, then replaced by a second
  // "battle". That is why "again" comes only after the last start.
  Scenes::Load("battle", [] { Say("again"); });
  Frames(1);
  EXPECT_EQ(Said(), "update-hub update-menu disable-menu destroy-menu create-battle enable-battle");
  Frames(2);
  EXPECT_EQ(Scenes::Find<Witness>()->Object().GetName(), "battle");
  EXPECT_TRUE(Said().ends_with("start-battle again update-hub update-battle")) << said;
}

TEST_F(ObjectTest, ASceneTakesItsLoopsWithIt) {
  Scenes::Define("next", [](SceneObject&) {});
  Sound::Open("assets/Sounds", false);
  const auto isSilent = [] {
    Sound::Record("/dev/null");
    // Sixty steps make one second of sound, which the search below then judges as a whole.
    for (int frame = 0; frame < 60; frame++) Sound::Update(1 / 60.0f);
    return Sound::Recorded().find("-120.0") != std::string::npos;
  };
  EXPECT_TRUE(isSilent());
  Sound::PlayLoop("Sounds/Music/Ambience/horse_gallop_9");
  EXPECT_FALSE(isSilent());
  Scenes::Load("next");
  Frames(2);
  // The loop dies away during this second, so the result is ignored and the next second is tested.
  isSilent();  // it fades
  EXPECT_TRUE(isSilent());
  Sound::Close();
}

TEST_F(ObjectTest, PlacesFollowTheirParents) {
  SceneObject &body = SceneObject::Make("body"), &hand = SceneObject::Make("hand", &body);
  body.SetLocalPosition({2, 3, 0.3f});
  body.SetLocalScale({-2, 2});
  hand.SetLocalPosition({1, 0, 0.1f});
  hand.SetLocalRotation(30);
  // The body's scale of -2 mirrors the hand: x is 2 + 1 * -2 = 0. Depth is added without scaling,
  // 0.3 + 0.1, and the mirroring turns the rotation of 30 into -30.
  EXPECT_EQ(hand.Position(), Vec3(0, 3, 0.4f));
  EXPECT_NEAR(hand.Rotation(), -30, 1e-3);
  hand.SetPosition({5, 5, 0});
  EXPECT_NEAR(hand.Position().x, 5, 1e-5);
  SceneObject& other = SceneObject::Make("other");
  other.SetLocalRotation(90);
  // The new parent is turned by 90 degrees, yet the hand keeps its place and rotation in the
  // world.
  hand.SetParent(&other, SceneObject::Keep::World);
  EXPECT_NEAR(hand.Position().x, 5, 1e-5);
  EXPECT_NEAR(hand.Rotation(), -30, 1e-3);
  // The hand is already below "other", so this would close a circle.
  EXPECT_THROW(other.SetParent(&hand), std::logic_error);
}

TEST(OfWorld, NothingIsLeftInTheNextOne) {
  OfWorld<std::string> heard;
  for (const char* word : {"one", "two", "three"}) {
    Frame::World world;
    *heard += word;
    Frame::Run(0.02f);
    // If the value outlived its world, the second round would read "onetwo".
    EXPECT_EQ(*heard, word);
  }
}

TEST(Signal, TellsThoseWhoListenedBefore) {
  std::string heard;
  Signal<int> signal;
  // Declared ahead so that the first listener can capture it; the real id is known only after the
  // second has been added.
  Signal<int>::Id second = 0;
  signal.Add([&](int n) {
    heard += "a" + std::to_string(n);
    signal.Remove(second);
    signal.Add([&](int) { heard += "new"; });
  });
  second = signal.Add([&](int) { heard += "b"; });
  signal.Add([&](int n) {
    heard += "c";
    if (n == 1) signal(2);
  });
  signal(1);
  // "b" is removed before its turn and stays silent. The first "new" was added during signal(1),
  // so that call skips it, but the nested signal(2) begins later and reaches it after "a2" and
  // "c". The "new" added during signal(2) is not heard at all.
  EXPECT_EQ(heard, "a1ca2cnew");
}

struct Listener : Component {
  void Hear() { ObjectTest::Say("heard" + std::to_string(Events::Get<int>("gold"))); }
};

TEST_F(ObjectTest, EventsKeepTheirPayloadAndLoseTheDead) {
  SceneObject& object = SceneObject::Make("a");
  Listener& listener = object.Add<Listener>();
  Events::Listen("gold", &listener, &Listener::Hear);
  // Listening twice with the same object and method counts once: "heard5" appears a single time.
  Events::Listen("gold", &listener, &Listener::Hear);
  Events::Listen("gold", &listener, [] {
    // The nested event carries 6 to both listeners. When it is over, the payload is 5 again for
    // the one still running, hence "then5" at the end.
    if (Events::Get<int>("gold") < 6) Events::Emit("gold", 6);
    Say("then" + std::to_string(Events::Get<int>("gold")));
  });
  Events::Emit("gold", 5);
  EXPECT_EQ(Said(), "heard5 heard6 then6 then5");
  // Set stores a value without calling the listeners. Numbers are converted on reading, and a type
  // that does not fit gives its empty value.
  Events::Set("gold", 2.5f);
  EXPECT_EQ(Events::Get<double>("gold"), 2.5);
  EXPECT_EQ(Events::Get<std::string>("gold"), "");
  // The last argument is a delay of one second, which eleven steps of 0.1 exceed.
  Events::Emit("gold", 7, 1);
  Frames(11, 0.1f);
  EXPECT_EQ(Said(), "heard7 then7");
  Events::Emit("gold", 8, 1);
  // Quitting delivers an event that is still waiting instead of dropping it.
  Frame::Quit();
  EXPECT_EQ(Said(), "heard8 then8");
  object.Destroy();
  Events::Emit("gold", 9);
  EXPECT_EQ(Said(), "");
}

TEST_F(ObjectTest, WhoQuitsInMidFrameIsTheLastToBeCalled) {
  struct Leaver : Witness {
    void OnQuit() override { Tell("quit"); }
  };
  for (const char* name : {"a", "b"})
    SceneObject::Make(name).Add<Leaver>().act = [](const std::string& what) {
      // Both components quit during the same frame. That frame is still finished, so "b" gets its
      // update, then each hears OnQuit once, and the remaining frames call nobody.
      if (what == "update") Frame::Quit();
    };
  Said();
  Frames(3);
  EXPECT_TRUE(Frame::HasQuit());
  EXPECT_EQ(Said(), "start-a start-b update-a update-b quit-a quit-b");
}

}  // namespace
}  // namespace Engine
