#pragma once
#include "core/behavior/base_node.h"
#include "core/ui/ui_component_helper.h"

// A task about a control of an open screen.
struct ControlNode : BaseNode {
    std::string rootPanel;                // the screen
    std::vector<std::string> findSteps;   // from there to the control, see UIComponentHelper
    HAS_FIELDS;

protected:
    bool Named() const { return !rootPanel.empty() && !findSteps.empty(); }
    // Null: none is named, or, with a line in the log, there is none.
    template <class T> T* Find() const {
        if (!Named()) return nullptr;
        GameUI::UIComponent* const panel = Panel();
        T* const control = GameUI::UIComponentHelper::FindUIComponent<T>(panel, findSteps);
        if (panel && !control) TellMissing();
        return control;
    }

    GameUI::UIComponent* Panel() const;   // null, with a line in the log: it isn't open

private:
    void TellMissing() const;
};
