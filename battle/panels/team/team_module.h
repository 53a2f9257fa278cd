#pragma once

// What a team tells one another in a battle, and what the battle tells the team.
void RegisterBattleTeam();
