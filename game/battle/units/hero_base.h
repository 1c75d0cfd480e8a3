#pragma once

#include "game/battle/units/battle_field.h"
#include "game/battle/units/fighter.h"
#include "game/battle/units/hero_kind.h"
#include "game/battle/units/hero_skill.h"

namespace Drevan {

class HeroSlot;
struct HeroData;
struct HeroStatBase;

// What a hero did in this battle.
struct HeroStatistic {
  int skills = 0, revive = 0, move = 0;
};

// A hero: he goes where the player sends him, has one skill that the player casts and three that work by themselves,
// and comes back some time after his death. Most need nothing but their kind and their skills.
class HeroBase : public Fighter {
 public:
  int heroId = 0;  // of those without a class of their own
  HeroStatistic tracking;
  Engine::Ref<HeroSlot> slot;                           // none for clones and the like
  Engine::Signal<Dummy&> onSpellStruck, onSpellKilled;  // by the spell that he wears; the first by itself

  // At creation, from the hero's own.
  virtual void SetInfo(int heroId);

  const HeroData& GetHeroData() const { return *heroData; }
  virtual const HeroStatBase& GetHeroStatBase() const;
  const HeroLoadout& Loadout() const { return loadout; }
  const HeroKind& Kind() const { return *kind; }
  UnitSkill* SkillActive() const { return static_cast<UnitSkill*>(Skills().At(0)); }

  // --- the player's orders
  // He goes as soon as he can. Ignored by the dead, and for a place where he stands already.
  virtual void TouchMove(Engine::Vec2 target);
  // False, and it costs nothing, when he can't cast it now.
  virtual bool UseSkillActive();
  // `cast` is called once he really casts it, which may be never.
  virtual void ActiveSkillToTarget(Engine::Vec2 target, std::function<void()> cast);
  virtual void CancelActiveSkill() {}  // that he hasn't begun yet
  virtual float GetCoolDownTime() const;
  float GetReviveTime() const { return Stats().Value(RPGStatType::TimeRevive); }
  virtual void Revive();
  // As if he had just come.
  virtual void ResetStats();

  // So many points that take whole hits in place of his health, as long as there are any.
  void AddVirtualHealthBar(float hp);

  // --- what his animations say
  void StrikeNormal();
  void CheckActionCallback();  // after a skill: he looks for a target afresh

  void Remove() override;
  virtual void OnDie();  // once the death has been seen
  void SetSilent(bool silent) override;
  void OnDamageDealt(Dummy& victim, const DamageInfo& hit, float damage) override;
  void StealLife(const DamageInfo& hit, float damage);  // a rune gives him a share of what his blows do

  void OnCreate() override;
  void OnEnable() override;
  void OnUpdate(float deltaTime) override;

 protected:
  virtual void InitAction();  // whenever he appears
  float CalculateHealthPoint(const DamageInfo& damageInfo) override;
  virtual Engine::Routine GetUp();  // of one who stayed down: nobody meets him before he stands
  void SetBody(bool on);

 private:
  const HeroKind* kind = nullptr;
  HeroLoadout loadout;
  const HeroData* heroData = nullptr;
  HealthPoint virtualHp;
  Engine::LifeRef<Engine::SceneObject> iconRevive;
};
COMPONENT(HeroBase, heroId, mySize, normalAttackBox, pointSpawnBullet)

}  // namespace Drevan
