#pragma once

namespace Drevan {

// What each room hands to the program: its scenes, screens, kinds, checks and the words of scripts. Call them in this
// order; a room may use only those before it.
void InstallCore();
void InstallData();
void InstallProfile();
void InstallUnits();
void InstallBattleFlow();
void InstallEnemies();
void InstallHeroes();
void InstallSpells();
void InstallShop();
void InstallBattleHud();
void InstallPlayers();
void InstallMenu();
void InstallQuests();
// A run by a script is greeted with gifts once it says "greet".
void InstallEvents(bool isScripted);
// A run by a script has no server until it asks for one with the command "online": so it stays quick, and the same
// each time.
void InstallOnline(bool isScripted);
void InstallCompetitive();
// Scripts play as somebody who knows the game, until they ask for "lessons".
void InstallTutorial(bool isScripted);
void InstallTestTools();

}  // namespace Drevan
