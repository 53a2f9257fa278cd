#pragma once
#include <string>

void RegisterNameplate();

// The lobby tells which rewards for his score the player has taken, see SocietyHelp::GetRewardStateInNet. The
// guide's answers do so, too.
void TakeScoreRewards(const std::string& states);
