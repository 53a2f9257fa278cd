#pragma once

// Connects the lobby's main screen, what starts and tidies the lobby, and its day with the client.
void RegisterLobbyMain();
