#include "game/battle/enemies/skills.h"
#include "game/battle/units/enemy_kind.h"
#include "game/battle/units/spine_check.h"
#include "game/core/assets/content_check.h"
#include "game/core/base/text_format.h"
#include "game/data/game_container.h"
#include "game/data/tower_upgrades.h"
#include "game/data/unit_data_base.h"
#include "game/install.h"

namespace Drevan {

// The tables of those whose skills others have, too.

struct EnemyData3005 : EnemyData {
  std::vector<EnemyRage> allSkill1;
};
RECORD_OF(EnemyData3005, EnemyData, allSkill1)

struct EnemyData3008 : EnemyData {
  std::vector<EnemySummon> allSkill1;
};
RECORD_OF(EnemyData3008, EnemyData, allSkill1)

struct EnemyData3009 : EnemyData {
  std::vector<EnemyStun> allSkill1;
};
RECORD_OF(EnemyData3009, EnemyData, allSkill1)

struct EnemyData3011 : EnemyData {
  std::vector<EnemyBleed> allSkill1;
};
RECORD_OF(EnemyData3011, EnemyData, allSkill1)

struct EnemyData3012 : EnemyData {
  std::vector<EnemyBleed> allSkill1;
};
RECORD_OF(EnemyData3012, EnemyData, allSkill1)

struct EnemyData3015 : EnemyData {
  std::vector<EnemyStun> allSkill1;
  std::vector<EnemyRage> allSkill2;
};
RECORD_OF(EnemyData3015, EnemyData, allSkill1, allSkill2)

struct EnemyData3023 : EnemyData {
  std::vector<EnemyRage> allSkill1;
};
RECORD_OF(EnemyData3023, EnemyData, allSkill1)

struct EnemyData3028 : EnemyData {
  std::vector<EnemySummon> allSkill1;
};
RECORD_OF(EnemyData3028, EnemyData, allSkill1)

struct EnemyData3030 : EnemyData {
  std::vector<EnemyDig> skill1;
};
RECORD_OF(EnemyData3030, EnemyData, skill1)

struct EnemyData3033 : EnemyData {
  std::vector<EnemyData3033NormalAttack> normalAttacksData;
  std::vector<EnemyData3033Skill> skillsData;
};
RECORD_OF(EnemyData3033, EnemyData, normalAttacksData, skillsData)

struct EnemyData3035 : EnemyData {
  std::vector<EnemyData3035NormalAttack> normalAttacksData;
  std::vector<EnemyData3035Skill> skillsData;
  std::vector<EnemyData3035Stage20Phase1> map20Phase1;
  std::vector<EnemyData3035Stage20Phase2> map20Phase2;
};
RECORD_OF(EnemyData3035, EnemyData, normalAttacksData, skillsData, map20Phase1, map20Phase2)

using enum UnitSize;

static SpineKind Melee(std::vector<Engine::Name> names) { return {.names = {{Motion::AttackMelee, std::move(names)}}}; }

static const SpineKind two = Melee({"attack_melee_1", "attack_melee_2"});
static const SpineKind three = Melee({"attack_melee_1", "attack_melee_2", "attack_melee_3"});
// Of a skill that it stands still for, and the moments in it that the skill waits for.
static SpineKind Casts(Engine::Name animation, std::initializer_list<Engine::Name> moments = {}) {
  SpineKind made{.names = {{Motion::SkillPassive1, {animation}}}};
  for (Engine::Name moment : moments) made.events.push_back({moment, Motion::SkillPassive1, nullptr});
  return made;
}
static const SpineKind noFall{.names = {{Motion::Die, {}}}};

// Those of the first world, then those of the second. A row is all that one needs beside its table who has no skills,
// or none that others lack.
static const EnemyKind kinds[] = {
    {.id = 3001, .height = 1.25f, .fall = "Battle/enemy_loot"},
    {.id = 3002, .height = 1.55f, .shot = "bullet_3002"},
    {.id = 3003, .height = 1.75f, .shot = "bullet_3003"},
    {.id = 3004, .height = 1.55f, .spine = Melee({"attack_melee"})},
    {.id = 3005, .height = 1.85f, .skills = {Rages3005}},
    {.id = 3006, .height = 1.6f, .spine = two, .sight = 2, .skills = {Hastens3006}},
    {.id = 3007,
     .height = 2.15f,
     .spine = {.names = {{Motion::SkillAttack, {"skill_1"}}}},
     .shot = "bullet_3007",
     .sight = 2,
     .skills = {Heals3007}},
    {.id = 3008, .height = 1.75f, .spine = Casts("skill_1"), .shot = "bullet_3008", .skills = {Summons3008}},
    {.id = 3009, .size = MiniBoss, .height = 1.85f, .skills = {Stuns}},
    {.id = 3010, .size = MiniBoss, .height = 1.8f, .skills = {Splits3010}},
    {.id = 3011, .height = 1.55f, .spine = two, .skills = {Bleeds}},
    {.id = 3012,
     .height = 2,
     .spine = {.names = two.names, .events = {{"spawn_orc", Motion::Die, DropRider}}},
     .skills = {Bleeds3012, DropsRider3012}},
    {.id = 3013, .height = 1.9f, .hover = 0.65f, .spine = noFall, .skills = {FallsApart3013}},
    {.id = 3014, .height = 2.2f, .hover = 0.65f, .spine = noFall, .skills = {DropsPassenger3014}},
    {.id = 3015, .size = Boss, .height = 3.25f, .meleeReach = 0.8f, .skills = {Stuns3015, Rages3015}},
    {.id = 3016,
     .size = Boss,
     .height = 3.25f,
     .spine = {.names = {{Motion::SkillPassive1, {"skill_1"}}, {Motion::SkillPassive2, {"skill_2"}}}},
     .meleeReach = 0.8f,
     .shot = "bullet_3016",
     .skills = {Summons3016, StunsTowers3016}},

    {.id = 3021, .height = 1.35f},
    {.id = 3022, .height = 1.3f, .shot = "bullet_3022"},
    {.id = 3023, .height = 1.65f, .skills = {Rages3005}},
    {.id = 3025, .height = 1.5f},
    {.id = 3028, .height = 2, .spine = Casts("skill_1"), .shot = "bullet_3028", .skills = {Summons3028}},
    {.id = 3029, .height = 1.65f, .skills = {DigsItsWay}},
    {.id = 3030, .size = MiniBoss, .height = 2.15f, .skills = {DigsItsWay, LetsOut3030}},
    {.id = 3032, .height = 1.95f, .hover = 0.65f, .spine = noFall, .skills = {FallsApart3013}},
    {.id = 3033,
     .size = MiniBoss,
     .height = 2.05f,
     .spine = Casts("skill_1", {"skill_1"}),
     .meleeReach = 0.7f,
     .skills = {Bleeds3033, Stomps3033}},
    {.id = 3034, .size = Boss, .height = 3.25f, .meleeReach = 0.8f, .skills = {Stuns, Rages3034}},
    {.id = 3035,
     .size = MiniBoss,
     .height = 2.15f,
     .spine = Casts("skill_2", {"stomping", "skill_2"}),
     .meleeReach = 0.8f,
     .skills = {Weakens3035, Stomps3035}},
};

// An axe may end a fight at once, but never one with a boss.
static void CheckSpared(ContentCheck& check) {
  const auto& lessons = GameContainer::Instance().GetTowerUpgradeData().bonusStat2005;
  for (const auto& [id, kind] : EnemyKind::All())
    for (const Tower2005BonusStat& row : lessons)
      if (kind->size == Boss && std::ranges::find(row.exceptKoEnemies, id) == row.exceptKoEnemies.end())
        check.Fault(Format("TowerUpgradeData, bonusStat2005, except_ko_enemies: boss {0} is missing", id));
}

// Whoever has no kind walks as a plain one, and a stage has lost what was special about it.
static void CheckKinds(ContentCheck& check) {
  const auto look = [&](int id) {
    const EnemyKind& kind = EnemyKind::Of(id);
    const EnemyData* table = GameContainer::Instance().Get<UnitDataBase>().GetEnemyById(id);
    if (kind.id != id || !table) return check.Fault(Format("enemy {0} has no kind", id));
    SpineKind spine = kind.spine;
    const auto usually = [&spine](Motion motion, Engine::Name moment) {
      const auto names = std::ranges::find(spine.names, motion, &SpineKind::Names::motion);
      const bool isPlayed = names == spine.names.end() || !names->names.empty();
      if (isPlayed && std::ranges::find(spine.events, motion, &SpineKind::Event::during) == spine.events.end())
        spine.events.push_back({moment, motion, nullptr});
    };
    const TraitEnemyType trait = table->GetStats(1).traitType;
    if (trait != TraitEnemyType::Trickster) usually(Motion::AttackMelee, "attack_melee");
    if (trait == TraitEnemyType::Skirmisher) usually(Motion::AttackRange, "attack_range");
    CheckSpine(check, std::to_string(id), spine);
  };
  for (int id : UnitDataBase::Enemies()) look(id);
  for (const auto& [id, kind] : EnemyKind::All())
    if (const int table = kind->tableOf ? kind->tableOf : id; !std::ranges::count(UnitDataBase::Enemies(), table))
      check.Fault(Format("enemy {0} has no table", id));
  CheckSpared(check);
}

void InstallEnemies() {
  EnemyKind::Add(kinds);
  ContentCheck::Add(CheckKinds);
}

}  // namespace Drevan
