#pragma once

// Makes known what leads from the end of a battle to the lobby.
void RegisterBattleResults();
