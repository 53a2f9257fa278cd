#pragma once
#include "core/app/scene_type.h"

// Reports to the lobby where the player is in a training.
struct TrainingStateHelper {
    enum State { EnterRoom = 100, ExitRoom, EnterBattle, FinishBattle, ExitBattle, ReconRoom, ReconBattle };
    // `seconds`: left to choose heroes, or since the start of the battle.
    static void NotifyState(State state, int seconds = 0);
    static bool IsTrainingScene(SceneType type);
};
