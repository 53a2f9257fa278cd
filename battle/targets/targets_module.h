#pragma once

void RegisterBattleTargets();   // whom the player's hero attacks
