#pragma once

namespace Drevan {

class EnemyBase;
class StatusArea;
struct EnemyData3020Skill1;

// Makes ground a puddle of a boss: it poisons each of the heroes' side once for every stay, by a part of all his
// health, and lets go of him when he leaves. Its colliders must be on a layer that meets allies.
void InitPoison(StatusArea& puddle, EnemyBase& boss, const EnemyData3020Skill1& row);

}  // namespace Drevan
