#pragma once
#include "base/interface_notifier_kinds.h"
#include "base/vector.h"
#include "core/app/intent.h"

// Arguments of the battle's events for panels. Each struct names its events. They are valid only during the
// call.

enum class CombState { NormalState, FeverState };

struct BattleCombArgs {   // BATTLE_COMB_START, BATTLE_COMB_SET_COMB_COUNT
    int feverComb = 0;    // hits in a row that start the fever
    CombState combState = CombState::NormalState;
    int combCount = 0;
};

struct RefreshBuffCDArgs {   // Battle_RefreshBuff_EnterCD
    int instanceID = 0, buffID = 0;
};

// A skill whose target is chosen on the large minimap.
struct TalentDeliverArgs {   // Battle_Start_TalentDeliver, Battle_Trigger_TalentDeliver
    int SkillID = 0;
    ActorRef Actor;          // the caster
    bool IsInvoke = false;   // true once the player has chosen the target
    Vector3 worldPos;
    bool IsQuickMove = false;
};

struct BattleUIArgs {   // BATTLE_UIPANELBUSINESS: opens or closes a panel of the battle
    std::string panelName;
    bool show = false;
    Intent intent;
};
