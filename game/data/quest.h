#pragma once

#include "game/data/reward.h"

// Quests as their tables define them. What the player has done of them is saved elsewhere.
namespace Drevan {

// Which events a quest counts.
NAMED_ENUM(QuestType, Play, Summon, Upgrade, Save, Complete, Online, Use, Count, Kill, KillBy, Earn, Spent, Gacha)

// What of these events it counts.
NAMED_ENUM(TargetType, Login, MapCampaignNormal, MapCampaignNightmare, AnyHeroUpgrade, SaveLoad, CheckinDaily,
           SummonSpell, AnySpellUpgrade, UseAnySpell, AllDailyQuest, AnyHero, AnyHeroUpgradeMax, UseSkillAnyHero,
           ArcherKill, GolemKill, MagicKill, BarrackKill, KillBoss, EarnStar, SpendSliverStar, SpendGoldStar,
           GachaSpell, NormalSpell, SpellLevelMax, EquipSpell, Gem, Crystal, JoinFanpage, DailyQuest, KillAnyEnemy,
           AnyMapNormal, AnyMapNightmare, Complete3StarNormal, Complete3StarNightmare, AnySpellLevel, SummonRunePremium,
           SummonRune, AnyRune, AnyTower, WatchVideo, IAP, Hero, Complete3StarNormalWithHero,
           Complete3StarNightmareWithHero, UseSkillHero, UpgradeHero, EquipRuneForHero, EquipSpellForHero,
           PlayTournament, TypeRune, ReacheRankTournament, RuneLevelMax, Dismantle, Set6Rune, GachaRune, OnlineInGame,
           CompleteNormalWithXHeros, CompleteNightmareWithXHeros, UseTargetSpell, KillBossAtStage, KillAnyEnemyInWorld,
           OnlineEventInCampaign, OnlineEventInTournament, OnlineEventInHeroDefend, OnlineViralEvent, KillEnemyByHero,
           KillEnemy, SummonSpellPremium, CompleteSevenDaysQuest)

// One level of a quest. Most have a single one.
struct InfoQuest {
  int level = 0;
  int limitReceive = 0;
  std::vector<Reward> rewards;
  int numberRequire = 0;
  int stageUnlock = 0;
  std::vector<int> victim;  // which hero, enemy, stage or rarity; up to the kind of quest
};
RECORD(InfoQuest, level, limitReceive, rewards, numberRequire, stageUnlock, victim)

struct QuestBase {
  int questId = 0;
  TargetType targetType = TargetType::Login;
  QuestType questType = QuestType::Play;
  int haveGoto = 0;  // 1: a button leads to where it is done
  std::vector<InfoQuest> infoQuests;

  // Takes over a quest with one of its levels, the first when it has no such level.
  void CopyQuestData(const QuestBase& from, int level);
};
RECORD(QuestBase, questId, targetType, questType, haveGoto, infoQuests)

}  // namespace Drevan
