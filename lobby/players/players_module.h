#pragma once

// Registers the players' tables, and gives core and net access to the local player.
void RegisterPlayers();
