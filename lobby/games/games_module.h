#pragma once

// Games of chance in the lobby: the shooter, the dice board and the bets.
void RegisterGames();
