#pragma once

// Tasks for guides that exchange data with the lobby, such as the player's progress and current room.
void RegisterGuideLobbyTasks();
