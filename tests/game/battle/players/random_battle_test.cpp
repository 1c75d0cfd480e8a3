#include <set>

#include "engine/events/events.h"
#include "game/battle/flow/battle_reports.h"
#include "game/battle/flow/battle_screens.h"
#include "game/battle/players/clumsy_player.h"
#include "game/battle/units/status/control_statuses.h"
#include "game/battle/units/status/effect_statuses.h"
#include "game/core/events/game_play_event.h"
#include "game/data/enemies.h"
#include "game/data/game_container.h"
#include "game/data/unit_data_base.h"
#include "tests/game/battle/players/players_test.h"

namespace Drevan {

using namespace Engine;

// Short battles in which chance builds, sells, stuns, casts, taps, and sends heroes about. However that goes, each
// battle ends, and all of it adds up.
class RandomBattleTest : public PlayersTest, BattleReports, BattleScreens {
 protected:
  RandomBattleTest() {
    Port<BattleReports>::Fill(*this);
    Port<BattleScreens>::Fill(*this);
  }

  struct Tally {
    int came = 0, gone = 0, updates = 0;
    std::int64_t lives = 0, gold = 0;
    bool isWin = false;
    double trace = 0;  // of everybody's places and health, all the time
    bool operator==(const Tally&) const = default;
  };
  Tally Play(std::uint64_t seed, float frame = step);
  void PlayAll(std::uint64_t from, std::uint64_t to);

 private:
  void LogGoldInGame(std::int64_t value, const char* source, int, int, int) override {
    if (source == std::string("kill_enemy")) goldOfKills += value;
    if (source == std::string("asset")) goldOfMap += value;
  }
  bool OfferLives(std::function<void(bool)> newAnswer) override {
    answer = std::move(newAnswer);
    return true;
  }
  static std::vector<int> AnyParty(Random& chance);
  static std::vector<WaveInfo> AnyWaves(Random& chance);
  static void Trick(Random& chance);
  static void ExpectFresh(const EnemyBase& enemy);

