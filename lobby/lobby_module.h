#pragma once

// Every feature of the lobby, from the login on.
void RegisterLobby();
