#include "game/gacha/summoning.h"
#include "engine/base/random.h"
#include "game/core/events/game_play_event.h"
#include "game/profile/items.h"
#include "tests/game/profile/profile_test.h"

namespace Drevan {

namespace {

class Chests : public ProfileTest {
 protected:
  void SetUp() override {
    ProfileTest::SetUp();
    Engine::Random::Game().Seed(4);
  }
};

// Within four standard deviations of what the window with the rates says.
void ExpectShares(const std::vector<int>& counts, const std::vector<float>& rates) {
  float sum = 0, all = 0;
  for (float rate : rates) sum += rate;
  for (int count : counts) all += float(count);
  for (std::size_t i = 0; i < rates.size(); i++) {
    const float share = rates[i] / sum;
    EXPECT_NEAR(float(counts[i]), all * share, 4 * std::sqrt(all * share * (1 - share)) + 0.01f) << "rarity " << i;
  }
}

TEST_F(Chests, HoldWhatTheirRatesSay) {
  for (SummonType type : {SummonType::Normal, SummonType::Premium}) {
    const Summoning chest(ChestKind::Rune, type);
    std::vector<int> counts(5);
    std::set<int> kinds;
    for (int i = 0; i < 50'000; i++) {
      if (i % 1000 == 0) User().RemoveRunes(User().GetListRune(), "");
      for (const Reward& rune : chest.Summon(1, {}))
        counts[std::size_t(rune.id % 100)]++, kinds.insert(rune.id % 10000 / 100);
    }
    EXPECT_EQ(kinds.size(), 12u);
    ExpectShares(counts, chest.Rates());
  }
}

TEST_F(Chests, TenGoldenRunesHoldAGoodOne) {
  const Summoning chest(ChestKind::Rune, SummonType::Premium);
  for (int i = 0; i < 100; i++) EXPECT_GE(chest.Summon(10, {}).front().id % 100, 3);
}

TEST_F(Chests, ArePaidWithKeysThenWithGems) {
  const Summoning chest(ChestKind::Rune, SummonType::Normal);
  User().AddMoney(MoneyType::KeyRuneBasic, 9, "");
  User().AddMoney(MoneyType::Diamond, 100 - User().GetMoney(MoneyType::Diamond), "");
  EXPECT_EQ(chest.PriceOf(1), (Summoning::Payment{MoneyType::KeyRuneBasic, 1}));
  const Summoning::Payment ten = chest.PriceOf(10);
  EXPECT_EQ(ten, (Summoning::Payment{MoneyType::Diamond, 80}));
  Hear(GamePlayEvent::OnGachaRune, "runes ");
  ASSERT_TRUE(chest.CanPay(ten));
  chest.Summon(10, ten);
  EXPECT_EQ(User().GetMoney(MoneyType::Diamond), 20);
  EXPECT_FALSE(chest.CanPay(ten));
  EXPECT_EQ(Said(), "runes 10");
}

// A spell that nothing can be learned from any more becomes scraps for others.
TEST_F(Chests, SpellsThatAreThereComeAsCopiesAndThenAsScraps) {
  const Summoning chest(ChestKind::Spell, SummonType::Premium);
  int first = 0, copies = 0, scraps = 0;
  for (int i = 0; i < 300; i++)
    for (const Reward& spell : chest.Summon(1, {}))
      spell.itemType == InventoryType::SpellFragment ? scraps++ : spell.number == 1 ? first++ : copies++;
  EXPECT_EQ(first, int(User().GetListSpell().size()));
  EXPECT_GT(copies, 50);
  EXPECT_GT(scraps, 10);
}

TEST_F(Chests, AreFreeAgainAfterTheirCountdown) {
  const Summoning runes(ChestKind::Rune, SummonType::Normal), spells(ChestKind::Spell, SummonType::Normal);
  EXPECT_EQ(runes.FreeIn(), 0);
  runes.StartCountdown();
  EXPECT_EQ(runes.FreeIn(), 28800);
  EXPECT_EQ(spells.FreeIn(), 0);
  Pass(std::chrono::hours(8));
  EXPECT_EQ(runes.FreeIn(), 0);
  Pass(std::chrono::hours(1000));
  runes.StartCountdown();
  Pass(-std::chrono::hours(1000));
  EXPECT_EQ(runes.FreeIn(), 0) << "a clock that was ahead once locks nothing";
}

}  // namespace

}  // namespace Drevan
