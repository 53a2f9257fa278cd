#pragma once

// Connects the rooms with the frame of the client and the connections, which ask for the current one.
void RegisterRooms();
