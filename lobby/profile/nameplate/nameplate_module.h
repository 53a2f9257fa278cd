#pragma once
#include <string>

// Updates which rewards for the score have been claimed, see SocietyHelp::GetRewardStateInNet. Responses for
// the guide also contain this.
void TakeScoreRewards(const std::string& states);
