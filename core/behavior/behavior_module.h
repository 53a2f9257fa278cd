#pragma once

// Adds the players of trees, and the tasks that need nothing but screens.
void RegisterBehavior();
void RegisterInterfaceTasks();
void RegisterGuideTasks();
