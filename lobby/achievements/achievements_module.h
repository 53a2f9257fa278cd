#pragma once

// Achievements, and medals for the nameplate.
void RegisterAchievements();
