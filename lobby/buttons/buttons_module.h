#pragma once

// Where the player wants the buttons of battles.
void RegisterButtonLayouts();
