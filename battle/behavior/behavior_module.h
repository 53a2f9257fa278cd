#pragma once

// Behaviour trees in battles: what plays them, and their tasks.
void RegisterBattleBehavior();
void RegisterBattleInterfaceTasks();
void RegisterActorTasks();
void RegisterSkillTasks();
void RegisterTweenTasks();
