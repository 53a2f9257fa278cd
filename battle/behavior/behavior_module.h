#pragma once

// The tasks of behavior trees.
void RegisterBattleInterfaceTasks();
void RegisterActorTasks();
void RegisterSkillTasks();
void RegisterTweenTasks();
void RegisterEffectTasks();
