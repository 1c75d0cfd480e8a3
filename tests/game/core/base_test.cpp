#include "engine/base/random.h"
#include "engine/events/events.h"
#include "game/core/base/math_utils.h"
#include "game/core/base/random_from_distribution.h"
#include "game/core/base/short_id.h"
#include "game/core/base/text_format.h"
#include "game/core/events/game_play_event.h"
#include "game/core/events/observables.h"
#include "tests/game/core/game_world.h"

namespace Drevan {
namespace {

using Corvel::Observables::CollectionAction;

TEST(TextFormat, FillsThePlacesOfAText) {
  struct Case {
    std::string made, expected;
  };
  for (const auto& [made, expected] : std::initializer_list<Case>{
           {Format("{1} of {0}, {0}", 3, "all"), "all of 3, 3"},
           {Format("{0:00}:{1:00}|{2:000}", 7, 123, -5), "07:123|-005"},
           {Format("{0:n0} {1:N2} {2:n0}", 1234567, 1234.555, -999.6), "1,234,567 1,234.56 -1,000"},
           {Format("{0} {1} {2} {3}", 0.1f + 0.2f, 12.50, 16777216.f, -0.f), "0.3 12.5 16777216 0"},
           {Format("{{0}} {0}%", 5), "{0} 5%"},
           {Format("{0}: {0:a} {1:a}", "Énergie", 2), "Énergie: énergie 2"},
           {Format("{0} {1} {x} {", 1), "1 {1} {x} {"}})
    EXPECT_EQ(made, expected);
  const std::pair<float, const char*> figures[] = {{393.75f, "394"}, {97.39999f, "97.4"}, {25, "25"},
                                                   {0.756f, "0.76"}, {1234.5f, "1234"},   {0, "0"},
                                                   {-2.25f, "-2.25"}};
  for (const auto& [value, text] : figures) EXPECT_EQ(ShortNumber(value), text);
  EXPECT_TRUE(IsFormat("{0} {1:00} {{", 2));
  EXPECT_FALSE(IsFormat("{0} {2}", 2));
  EXPECT_EQ(ToUpper("Grüße, ärmster Žižek"), "GRÜSSE, ÄRMSTER ŽIŽEK");
}

TEST(RandomPick, FollowsTheWeights) {
  Engine::Random::Game().Seed(7);
  int counts[3] = {};
  for (int i = 0; i < 10000; i++) counts[RandomFromDistribution::RandomChoiceFollowingDistribution({0.8f, 0, 0.2f})]++;
  EXPECT_NEAR(counts[0], 8000, 200);
  EXPECT_EQ(counts[1], 0);
  EXPECT_THROW(RandomFromDistribution::RandomChoiceFollowingDistribution({}), std::out_of_range);
}

TEST(RandomPick, TheOtherDistributionsHaveTheirShape) {
  using R = RandomFromDistribution;
  Engine::Random::Game().Seed(7);
  struct Case {
    const char* name;
    std::function<float()> draw;
    float mean;
  };
  for (const auto& [name, draw, mean] :
       std::initializer_list<Case>{{"normal", [] { return R::RandomRangeNormalDistribution(10, 20, R::_999); }, 15},
                                   {"slope", [] { return R::RandomRangeSlope(0, 1, 10, R::Right); }, 0.698f},
                                   {"slope left", [] { return R::RandomRangeSlope(0, 1, 10, R::Left); }, 0.302f},
                                   {"linear", [] { return R::RandomRangeLinear(0, 3, 1); }, 2},
                                   {"linear down", [] { return R::RandomRangeLinear(0, 3, -1); }, 1},
                                   {"exponential", [] { return R::RandomRangeExponential(0, 4, 2, R::Right); }, 3}}) {
    double sum = 0;
    for (int i = 0; i < 20000; i++) sum += draw();
    EXPECT_NEAR(sum / 20000, mean, 0.03 * mean) << name;
  }
}

TEST(ShortIds, AreDrawnFromTheirPool) {
  std::string id = ShortId::Generate(2000);
  EXPECT_EQ(id.find_first_of("0123456789iZ"), id.npos);
  EXPECT_NE(id.find('-'), id.npos);
  EXPECT_THROW(ShortId::Generate(true, false, 6), std::invalid_argument);
  EXPECT_THROW(ShortId::SetCharacters("abcdefghij klmnopqr  s"), std::invalid_argument);
  ShortId::SetCharacters("01234567890123456789");
  EXPECT_EQ(ShortId::Generate(false, false, 100).find_first_not_of("0123456789"), std::string::npos);
  ShortId::Reset();
}

TEST(MathUtils, FastWavesAreCloseEnough) {
  for (float angle = -9; angle < 9; angle += 0.1f) {
    EXPECT_NEAR(MathUtils::FastSin(angle), std::sin(angle), 0.0012f) << angle;
    EXPECT_NEAR(MathUtils::FastCos(angle), std::cos(angle), 0.0012f) << angle;
  }
  EXPECT_FALSE(MathUtils::IsSmallerThanRange({0, 0}, {3, 4}, 5));
  EXPECT_FALSE(MathUtils::IsBiggerThanRange({0, 0}, {3, 4}, 5));
  EXPECT_EQ(MathUtils::GetPositionToMeleeAttack({1, 0}, {1, 5}, 2), Engine::Vec3(-1, 5));
}

TEST_F(GameTest, EventsWithOneTextAreOneEvent) {
  EXPECT_EQ(GamePlayEvent::OnMoneyChange(ResourceType::Money, 3).Text(), "OnMoneyChange_Money_3");
  EXPECT_EQ(GamePlayEvent::OnAddMoney(ResourceType::MoneyInGame, 0).Text(), "OnAddMoneyMoneyInGame_0");
  Engine::SceneObject& listener = Engine::SceneObject::Make("listener");
  Engine::Events::Listen(GamePlayEvent::OnRallyDone, &listener, [] { Say("rally"); });
  Engine::Events::Emit(GamePlayEvent::OnSpellSelectTarget);
  EXPECT_EQ(Said(), "rally");
}

TEST_F(GameTest, ObservablesTellOfRealChangesOnly) {
  ObservableProperty<int> level = 5;
  level.ValueChanged.Add([](auto& now) { Say(std::to_string(now.Value())); });
  level = 5;
  level = 6;
  EXPECT_EQ(Said(), "6");

  ObservableList<int> list;
  auto id = list.CollectionChanged.Add([](auto& all, auto& change) {
    if (change.action == CollectionAction::Add && change.newItems[0] > 10) all.RemoveAt(change.index);
    Say(std::to_string(all.Count()));
  });
  list.Add(1);
  list.Add(11);
  EXPECT_EQ(Said(), "1 1 1");
  EXPECT_FALSE(list.Remove(2));
  list.PropertyChanged.Add([](auto&, Engine::Name name) { Say(name.Text()); });
  list.Set(0, 3);
  EXPECT_EQ(Said(), "Item[] 1");
  // With a second listener the first one must not change what the other has still to hear of.
  list.CollectionChanged.Add([](auto&, auto&) {});
  list.Add(12);
  EXPECT_EQ(list.Count(), 2);
  list.CollectionChanged.Remove(id);
  list.Clear();
  EXPECT_EQ(Said(), "Count Item[] Count Item[]");
}

}  // namespace
}  // namespace Drevan
