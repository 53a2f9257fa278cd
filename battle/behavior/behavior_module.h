#pragma once

// Register what plays behavior trees in battles, and the tasks of the trees.
void RegisterBattleBehavior();
void RegisterBattleInterfaceTasks();
void RegisterActorTasks();
void RegisterSkillTasks();
void RegisterTweenTasks();
void RegisterEffectTasks();
