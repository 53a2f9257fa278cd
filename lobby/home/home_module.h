#pragma once

// Connects the lobby's red points, its modules and the bar on its screens with the client.
void RegisterHome();
