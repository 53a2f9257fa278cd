#pragma once

// What the battle's events tell panels; behind each stands its event. They live for the call.

enum class CombState { NormalState, FeverState };
struct BattleCombArgs {   // BATTLE_COMB_START, BATTLE_COMB_SET_COMB_COUNT
    int feverComb = 0;    // from so many hits in a row on
    CombState combState = CombState::NormalState;
    int combCount = 0;
};
struct RefreshBuffCDArgs {   // Battle_RefreshBuff_EnterCD
    int instanceID = 0, buffID = 0;
};