  std::int64_t goldOfKills = 0, goldOfMap = 0;
  std::function<void(bool granted)> answer;
};

std::vector<int> RandomBattleTest::AnyParty(Random& chance) {
  std::vector<int> all = HeroKind::All(), party;
  for (int i = chance.Int(0, 4); i > 0; i--) {
    const auto chosen = all.begin() + chance.Int(0, int(all.size()));
    party.push_back(*chosen);
    all.erase(chosen);
  }
  return party;
}

// No kind comes in two waves: so what each of them pays is known.
std::vector<WaveInfo> RandomBattleTest::AnyWaves(Random& chance) {
  std::vector<WaveInfo> rows;
  const int lines = int(Spawner().MapController->Lines().size());
  for (int wave = 0; wave < 3; wave++)
    for (int i = 0; i < 3; i++)
      rows.push_back({wave, 0, chance.Int(0, lines), 3001 + 3 * chance.Int(0, 12) + wave, chance.Int(1, 5),
                      chance.Float(0, 1), chance.Float(0, 2)});
  // Where a boss lives he comes, too.
  const std::map<int, int> bosses = {{9, 3017}, {19, 3020}, {109, 3037}, {119, 3038}};
  if (const auto boss = bosses.find(100 * Battle().WorldId + Battle().MapId); boss != bosses.end()) {
    WaveInfo& row = rows[std::size_t((boss->second - 3001) % 3 * 3)];
    row.enemyId = boss->second;
    row.amount = 1;
  }
  return rows;
}

// Something happens to somebody, or to a tower.
void RandomBattleTest::Trick(Random& chance) {
  const std::vector<TowerPointController*> spots = Orders::Spots();
  TowerPointController& spot = *spots[std::size_t(chance.Int(0, int(spots.size())))];
  if (Building* tower = Orders::TowerOn(spot)) tower->SetStunInSecond(chance.Float(0, 4));
  if (chance.Chance(0.2f)) spot.SetStunPowerPoint(chance.Float(0, 2));
  if (!spot.MyTower()) {  // of any world
    const int id = 2001 + chance.Int(0, 8);
    Building& gift = Building::SpawnTower(id, spot.Position().Flat());
    gift.InitTower(id, spot.pointRallyDefault);
    spot.Build(gift);
    Battle().AddBuilding(gift);
  }

  std::vector<Dummy*> units = Scenes::FindAll<Dummy>();
  std::erase_if(units, [](const Dummy* one) { return !one->IsAlive() || !one->GetBodyCollider(); });
  if (units.empty()) return;
  Dummy& unit = *units[std::size_t(chance.Int(0, int(units.size())))];
  StatusOverTimeConfig config{
      .lifeTime = chance.Float(0.1f, 3), .intervalTime = 0.3f, .baseValue = chance.Float(1, 30)};
  if (!Battle().GetHeroes().empty()) config.creator = *Battle().GetHeroes()[0];
  StatusOverTimeController& statuses = unit.StatusController();
  switch (chance.Int(0, 9)) {
    case 0:
      return statuses.Add<StunStatus>(config);
    case 1:
      return statuses.Add<EnemyFreezeOverTime>(config);
    case 2:
      return statuses.Add<ColdStatusOverTime>(config, 0.4f);
    case 3:
      return statuses.Add<TerrifyStatus>(config);
    case 4:
      return statuses.Add<SilentStatus>(config);
    case 5:
      return statuses.Add<CloakStatusOverTime>(config);
    case 6:
      return statuses.Add<PoisonStatus>(config);
    case 7:
      if (config.creator && unit.unitType == UnitType::Enemy) statuses.Add<TauntStatusOverTime>(config);
      return;
    default:
      return unit.GetHurt(DamageInfo(unit, 1e5f));
  }
}

void RandomBattleTest::ExpectFresh(const EnemyBase& enemy) {
  for (int type = 0; type < 32; type++) EXPECT_FALSE(enemy.StatusController().ExistStatus(StatusType(type))) << type;
  for (int type = 0; type <= int(RPGStatType::MiseryRatio); type++)
    if (const RPGStat* stat = enemy.Stats().GetStat(RPGStatType(type))) {
      EXPECT_EQ(stat->ModifierCount(), 0) << type;
    }
  const bool isUnderground = enemy.immutable;
  EXPECT_TRUE(enemy.CanControl() && enemy.Stats().GetHealth()->IsFull() && enemy.canChooseIsTarget == !isUnderground);
  EXPECT_FALSE(enemy.CurrentTarget() || enemy.BlockCollider().Blocker());
  const Skeleton& figure = *enemy.Get<Skeleton>();
  EXPECT_TRUE(figure.speed == 1 && figure.alpha == 1 && figure.isShown && figure.material.empty());
}

RandomBattleTest::Tally RandomBattleTest::Play(std::uint64_t seed, float frame) {
  SCOPED_TRACE("seed " + std::to_string(seed));
  Random chance(seed);
  constexpr int families[] = {4001, 4003, 4004, 4005, 4006, 4011};
  const int spells[] = {families[chance.Int(0, 6)], families[chance.Int(0, 6)]};
  EnterWith(chance.Chance(0.7f) ? std::vector{1001, 1002} : std::vector<int>(),
            MapCampaignInfo::GetCampaignId(int(seed / 20 % 2), int(seed % 20), int(seed / 40 % 2)), seed, spells);
  UseWaves(AnyWaves(chance));
  GamePlayData& data = GamePlayData::Instance();
  data.AddMoneyInGame(MoneyInGameType::Gold, 1000);
  data.SubMoneyInGame(MoneyInGameType::LifePoint, chance.Int(0, 18));
  Tally tally{.updates = GlobalUpdateSystem::Instance()->Count()};
  // How many of each kind the waves bring, and how many there were: the others came out of fallen ones.
  std::map<int, int> brought, seen;
  int followers = 0;
  const auto expectWaves = [&](int from) {
    brought.clear(), seen.clear();
    for (const WaveInfo& row : data.CurrentMapCampaign->waveInfos)
      if (row.wave >= from) tally.came += row.amount, brought[row.enemyId] += row.amount;
  };
  expectWaves(0);

  // The books, from what the battle tells.
  std::int64_t gold = Gold(), lives = Lives(), ofKills = 0, left = 0;
  goldOfKills = goldOfMap = 0;
  std::map<int, int> worth;
  Waves().startSpawnWave.Add([&](int wave) {
    gold += std::exchange(left, data.GetGoldRemainAfterWave());
    for (const WaveInfo& row : data.CurrentMapCampaign->waveInfos)
      if (row.wave == wave - 1) worth[row.enemyId] = data.GetGoldReceiveKillEnemy(row.enemyId);
  });
  const auto costOf = [&](int id) {
    return GameContainer::Instance().Get<UnitDataBase>().GetEnemyById(id)->GetStats(Battle().ModeId + 1).life;
  };
  std::int64_t livesLeft = lives;
  Events::Listen(GamePlayEvent::OnEnemyDie, &Battle(), [&] {
    tally.gone++;
    const int id = int(Events::Get<std::int64_t>(GamePlayEvent::OnEnemyDie));
    // Others were killed, eaten, or burst. What a mirror costs is up to its boss.
    const std::int64_t lost = std::exchange(livesLeft, Lives()) - Lives();
    if (lost > 0) lives -= id == 30381 ? lost : costOf(id);
  });
  std::set<std::uint64_t> met, paid;
  std::vector<EnemyBase*> all;
  Events::Listen(GamePlayEvent::OnEnemyKill, &Battle(), [&] {
    const int id = Events::Get<std::vector<int>>(GamePlayEvent::OnEnemyKill)[0];
    // What one that came out of another is worth depends on when it came.
    const auto fallen = std::ranges::find_if(all = Scenes::FindAll<EnemyBase>(), [&](const EnemyBase* one) {
      return one->Id() == id && !one->IsAlive() && paid.insert(one->Object().LifeId()).second;
    });
    // It may even fall in the moment in which it comes.
    if (fallen != all.end() && met.insert((*fallen)->Object().LifeId()).second) followers++, tally.came++;
    const bool mayFollow = followers > 0;
    ofKills += mayFollow && fallen != all.end() ? (*fallen)->goldDrop : worth[id];
    EXPECT_EQ(Lives(), livesLeft) << "who is killed costs nothing";
  });

  auto& player = Battle().Object().Add<ClumsyPlayer>();
  player.SetEnabled(false);
  player.random.Seed(seed);
  player.regret = 0.4f;
  const float luck = chance.Float(0, 0.015f);
  // With new lives the present wave comes again, and nobody earns or loses by those who leave.
  const auto answerOffer = [&] {
    if (Gold() != gold + ofKills + goldOfMap) gold += left;
    left = 0;
    const bool isGranted = chance.Chance(0.7f);
    std::exchange(answer, nullptr)(isGranted);
    if (!isGranted) return;
    livesLeft = lives = Lives();
    tally.came = tally.gone + Spawner().GetCountEnemy();  // some bosses stay, or come back
    for (const auto& enemy : Spawner().Enemies()) met.insert(enemy->Object().LifeId());
    expectWaves(Waves().CurrWave());
  };
  answer = nullptr;
  const bool hasEnded = PlayOn(
      900,
      [&] {
        if (answer) {
          if (chance.Chance(0.1f)) answerOffer();
          return;
        }
        for (const auto& enemy : Spawner().Enemies())
          if (enemy && met.insert(enemy->Object().LifeId()).second) {
            // One that came out of another may be in the middle of a fight already.
            const bool follows = ++seen[enemy->Id()] > brought[enemy->Id()];
            follows ? void(followers++) : ExpectFresh(*enemy);
            tally.came += follows;
          }
        for (const Dummy* one : Scenes::FindAll<Dummy>())
          if (const HealthPoint* health = one->Stats().GetHealth())
            tally.trace += one->Place().x + 3 * one->Place().y + health->CurrentValue();
        if (chance.Chance(0.05f)) {
          const std::int64_t before = Gold();
          player.Think();
          gold += Gold() - before;
        }
        if (chance.Chance(0.03f)) Trick(chance);
        if (chance.Chance(luck) && !Enemies().empty()) Kill(*Enemies()[0]);
        if (chance.Chance(0.01f)) Battle().SetSpeed(float(chance.Int(1, 3)));
      },
      frame);
  EXPECT_TRUE(hasEnded);
  if (!hasEnded)
    for (const auto& one : Spawner().Enemies())
      if (one)
        ADD_FAILURE() << one->Id() << " is left at " << one->Place().x << ", " << one->Place().y << ", "
                      << Engine::NameOf(one->State().Current()) << (one->IsAlive() ? "" : ", dead");
  if (!hasEnded) return tally;

  tally.lives = Lives(), tally.gold = Gold(), tally.isWin = Battle().GetResult()->isWin;
  EXPECT_EQ(tally.isWin, tally.lives > 0);
  EXPECT_EQ(tally.lives, std::max<std::int64_t>(lives, 0));
  const int late = Spawner().GetCountEnemy();  // a jar that was in the air may land after the last one's fall
  EXPECT_TRUE(tally.isWin ? tally.gone + late == tally.came : tally.gone <= tally.came)
      << tally.gone << " of " << tally.came;
  // Who falls right after the end is in no report any more.
  EXPECT_EQ(goldOfKills + GamePlayController::GoldKillEnemy, ofKills);
  gold += goldOfMap;
  // What is left over of a wave is paid once all of it has come, and never after the last.
  EXPECT_TRUE(tally.gold == gold + ofKills || (!tally.isWin && tally.gold == gold + ofKills + left))
      << tally.gold << " and not " << gold + ofKills;
  return tally;
}

void RandomBattleTest::PlayAll(std::uint64_t from, std::uint64_t to) {
  const Tally first = Play(from);
  int won = 0;
  for (std::uint64_t seed = from + 1; seed <= to; seed++) won += Play(seed).isWin;
  EXPECT_GT(won, 0);
  EXPECT_LT(won, int(to - from));
  EXPECT_EQ(Play(from), first);  // as if there had been no battle before it
}

TEST_F(RandomBattleTest, EachEndsAndAddsUp) { PlayAll(1, 30); }

// Also when it begins between two physics steps.
TEST_F(RandomBattleTest, TheSameSeedGivesTheSameBattle) {
  const float frame = 1 / 60.f;
  const Tally first = Play(3, frame);
  Time::SetScale(1);
  Frames(1, 0.013f);
  EXPECT_EQ(Play(3, frame), first);
}

// For whoever changes battles: --gtest_also_run_disabled_tests --gtest_filter='*Hundreds*'
TEST_F(RandomBattleTest, DISABLED_Hundreds) { PlayAll(1000, 2000); }
TEST_F(RandomBattleTest, DISABLED_HundredsWithEachBoss) {
  for (std::uint64_t seed = 2000; seed < 12000; seed++)
    if (seed % 10 == 9) Play(seed);
}

}  // namespace Drevan
