#pragma once

void RegisterBattleTargets();   // registers the target selection of the player's hero
