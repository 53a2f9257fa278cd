#pragma once
#include "core/behavior/base_node.h"
#include "core/ui/ui_component_helper.h"

// A task that uses a control of an open screen.
struct ControlNode : BaseNode {
    std::string rootPanel;                // name of the screen
    std::vector<std::string> findSteps;   // path from the screen to the control, see UIComponentHelper
    HAS_FIELDS;

protected:
    bool Named() const { return !rootPanel.empty() && !findSteps.empty(); }

    // Returns null if no control is named, or if it doesn't exist, which is logged.
    template <class T> T* Find() const {
        if (!Named()) return nullptr;
        GameUI::UIComponent* const panel = Panel();
        T* const control = GameUI::UIComponentHelper::FindUIComponent<T>(panel, findSteps);
        if (panel && !control) LogMissingControl();
        return control;
    }

    GameUI::UIComponent* Panel() const;   // null if it isn't open, which is logged

private:
    void LogMissingControl() const;
};
