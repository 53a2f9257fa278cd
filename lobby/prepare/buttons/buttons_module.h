#pragma once

// The player's layouts of the buttons in battles.
void RegisterButtonLayouts();
