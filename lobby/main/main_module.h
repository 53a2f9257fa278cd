#pragma once

// Registers the lobby's main screen, the start of the lobby, and its day.
void RegisterLobbyMain();
