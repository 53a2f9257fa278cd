#pragma once
#include "battle/events/events.h"
#include "battle/events/interface_args.h"
#include "core/events/ui_event_manager.h"

// Opens or closes a panel of the battle. Panels still open when the battle ends are closed then.
struct BattleUIPanelHelper {
    static void BattleUIPanel(const std::string& panelName, bool show, const Intent& intent = {}) {
        BattleUIArgs args{panelName, show, intent};
        Raise(BattleEvent::BATTLE_UIPANELBUSINESS, args);
    }
};
