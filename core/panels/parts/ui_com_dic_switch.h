#pragma once
#include "core/ui/ui_container.h"

// Turns controls of a panel on or off by a file, without changing the program:
// assets/configs/UIComDicSwitch/NAME.json. A panel without such a file stays as its layout has it.
struct ComSwitchElement {
    std::string key;   // the control's name
    bool active = false;
    HAS_FIELDS;
};

struct UIComDicSwitch {
    std::vector<ComSwitchElement> lstData;
    HAS_FIELDS;
    static void RefreshToComDic(const std::string& configName, const GameUI::ComponentDictionary& controls);
};
