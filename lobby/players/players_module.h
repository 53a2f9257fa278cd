#pragma once

// Connects the players to the frame of the client and to the connections, which ask for the local one.
void RegisterPlayers();
