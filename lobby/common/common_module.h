#pragma once

// Registers the lobby's red points, its modules, and the bar on its screens.
void RegisterCommon();
