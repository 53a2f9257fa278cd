#pragma once

// The player's runes and their pages.
void RegisterRunes();
