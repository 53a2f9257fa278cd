#pragma once

// Behavior trees in battles: the player for them, and their tasks.
void RegisterBattleBehavior();
void RegisterBattleInterfaceTasks();
void RegisterActorTasks();
void RegisterSkillTasks();
void RegisterTweenTasks();
void RegisterEffectTasks();
