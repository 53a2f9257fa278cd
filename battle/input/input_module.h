#pragma once

void RegisterBattleInput();   // registers how the player steers the hero and aims skills
