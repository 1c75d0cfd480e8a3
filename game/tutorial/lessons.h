#pragma once

namespace Drevan {

class ContentCheck;
class TutorialFactory;
struct TutorialData;

// The steps of each lesson.
void AddFirstBattle(TutorialFactory& steps);
void AddSecondBattle(TutorialFactory& steps);
void AddThirdBattle(TutorialFactory& steps);  // and the introduction of guests
void AddWaysToStages(TutorialFactory& steps);
void AddTowerSchool(TutorialFactory& steps);
void AddHeroRoom(TutorialFactory& steps);
void AddSummons(TutorialFactory& steps);  // of runes and spells, and how to wear them

void CheckLessons(const TutorialData& table, ContentCheck& check);

bool HasTaughtTower();  // at the school, even if it was forgotten since
// The first of the player's heroes who has what a lesson needs; 0: none.
int HeroWithPoints();
int HeroWithRunePocket();
int HeroWithSpellPocket();

}  // namespace Drevan
