#pragma once

// Every feature of the lobby, from the login on.
void RegisterLobby();
void RegisterLobbyScenes();   // the login, the lobby, loading and results; RegisterLobby() calls it, too
