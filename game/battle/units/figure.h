#pragma once

#include "engine/motion/stage.h"
#include "game/battle/units/damage.h"

namespace Drevan {

class Dummy;
class EnemyBase;

// How a unit is seen where several stand close together, and when it is struck: beside its place, and lit up. Where it
// is, whom it reaches and what happens to it has nothing to do with it.
class Figure final : public Engine::Component {
 public:
  // A blow that took such a share of its health.
  void Recoil(const DamageInfo& hit, float share);
  Engine::Vec2 Offset() const;  // from its place

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  friend class Crowd;
  float Since() const;  // 0 to 1: how much of the last blow is over
  void KeepBarOnScreen() const;
  bool MakesRoom() const;  // who walks keeps to the road
  bool IsFoe() const { return foe != nullptr; }
  void NoteWay();
  void Turn();  // to the other side

  Dummy* unit = nullptr;
  const EnemyBase* foe = nullptr;
  float way = 0;  // 1: foes come from the left, and all who defend stand at the right of them; -1: the other way round
  float halfWidth = 0.42f;
  Engine::Vec2 aside, push, kick, shown;
  Engine::Vec3 home;
  float light = 0;
  double struckAt = -1, steppedAt = 0;
  float barHeight = 0;
  bool isMoved = false, isTurned = false;
};
COMPONENT(Figure)

// All figures of a battle. It moves them for as long as a picture is made.
class Crowd final : public Engine::StagePart {
 public:
  static Crowd& Get();   // made when the first figure appears
  static Crowd* Find();  // none before that, nor after the battle
  std::vector<Figure*> figures;

  void Show();  // everybody where he is seen
  void Hide();  // where he is

  void OnDisable() override;
  void DrawOnCanvas(Engine::DrawList&, const Engine::Affine&, const Engine::Look&) override {}

 private:
  void Enter() override;
  void DrawInWorld(Engine::DrawList& list, const Engine::Affine& lens, int step) override;
  void Press(float seconds);
  void ChooseSides();

  std::vector<Figure*> pressed;
  double seen = 0;
};
COMPONENT(Crowd)

// While it lives, who is looked for is found where he is seen.
struct AsSeen {
  AsSeen() {
    if (Crowd* crowd = Crowd::Find()) crowd->Show();
  }
  ~AsSeen() {
    if (Crowd* crowd = Crowd::Find()) crowd->Hide();
  }
};

}  // namespace Drevan
