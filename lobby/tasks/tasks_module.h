#pragma once

// Daily tasks, main tasks, and the task for all players.
void RegisterTasks();
