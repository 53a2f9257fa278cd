#pragma once

// Registers everything between the end of a battle and the lobby.
void RegisterBattleResults();
