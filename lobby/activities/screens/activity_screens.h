#pragma once

// The activities panel, and its page for each kind.
void RegisterActivityScreens();
