#pragma once

// Registers the rooms, and gives the rest of the client access to the current one.
void RegisterRooms();
