#pragma once

void RegisterBattleHeroPanels();   // registers the panels about the player's own hero
