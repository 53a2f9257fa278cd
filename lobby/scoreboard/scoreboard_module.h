#pragma once

// The screens that show a battle's record: the scoreboard, and the analysis.
void RegisterScoreboard();
