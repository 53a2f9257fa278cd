#pragma once

void RegisterBattle();   // registers the client's side of battles

// What it calls. Each folder registers its classes in a source named after it, such as hud_module.cpp.
void RegisterBattleWorld();
void RegisterBattleActors();
void RegisterBattleControl();
void RegisterBattleEffects();
void RegisterBattleBehavior();
void RegisterBattleView();
void RegisterBattleInput();   // how the player steers the hero and aims skills
void RegisterBattleButtons();
void RegisterBattleTargets();
void RegisterBattleHud();
void RegisterBattleMinimap();
void RegisterBattleItems();   // what heroes buy and carry: bags, shop, courier
void RegisterBattlePanels();
void RegisterBattleTeam();   // chat, votes and notices
void RegisterBattleScene();
void RegisterBattleResults();   // everything between the end of a battle and the lobby
void RegisterLessons();
void RegisterBattleRecords();
void RegisterWatching();
void RegisterOffline();
void RegisterUnusedBattle();
