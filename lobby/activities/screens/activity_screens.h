#pragma once

// The panel of activities, and what it shows of each kind.
void RegisterActivityScreens();
