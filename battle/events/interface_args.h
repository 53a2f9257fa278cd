#pragma once
#include "base/interface_notifier_kinds.h"
#include "base/vector.h"
#include "core/app/intent.h"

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

// A skill whose target is chosen on the large minimap.
struct TalentDeliverArgs {   // Battle_Start_TalentDeliver, Battle_Trigger_TalentDeliver
    int SkillID = 0;
    ActorRef Actor;          // who casts it
    bool IsInvoke = false;   // the player has chosen
    Vector3 worldPos;
    bool IsQuickMove = false;
};

struct BattleUIArgs {   // BATTLE_UIPANELBUSINESS: opens or closes a panel of the battle
    std::string panelName;
    bool show = false;
    Intent intent;
};
