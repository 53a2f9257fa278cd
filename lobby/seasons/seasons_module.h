#pragma once

// The seasons of the ladder.
void RegisterSeasons();
