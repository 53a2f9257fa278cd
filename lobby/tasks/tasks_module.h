#pragma once

// The tasks of the day, those of the way up, and that of all players together.
void RegisterTasks();
