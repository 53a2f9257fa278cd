#pragma once

// Jumps to screens that several features use, from assets/configs/UISkip/uiskip.json.
constexpr int friendChatJump = 2002, rechargeJump = 2100, tournamentJump = 3164;
constexpr int lowestJump = 1001;   // tables have lower numbers, too, for what leads to no screen
