#pragma once

// Registers the chat, votes and notices of a battle.
void RegisterBattleTeam();
