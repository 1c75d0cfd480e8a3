#include "game/core/update/coroutine_utils.h"
#include "game/core/update/global_update_system.h"
#include "game/core/update/invoke.h"
#include "tests/game/core/game_world.h"

namespace Drevan {
namespace {

using Engine::Pool;
using Engine::SceneObject;
using Engine::Time;

class UpdateTest : public GameTest {
 public:
  using GameTest::Say;

 protected:
  GlobalUpdateSystem& hub = *GlobalUpdateSystem::Instance();
  Invoke::IInvoke& calls = Invoke::InvokeProxy::Iinvoke();
};

struct Client : IUpdateSystem {
  explicit Client(std::string name) : name(std::move(name)) {}
  void OnUpdate(float) override {
    UpdateTest::Say(name);
    if (act) act();
  }
  std::string name;
  std::function<void()> act;
};

TEST_F(UpdateTest, ClientsJoinAndLeaveAtTheNextRound) {
  Client a("a"), b("b"), c("c");
  hub.Add(a);
  hub.Add(b);
  hub.Add(c);
  hub.Remove(c);  // before it ever ran
  EXPECT_FALSE(hub.Contains(a));
  Frames(1);
  EXPECT_EQ(Said(), "a b");
  EXPECT_THROW(hub.Add(a), std::logic_error);

  hub.Remove(a);
  EXPECT_THROW(hub.Remove(a), std::logic_error);
  hub.Add(a);  // stays where it was
  Frames(1);
  EXPECT_EQ(Said(), "a b");

  a.act = [&] { hub.Remove(b), hub.Add(c); };
  Frames(1);
  EXPECT_EQ(Said(), "a b");
  a.act = nullptr;
  Frames(1);
  EXPECT_EQ(Said(), "a c");

  hub.Remove(b);  // it isn't in the list: the next request to join only takes that back
  hub.Add(b);
  Frames(1);
  EXPECT_EQ(Said(), "a c");
  EXPECT_EQ(hub.Count(), 2);
}

TEST_F(UpdateTest, AFailingOrDestroyedClientHoldsUpNobody) {
  auto a = std::make_unique<Client>("a"), b = std::make_unique<Client>("b");
  Client c("c");
  for (Client* one : {a.get(), b.get(), &c}) hub.Add(*one);
  a->act = [&] {
    b.reset();
    throw std::runtime_error("a");
  };
  Frames(1);
  EXPECT_EQ(Said(), "a c");
  a->act = nullptr;
  Frames(1);
  EXPECT_EQ(Said(), "a c");
  EXPECT_EQ(hub.Count(), 2);
}

TEST_F(UpdateTest, DeferredCallsComeInGameTime) {
  SceneObject& owner = SceneObject::Make("owner");
  auto say = [](const char* word) { return [word] { Say(word); }; };
  calls.Invoke(owner, "now", say("now"), 0);
  EXPECT_EQ(Said(), "now");

  calls.Invoke(owner, "once", say("old"), 0.02f);
  calls.Invoke(owner, "once", say("once"), 0.06f);  // replaces it
  calls.InvokeRepeating(owner, "again", say("again"), 0, 0.04f);
  Frames(5);
  EXPECT_EQ(Said(), "again again once again");

  Time::SetScale(0);
  Frames(5);
  EXPECT_EQ(Said(), "");
  Time::SetScale(1);
  calls.Invoke(
      owner, "once", [] { throw std::runtime_error("once"); }, 0.01f);
  calls.CancelInvoke(owner, "again");
  Frames(5);
  EXPECT_EQ(Said(), "");

  calls.Invoke(owner, "early", say("early"), 0.02f);
  calls.CancelInvoke(owner);
  calls.Invoke(owner, "late", say("late"), 0.02f);
  Frames(3);
  EXPECT_EQ(Said(), "late");
}

// What is at the same address later, or the next life of a pooled object, inherits no call.
TEST_F(UpdateTest, DeferredCallsDieWithTheirCaller) {
  Engine::Template pattern("unit");
  SceneObject& unit = Pool::Spawn(pattern);
  calls.InvokeRepeating(
      unit, "act", [] { Say("act"); }, 0, 0);
  Frames(1);
  Pool::Despawn(unit);
  Frames(1);
  EXPECT_EQ(&Pool::Spawn(pattern), &unit);
  EXPECT_EQ(Said(), "act act");
  Frames(2);
  EXPECT_EQ(Said(), "");

  calls.Invoke(
      unit, "act", [] { Say("act"); }, 0.01f);
  unit.Destroy();
  Frames(2);
  EXPECT_EQ(Said(), "");
}

struct Trigger : Engine::Component {
  void OnEnable() override { UpdateTest::Say("on"); }
  void OnDisable() override { UpdateTest::Say("off"); }
};

TEST_F(UpdateTest, ATriggerIsSwitchedOnForAWhile) {
  Trigger& trigger = SceneObject::Make("trigger").Add<Trigger>();
  trigger.SetEnabled(false);
  Said();
  CoroutineUtils& host = *CoroutineUtils::Instance();

  host.DelayTriggerCollider(trigger, 0, 0);  // one whole physics step
  EXPECT_EQ(Said(), "on");
  Frames(1);
  EXPECT_EQ(Said(), "off");
  host.DelayTriggerColliderContinuous(trigger, 0.25f, 0.01f);
  Frames(25);
  EXPECT_EQ(Said(), "on off on off on off");

  host.DelayTriggerCollider(trigger, 0.1f, 0);
  host.StopAllCoroutines();
  Frames(10);
  EXPECT_EQ(Said(), "on");  // and stays as it was
  host.DelayTriggerCollider(trigger, 0.02f, 0);
  trigger.Object().Destroy();
  Frames(3);
}

}  // namespace
}  // namespace Drevan
