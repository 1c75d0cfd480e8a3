#include <cstdlib>
#include <fstream>

#include "engine/base/random.h"
#include "engine/files/folders.h"
#include "engine/object/pool.h"
#include "engine/object/scenes.h"
#include "engine/program/bench.h"
#include "engine/program/drive.h"
#include "engine/time/frame.h"
#include "game/battle/flow/map_controller.h"
#include "game/battle/spells/spell_unit.h"
#include "game/battle/towers/barracks_tower.h"
#include "game/battle/units/battle_field.h"
#include "game/battle/units/enemy_base.h"
#include "game/core/app/load_scene.h"
#include "game/core/assets/resource_utils.h"
#include "game/core/services/context.h"

namespace Drevan {

using namespace Engine;

namespace {

// The road of a real map, on which everybody fights and nobody falls.
class Field final : public BattleField {
 public:
  Field() {
    Scenes::Define("field", [](SceneObject&) {});  // in place of what another bench has left
    LoadSceneUtils::LoadScene("field");
    for (int i = 0; i < 300; i++) Frame::Run(1 / 60.f);  // and its windows go
    Port<BattleField>::Fill(*this);
    if (isAlone) Context::Current().GetContainer().Register<GlobalUpdateSystem>(*GlobalUpdateSystem::Instance());
  }
  ~Field() override {
    Scenes::Load("field");  // takes everybody along, also whom they have summoned
    Frame::Run(0);
    if (isAlone) Context::Current().GetContainer().Unregister<GlobalUpdateSystem>();
  }
  const WalkableGround* Ground() override { return &map.ground; }

  // Walks up and down the road, and never out of it.
  void AddEnemy(int id) {
    const auto& line = map.lines[std::size_t(random.Int(0, int(map.lines.size())))];
    PathLine::Points there = line.GetPathWaypoints(), route;
    there.pop_back();
    const PathLine::Points back(there.rbegin(), there.rend());
    for (int i = 0; i < 10; i++)
      for (const PathLine::Points* way : {&std::as_const(there), &back})
        route.insert(route.end(), way->begin(), way->end());
    const std::size_t begin = std::size_t(random.Int(1, int(there.size())));
    const Vec2 place = Lerp(there[begin - 1], there[begin], random.Float());
    route.erase(route.begin(), route.begin() + std::ptrdiff_t(begin));

    EnemyBase& enemy = *ResourceUtils::GetUnit(std::to_string(id), place)->Get<EnemyBase>();
    enemy.lineController = &line;
    enemy.SetInfo(id, 1);
    enemy.Stats().SetBase(RPGStatType::Health, endless);
    enemy.MoveToEndPoint(std::move(route));
    enemy.EnableColliderImmediate();
  }

  void AddSoldier() {
    auto& soldier = *ResourceUtils::GetUnit("soldier_2004", OnRoad())->Get<RallySoldier>();
    SoldierData row;
    row.health = endless, row.moveSpeed = 2, row.attackSpeed = 1, row.damage = 5, row.blockEnemy = 3, row.level = 1;
    soldier.SetId(2004);
    soldier.SetRow(row);
    soldier.home = soldier.posDefault = soldier.Place();
  }

  void AddTower(int id) {
    const Vec2 road = OnRoad();
    Building& tower = Building::SpawnTower(id, road + Vec2{0.8f, 0.8f});
    tower.InitTower(id, road);
  }

  // Over the crowd.
  void Cast(int spellId) { Spell::SpellUnitBase::Spawn(spellId, 1, nullptr)->ActiveSkillToTarget(OnRoad()); }

 private:
  static constexpr float endless = 1e9f;

  Vec2 OnRoad() {
    const PathLine::Points& corners = map.lines[1].GetPathWaypoints();
    return corners[std::size_t(random.Int(2, int(corners.size()) - 2))];
  }

  const bool isAlone = !Context::Current().GetService<GlobalUpdateSystem>();  // else the program has started, too
  const Map::MapFile& map = Map::MapFile::Get("0_2");
  Random random;
};

// One frame, in milliseconds.
double Measure(int enemies) {
  Random::Game().Seed(1);
  Field field;
  for (int i = 0; i < enemies; i++) field.AddEnemy(std::array{3001, 3002, 3001, 3004, 3013}[std::size_t(i % 5)]);
  for (int i = 0; i < 30; i++) field.AddSoldier();
  for (int i = 0; i < 12; i++) field.AddTower(std::array{2001, 2002, 2003, 2005, 2006, 2007}[std::size_t(i % 6)]);

  constexpr float delta = 1 / 60.f;
  constexpr int frames = 300;
  for (int i = 0; i < 240; i++) Frame::Run(delta);
  for (int spell : {4001, 4005, 4011}) field.Cast(spell);  // they stand there for a while
  return Bench::Milliseconds([] {
           for (int i = 0; i < frames; i++) Frame::Run(delta);
         }) /
         frames;
}

// The most that this process ever held, in megabytes.
std::string Memory() {
  std::ifstream status("/proc/self/status");
  for (std::string line; std::getline(status, line);)
    if (line.starts_with("VmHWM:")) return std::to_string(std::atoi(line.c_str() + 6) / 1024);
  return "0";
}

// Of a program that plays a late stage and shows it.
double MeasureMemory() {
  TemporaryFolder folder;
  const std::string script = (folder.path / "battle.drive").string(), shot = (folder.path / "battle.png").string();
  std::ofstream(script) << "wait 1\nbattle start 0_16 1001\nuntil battle state == Init 9\nbattle play\n"
                        << "until battle state == End 900\nshot " << shot << "\nprint memory\n";
  const std::string program = std::filesystem::read_symlink("/proc/self/exe").string();
  const std::string command =
      "DREVAN_FOLDER='" + folder.path.string() + "' '" + program + "' --drive '" + script + "' 2>/dev/null";
  std::FILE* played = popen(command.c_str(), "r");
  char line[200] = "";  // the last one counts
  while (played && std::fgets(line, sizeof line, played)) {
  }
  if (!played || pclose(played) != 0) throw std::runtime_error("the battle wasn't played");
  return std::atof(line);
}

[[maybe_unused]] const bool added = [] {
  Drive::AddWord("memory", Memory);
  Bench::Add("battle_200", "ms", 0.5, [] { return Measure(200); });
  Bench::Add("battle_1000", "ms", 3, [] { return Measure(1000); });
  Bench::Add("battle_memory", "MB", 150, MeasureMemory);
  return true;
}();

}  // namespace

}  // namespace Drevan
