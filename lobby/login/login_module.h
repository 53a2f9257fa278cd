#pragma once

// Connects the login, and the messages of the player's own role, with the client.
void RegisterLogin();
