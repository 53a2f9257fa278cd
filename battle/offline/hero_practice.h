#pragma once

struct TrainingPlayerInfo;

// Begins hero practice on this device: the player against a computer, each with what was chosen for him.
void EnterHeroPractice(const TrainingPlayerInfo& own, const TrainingPlayerInfo& enemy);
void EnterMatch(const TrainingPlayerInfo& own);   // five against five; the others are computers
