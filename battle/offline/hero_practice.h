#pragma once

struct TrainingPlayerInfo;

// Starts hero practice on this device: the player against the computer, each with the selected settings.
void EnterHeroPractice(const TrainingPlayerInfo& player, const TrainingPlayerInfo& enemy);
void EnterMatch(const TrainingPlayerInfo& player);   // five against five; the computer plays all others
