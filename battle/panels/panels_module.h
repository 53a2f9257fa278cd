#pragma once

// Registers the panels about the player's own hero, the score and the settings.
void RegisterBattlePanels();
