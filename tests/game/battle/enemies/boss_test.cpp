/*
 * Plays real boss stages and checks how each boss passes through his phases, fights and leaves. A
 * test enters a stage, calls a wave by number, lets frames run and then looks at the boss found by
 * his id. The wave drives the early phase changes, heavy damage some later ones, so the order of
 * calls matters: a boss must be found after the stage is entered, and time must pass before his
 * next state is judged.
 */
#include "game/battle/enemies/bosses/boss.h"

#include "engine/effects/effect.h"
#include "engine/events/events.h"
#include "game/battle/units/contact/body_collider.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/battle/units/swallow.h"
#include "game/core/events/game_play_event.h"
#include "tests/game/battle/players/players_test.h"
#include "tests/game/data/figure_of.h"

namespace Drevan {
namespace {

using namespace Engine;

class BossTest : public PlayersTest {
 protected:
  // The first argument passes on no heroes of its own, so a test that needs one spawns him after
  // this call.
  static void EnterStage(int world, int stage, int mode = 0) {
    EnterWith({}, MapCampaignInfo::GetCampaignId(world, stage, mode));
  }
  // Callers count waves from one, the game from zero: wave 10 is passed on as 9, and CurrWave()
  // then tells 9.
  static void CallWaveNumber(int wave) { Waves().CheatWaveSpace(wave - 1); }
  static Boss* Find(int id) {
    // Looks among all bosses in the scene, so it also finds one who is asleep and out of reach.
    // Null means that none has this id, which some tests expect after a death.
    for (Boss* boss : Scenes::FindAll<Boss>())
      if (boss->Id() == id) return boss;
    return nullptr;
  }
  // All that takes control of him, again and again.
  static void Pester(Boss& boss) {
    // Each lasts one second and is added again on every frame of a change, so control is still
    // being taken when the change ends.
    const StatusOverTimeConfig config{.lifeTime = 1};
    boss.StatusController().Add<StunStatus>(config);
    boss.StatusController().Add<TerrifyStatus>(config);
    boss.StatusController().Add<SilentStatus>(config);
  }
  // Whatever happens to him on the way, he gets there, and is himself again.
  static void ExpectPhase(Boss& boss, int phase, float seconds) {
    SCOPED_TRACE("phase " + std::to_string(phase));
    // A plain pointer would not tell if the boss was put away while frames ran. This reference
    // turns false then, which ends the loop before he is touched again.
    const LifeRef<Boss> same = boss;
    // Stops at the first frame with the right phase and no change under way; the seconds are only
    // the limit. The checks that follow therefore see him at the very moment he has arrived, when
    // no stun from Pester may hold him any more.
    for (float at = 0; at < seconds && same && (boss.Phase() != phase || boss.IsChanging()); at += step) {
      if (boss.IsChanging()) Pester(boss);
      Frames(1, step);
    }
    ASSERT_TRUE(same);
    EXPECT_EQ(boss.Phase(), phase);
    EXPECT_FALSE(boss.IsChanging());
    EXPECT_TRUE(boss.CanControl());
  }
  // The share is of the full health, not of what is left: with 1000 at most, 0.6 takes 600, and a
  // further 0.3 takes 300.
  static void Hurt(Boss& boss, float share) {
    DamageInfo hit;
    hit.damageType = DamageType::True;
    hit.value = boss.Stats().GetHealth()->StatValue() * share;
    boss.GetHurt(hit);
  }
  // Madame Maybe, who has just left her stage for the road.
  static Boss* MeetLady() {
    // May return null, so callers must assert before use. Otherwise she is in phase 1 and has just
    // finished changing.
    EnterStage(1, 19);
    GamePlayData::Instance().AddMoneyInGame(MoneyInGameType::LifePoint, 1000);  // nobody stops those who come with her
    Seconds(1);
    Boss* lady = Find(3038);
    CallWaveNumber(10);
    if (lady) ExpectPhase(*lady, 1, 4);
    return lady;
  }
  static std::vector<EnemyBase*> Mirrors() {
    std::vector<EnemyBase*> found = Enemies();
    // The fallen may still stand in the list of enemies for a while, hence the check for life.
    std::erase_if(found, [](const EnemyBase* one) { return one->Id() != 30381 || !one->IsAlive(); });
    return found;
  }
  // Both must hold: a collider that others can meet, and a boss who is not immutable.
  static bool IsInReach(const Boss& boss) { return boss.GetBodyCollider()->Object().IsActive() && !boss.immutable; }
};

TEST_F(BossTest, TheBaronGetsUpWithHisWaveAndHisSheetFightsOn) {
  EnterStage(0, 19);
  Boss* baron = Find(3020);
  ASSERT_TRUE(baron);
  CallWaveNumber(1);
  Seconds(5);
  EXPECT_FALSE(IsInReach(*baron));
  const Vec2 bed = baron->Place();
  CallWaveNumber(10);
  // No frame has run since the call, so the wave itself must start the change.
  EXPECT_TRUE(baron->IsChanging());
  ExpectPhase(*baron, 1, 20);
  EXPECT_NEAR(Distance(baron->Place(), bed), 3, 0.1f);
  EXPECT_TRUE(IsInReach(*baron));
  // Leaves 40 percent of his health, and that hit alone must start the second change, without a
  // new wave.
  Hurt(*baron, 0.6f);
  EXPECT_TRUE(baron->IsChanging());
  ExpectPhase(*baron, 2, 4);
  const Vec2 before = baron->Place();
  Seconds(2);
  EXPECT_GT(Distance(baron->Place(), before), 0.1f);
  const int count = Spawner().GetCountEnemy();
  Kill(*baron);
  // One less, at once: a boss who has changed twice still counts as a single enemy.
  EXPECT_EQ(Spawner().GetCountEnemy(), count - 1);
}

// However long the player prepares, and whoever stands there.
TEST_F(BossTest, NobodyStrikesBeforeTheBattleBegins) {
  struct {
    int world, boss;
    Vec2 hero;
  } cases[] = {{0, 3020, {0, 0}}, {1, 30351, {-6, 2}}};
  for (const auto& [world, boss, place] : cases) {
    SCOPED_TRACE(boss);
    EnterStage(world, 19);
    // The cooldown of his first skill is the measure for everything below.
    const float wait = Find(boss)->Skills().At(0)->CooldownTime();
    HeroBase* hero = Spawner().SpawnHero(1001, 0);
    hero->Stats().SetBase(RPGStatType::Health, 1e7f);
    hero->SetPlace(hero->posDefault = place);
    std::vector<float> hits;
    // Stands still during the forty seconds of preparation and runs only from the wave on, so hits
    // are timed from the start of the battle.
    float at = 0;
    hero->onGetHurt.Add([&, id = boss](const DamageInfo& hit) {
      if (hit.creatorId == id) hits.push_back(at);
    });
    Seconds(40);
    EXPECT_TRUE(hits.empty());
    CallWaveNumber(1);
    // Time for two cooldowns and twelve seconds more: a cooldown of 10 gives 32 seconds, in which
    // two hits must land. The first must come later than one whole cooldown, so time spent
    // preparing does not count towards it.
    for (; at < 2 * wait + 12; at += step) Frames(1, step);
    ASSERT_GE(hits.size(), 2U);
    EXPECT_GT(hits.front(), wait);
  }
}

TEST_F(BossTest, OneWhoIsBeatenAtOnceStaysBeaten) {
  EnterStage(0, 19);
  Boss* baron = Find(3020);
  CallWaveNumber(10);
  ExpectPhase(*baron, 1, 20);
  // This blow takes him past the health at which phase 2 would begin, yet no change may start.
  Kill(*baron);
  EXPECT_FALSE(baron->IsChanging());
  Seconds(5);
  EXPECT_FALSE(Find(3020));
}

TEST_F(BossTest, TheKingThrowsStonesUntilHisKnightsCome) {
  EnterStage(0, 9);
  CallWaveNumber(5);
  Seconds(0.2f);
  Boss* king = Find(3017);
  ASSERT_TRUE(king);
  EXPECT_EQ(king->Phase(), 0);
  CallWaveNumber(6);
  // Checked before any frame runs: the phase follows the call of the wave directly.
  EXPECT_EQ(king->Phase(), 1);
  HeroBase* hero = Spawner().SpawnHero(1001, 0);
  hero->SetPlace(hero->posDefault = king->Place() + Vec2{2, 0});
  int stones = 0;
  hero->onGetHurt.Add([&](const DamageInfo& hit) { stones += hit.creator == king; });
  Seconds(8);
  EXPECT_GT(stones, 0);
  Kill(*king);  // nothing that hits by itself reaches him
  CallWaveNumber(10);
  Seconds(0.3f);
  const auto knights = [] {
    return std::ranges::count_if(Enemies(),
                                 [](const EnemyBase* one) { return one->Id() == 3018 || one->Id() == 3019; });
  };
  EXPECT_EQ(knights(), 2);
  Events::Emit(GamePlayEvent::OnClearMap);  // new lives, while he goes to sleep
  Seconds(0.3f);
  // Still two: new lives neither take the knights away nor call a second pair.
  EXPECT_EQ(knights(), 2);
  Seconds(3);
  EXPECT_FALSE(Find(3017));
}

TEST_F(BossTest, TheFishSwallowsOneAndThenRises) {
  EnterStage(1, 9);
  HeroBase* hero = Spawner().SpawnHero(1001, 0);
  CallWaveNumber(4);
  Seconds(0.2f);
  Boss* fish = Find(3037);
  ASSERT_TRUE(fish);
  EXPECT_FALSE(IsInReach(*fish));
  // Forty seconds at most, cut into steps. The fish is out of reach in this phase but can still
  // take the hero.
  for (int i = 0; i < 40 / step && hero->IsAlive(); i++) Frames(1, step);
  EXPECT_FALSE(hero->IsAlive());
  // The warning must not stay on the ground once the hero is gone.
  for (const Effect* shown : Scenes::FindAll<Effect>()) EXPECT_FALSE(shown->effect.ends_with("3037_warning"));
  CallWaveNumber(8);
  ExpectPhase(*fish, 1, 3);
  const Vec2 before = fish->Place();
  Seconds(3);
  EXPECT_GT(Distance(fish->Place(), before), 0.1f);
}

TEST_F(BossTest, TheFishBitesWhoIsSentToHoldHimUpAndFeelsBetter) {
  EnterStage(1, 9);
  CallWaveNumber(4);
  Seconds(0.2f);
  Boss* fish = Find(3037);
  CallWaveNumber(8);
  ExpectPhase(*fish, 1, 3);
  Hurt(*fish, 0.5f);
  const float hurt = fish->Stats().GetHealth()->CurrentValue();
  HeroBase* hero = Spawner().SpawnHero(1001, 0);
  // With this much health swipes cannot wear him down, so his end must come from the bite. His
  // damage of 0 keeps the fish's health from falling, so that a rise can be seen against the value
  // kept above.
  hero->Stats().SetBase(RPGStatType::Health, 1e7f);
  hero->Stats().SetBase(RPGStatType::Damage, 0);
  hero->TouchMove(fish->Place() + Vec2{0.5f, 0});
  int swipes = 0;
  // Counts only hits that find the hero under control, not each one the fish deals.
  hero->onGetHurt.Add([&](const DamageInfo& hit) { swipes += hit.creator == fish && hero->State().IsStatusCC(); });
  for (float at = 0; at < 60 && hero->IsAlive(); at += step) {
    if (fish->BlockCollider().Blocker() == hero) {
      EXPECT_LT(Distance(hero->Place(), fish->Place()), 0.7f);
    }
    Frames(1, step);
  }
  EXPECT_FALSE(hero->IsAlive());
  EXPECT_GT(swipes, 0);
  Seconds(1);
  EXPECT_GT(fish->Stats().GetHealth()->CurrentValue(), hurt);
}

TEST_F(BossTest, TheLadyIsAmongHerMirrorsAndTheyFallWithHer) {
  Boss* lady = MeetLady();
  ASSERT_TRUE(lady);
  ASSERT_EQ(Mirrors().size(), 2U);
  Seconds(1.5f);
  for (const EnemyBase* one : Mirrors()) {
    // A mirror strikes with 15 percent of her damage: 100 would give 15.
    EXPECT_NEAR(one->Stats().Value(RPGStatType::Damage), lady->Stats().Value(RPGStatType::Damage) * 0.15f, 0.1f);
    EXPECT_NE(one->Place().y, lady->Place().y);
  }
  const LifeRef<EnemyBase> mirror = *Mirrors().front();
  const Vec2 before = mirror->Place();
  Seconds(3);
  ASSERT_TRUE(mirror);
  EXPECT_GT(Distance(mirror->Place(), before), 0.3f);
  Hurt(*lady, 0.6f);
  // Two frames let the mending begin. From here to the comparison no frame runs, so her health may
  // not differ at all.
  Frames(2, step);
  const float hurt = lady->Stats().GetHealth()->CurrentValue();
  Hurt(*lady, 0.3f);  // nothing hurts her while she mends
  EXPECT_EQ(lady->Stats().GetHealth()->CurrentValue(), hurt);
  // Breaks off the mending, during which she takes no hurt. The stun itself is over before the 1.5
  // seconds are.
  lady->StatusController().Add<StunStatus>(StatusOverTimeConfig{.lifeTime = 1});
  Seconds(1.5f);
  Kill(*lady);
  EXPECT_TRUE(Mirrors().empty());
}

TEST_F(BossTest, WhateverTakesControlOfTheLadyEndsHerMending) {
  Boss* lady = MeetLady();
  ASSERT_TRUE(lady);
  HeroBase* hero = Spawner().SpawnHero(1001, 0);
  const StatusOverTimeConfig control{.creator = *hero, .lifeTime = 1};
  const auto mends = [&] { return lady->StatusController().ExistStatus(StatusType::HealInstantOverTime); };
  for (const bool isTaunt : {false, true}) {
    SCOPED_TRACE(isTaunt);
    // The second round needs her as she was in the first: full health, so that 0.6 leaves 40
    // percent again, and a fourth skill that is ready.
    lady->Stats().GetHealth()->SetCurrentValueToMax();
    lady->Skills().At(3)->cooldown.Clear();
    Hurt(*lady, 0.6f);
    Seconds(1.5f);
    EXPECT_TRUE(mends());
    if (isTaunt) {
      lady->StatusController().Add<TauntStatusOverTime>(control);
    } else {
      lady->StatusController().Add<SilentStatus>(control);
    }
    Frames(2, step);
    EXPECT_FALSE(mends());
    // Outlasts the control of one second, after which she must be her own master again.
    Seconds(2);
    EXPECT_TRUE(lady->CanControl());
  }
}

TEST_F(BossTest, MirrorsFadeAndTheLadyChangesPlaceAgain) {
  Boss* lady = MeetLady();
  ASSERT_TRUE(lady);
  // Duration and cooldown are read from her table, so the test keeps up when the figures change.
  Seconds(FigureOf(lady->Table(), "data3038Skill2.duration") + 2);
  EXPECT_EQ(Mirrors().size(), 0U);
  const float rests = FigureOf(lady->Table(), "data3038Skill2.cooldown");
  for (float at = 0; at < rests && !lady->IsChanging(); at += step) Frames(1, step);
  EXPECT_TRUE(lady->IsChanging());
  Seconds(3);
  EXPECT_EQ(Mirrors().size(), 2U);
}

TEST_F(BossTest, TheLadyThrowsAtWhoeverIsLeft) {
  Boss* lady = MeetLady();
  ASSERT_TRUE(lady);
  // She must stay where she is, or the distances chosen below would shift.
  lady->Stats().SetBase(RPGStatType::MoveSpeed, 0);
  const auto come = [&](int id, int number, Vec2 aside) {
    HeroBase* hero = Spawner().SpawnHero(id, number);
    hero->Stats().SetBase(RPGStatType::Health, 1e7f);
    hero->Stats().SetBase(RPGStatType::Damage, 0);
    hero->SetPlace(hero->posDefault = lady->Place() + aside);
    return hero;
  };
  // They stand about 1, 1.24 and 1.7 away from her. Only hits on the farthest are counted: none
  // while the nearer two live, some once both are swallowed.
  HeroBase *first = come(1001, 0, {1, 0}), *second = come(1002, 1, {1.2f, 0.3f}), *last = come(1005, 2, {1.7f, 0});
  int hits = 0;
  last->onGetHurt.Add([&](const DamageInfo& hit) { hits += hit.creator == lady; });
  Seconds(3);
  EXPECT_EQ(hits, 0);
  Swallow(*first);
  Swallow(*second);
  Seconds(6);
  EXPECT_GT(hits, 0);
}

TEST_F(BossTest, ThePortersThrowFizzlersAndThenWalk) {
  EnterStage(1, 19);
  HeroBase* hero = Spawner().SpawnHero(1001, 0);
  hero->Stats().SetBase(RPGStatType::Health, 1e7f);
  hero->SetPlace(hero->posDefault = {-6, 2});
  const auto count = [](int id) {
    return std::ranges::count_if(Enemies(), [id](const EnemyBase* one) { return one->Id() == id && one->IsAlive(); });
  };
  CallWaveNumber(7);
  // Ends on the frame in which the first fizzler is there, so exactly one is expected.
  for (float at = 0; at < 20 && !count(3031); at += step) Frames(1, step);
  EXPECT_EQ(count(3031), 1);
  CallWaveNumber(10);
  Seconds(3);
  // The pair that threw as one enemy is gone, and two single ones walk in its place.
  EXPECT_EQ(count(30351), 0);
  EXPECT_EQ(count(3035), 2);
}

// In each phase new lives are taken: the battle can still be won.
TEST_F(BossTest, NewLivesBringEachBossBackWhereHeWas) {
  struct {
    int world, stage, boss;
    std::vector<std::pair<int, int>> phases;  // wave, and the phase in which he must be some seconds later
  } cases[] = {{0, 9, 3017, {{5, 0}, {7, 1}}},
               {0, 19, 3020, {{3, 0}, {10, 1}, {11, 1}}},
               {1, 9, 3037, {{4, 0}, {8, 1}, {9, 1}}},
               {1, 19, 3038, {{2, 0}, {10, 1}, {11, 1}}}};
  for (const auto& [world, stage, id, phases] : cases) {
    SCOPED_TRACE(id);
    EnterStage(world, stage);
    // The waves of one case are called in rising order on the same stage, so each starts from what
    // the last one left.
    for (const auto& [wave, phase] : phases) {
      SCOPED_TRACE(wave);
      CallWaveNumber(wave);
      Seconds(14);
      Boss* boss = Find(id);
      ASSERT_TRUE(boss);
      EXPECT_EQ(boss->Phase(), phase);
      Events::Emit(GamePlayEvent::OnClearMap);
      EXPECT_EQ(Waves().CurrWave(), wave - 1);
      Seconds(14);
      // Looked up anew, since new lives may have put another boss in his place.
      boss = Find(id);
      ASSERT_TRUE(boss);
      EXPECT_EQ(boss->Phase(), phase);
      // Asleep in phase 0 he is out of reach, awake in phase 1 within it. The king is the
      // exception and stays out of reach in both.
      EXPECT_EQ(IsInReach(*boss), phase == 1 && id != 3017);
    }
  }
}

TEST_F(BossTest, OnOtherMapsHeJustWalks) {
  EnterStage(0, 3);
  CallWaveNumber(1);
  for (int id : {3017, 3020, 30351, 3037, 3038}) {
    SCOPED_TRACE(id);
    // The cast is unchecked, so only ids that spawn a Boss may stand in this list.
    auto* boss = static_cast<Boss*>(Spawner().SpawnEnemy(id, 0));
    const Vec2 before = boss->Place();
    Seconds(4);
    EXPECT_GT(Distance(boss->Place(), before), 0.3f);
    EXPECT_TRUE(IsInReach(*boss));
    Kill(*boss);
  }
}

}  // namespace
}  // namespace Drevan
