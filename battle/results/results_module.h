#pragma once

// From the end of a battle to the lobby.
void RegisterBattleResults();
