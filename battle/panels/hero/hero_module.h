#pragma once

void RegisterBattleHeroPanels();   // what panels tell of the player's own hero
