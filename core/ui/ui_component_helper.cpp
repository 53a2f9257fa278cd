/*
 * Walks from one control to another along a list of steps, each starting from the control that the
 * last one found. A step is either the name of an object below the control or a function with
 * bracketed parameters, which ExecuteStep() looks up in StepFunctions().
 */
#include "core/ui/ui_component_helper.h"
#include "base/game_logging.h"
#include "base/text.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
namespace {
UIComponent* GetListItem(UIComponent& component, const std::vector<std::string>& parameters) {
    const auto* const list = dynamic_cast<const UIList*>(&component);
    int index = 0;
    // A control that isn't a list, a missing parameter or one that isn't a number gives null. The
    // range of the index is left to the list.
    const bool isValid = list && !parameters.empty() && ParseField(shapeOf<int>, parameters[0], &index);
    return isValid ? list->GetListItemAtIndex(index) : nullptr;
}
}   // namespace

std::map<std::string, UIComponentHelper::Function>& UIComponentHelper::StepFunctions() {
    static std::map<std::string, Function> functions{{"<getlistitem>", GetListItem}};
    return functions;
}

UIComponent* UIComponentHelper::FindUIComponent(UIComponent* component,
                                                const std::vector<std::string>& steps) {
    for (const std::string& step : steps) {
        // A step that finds nothing ends the walk with null. Without steps, the starting control
        // itself is returned.
        if (!component || component->Destroyed()) break;
        component = ExecuteStep(*component, step);
    }
    return component;
}

UIComponent* UIComponentHelper::ExecuteStep(UIComponent& component, const std::string& step) {
    std::string func;
    std::vector<std::string> parameters;
    if (!ParseFuncAndParameter(step, func, parameters)) {
        SceneObject* found = component.Owner().Find(step);
        return found ? found->Get<UIComponent>() : nullptr;
    }
    const auto function = StepFunctions().find(func);
    if (function != StepFunctions().end()) return function->second(component, parameters);
    GameLogging::Error("Unknown function {0} in a control's steps", func);
    return nullptr;
}

bool UIComponentHelper::ParseFuncAndParameter(const std::string& step, std::string& func,
                                              std::vector<std::string>& parameters) {
    if (step.find(':') == step.npos) return false;
    const std::vector<std::string> pieces = Split(step, ":");
    if (pieces[1].size() < 2) {   // without its brackets
        GameLogging::Error("Can't read a control's steps: missing brackets in {0}", step);
        // ExecuteStep() then looks for an object with the whole step as its name, as it does for a
        // step without a colon.
        return false;
    }
    func = pieces[0];
    // Drops the first and last characters, whatever they are: "<getlistitem>:(3)" gives the
    // function "<getlistitem>" and the single parameter "3".
    parameters = Split(std::string_view(pieces[1]).substr(1, pieces[1].size() - 2), ",");
    return true;
}
}   // namespace GameUI
