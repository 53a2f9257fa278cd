#pragma once

// Registers the login, and the receivers of messages about the player's own role.
void RegisterLogin();
