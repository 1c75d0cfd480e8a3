#pragma once

namespace Drevan {

// Names of what heroes are made of and what they throw. {0} is the skin's ending: none for the plain one, else "_0" and
// the skin's number.
struct BulletNameConstants {
  static constexpr const char* Hero1002BulletNormal = "bullet_1002{0}_0";
  static constexpr const char* Hero1002BulletSkill1 = "bullet_1002{0}_2";
  static constexpr const char* Hero1002BulletSkill3 = "bullet_1002{0}_1";
  static constexpr const char* Hero1004BulletNormal = "1004{0}_attack_acid_ball";
  static constexpr const char* Hero1004BulletSkillActive = "1004{0}_active_acid_ball";
  static constexpr const char* Hero1004BulletSkillPassive2 = "1004{0}_passive_2_acid_bottle_new";
  static constexpr const char* Hero1004BulletSkill3 = "1004{0}_passive_3_acid_ball_yellow";
  static constexpr const char* Hero1004BulletSkill2 = "1004{0}_passive_2_acid_bottle";
  static constexpr const char* Hero1005BulletNormal = "1005{0}_attack_range_ball";
  static constexpr const char* Hero1005BulletSkillActive = "1005{0}_active_ball";
  static constexpr const char* Hero1009BoomerangActiveSkill = "1009{0}_skill_active_projectile";
  static constexpr const char* Hero1009BoomerangPassive2Depart = "1009{0}_skill_passive_2_projectile_depart";
  static constexpr const char* Hero1009BoomerangPassive2Return = "1009{0}_skill_passive_2_projectile_return";
  static constexpr const char* Hero1009BoomerangNormal = "1009{0}_skill_attack_projectile";
};

struct UnitNameConstants {
  static constexpr const char* Human1004 = "1004{0}_human";
};

// Skins inside a skeleton: {0} the hero, {1} the skin's number.
struct SkinNameConstants {
  static constexpr const char* SkinNameFormat = "{0}_skin_0{1}";
  static constexpr const char* SkinNameDefaultFormat = "{0}_skin_01";
  static constexpr const char* SkinNameDefault1005Format = "skin_default";
};

struct VfxNameConstants {
  static constexpr const char* Hero1001Skill3Shield = "1001{0}_skill_passive_3_shield";
  static constexpr const char* Hero1002SkillActiveImpact = "1002{0}_skill_active_impact_main";
  static constexpr const char* Hero1002Skill3Impact = "1002{0}_skill_3_impact";
  static constexpr const char* Hero1002ArcherImpact = "1002{0}_archer_impact";
  static constexpr const char* Hero1002Skill1Impact = "1002{0}_skill_passive_1_impact";
  static constexpr const char* Hero1004SmokeMoveDie = "1004{0}_pet_move_die";
  static constexpr const char* Hero1004Muzzle = "1004{0}_attack_range_muzzle";
  static constexpr const char* Hero1004MeleeImpact = "1004{0}_attack_melee_impact";
  static constexpr const char* Hero1004RangeImpact = "1004{0}_attack_range_impact";
  static constexpr const char* Hero1004SkillActiveImpact = "1004{0}_active_impact";
  static constexpr const char* Hero1004SkillActiveImpactGround = "1004{0}_active_ground_acid";
  static constexpr const char* Hero1004Skill3Impact = "1004{0}_passive_3_impact_yellow";
  static constexpr const char* Hero1004Skill2Impact = "1004{0}_passive_2_impact_new";
  static constexpr const char* Hero1004Skill2ImpactGround = "1004{0}_passive_2_ground_acid_new";
  static constexpr const char* Hero1005Skill1Impact = "1005{0}_passive_1_impact";
  static constexpr const char* Hero1005SkillActiveImpact = "1005{0}_active_impact";
  static constexpr const char* Hero1005RangeImpact = "1005{0}_attack_range_impact";
  static constexpr const char* Hero1005Skill2Impact = "1005{0}_passive_2_impact";
  static constexpr const char* Hero1005SmokeMove = "1005{0}_move";
};

}  // namespace Drevan
