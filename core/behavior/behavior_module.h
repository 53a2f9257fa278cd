#pragma once

// Registers the tree players, and the tasks that need only screens.
void RegisterBehavior();
void RegisterInterfaceTasks();
void RegisterGuideTasks();
