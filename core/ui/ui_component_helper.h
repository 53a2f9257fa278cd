#pragma once
#include "core/ui/ui_component.h"
#include <map>

namespace GameUI {
// Finds controls that aren't declared: those named by guides and tests.
struct UIComponentHelper {
    // The first T with that name, or with any name if it is empty: first among the children, then below each
    // of them.
    template <class T>
    static T* GetUIComponent(const UIComponent* component, std::string_view name, bool includeChild) {
        if (!component || component->Destroyed()) return nullptr;
        for (const Ref<UIComponent>& child : component->Children())
            if (T* found = dynamic_cast<T*>(child.get());
                found && child && (name.empty() || name == child->Name()))
                return found;
        if (includeChild)
            for (const Ref<UIComponent>& child : component->Children())
                if (T* found = GetUIComponent<T>(child.get(), name, true)) return found;
        return nullptr;
    }

    // Goes from control to control, by object names or by functions:
    // {"ShopPanel", "ItemList", "<getlistitem>:[3]"} is the fourth row of the list.
    static UIComponent* FindUIComponent(UIComponent* component, const std::vector<std::string>& steps);

    template <class T>
    static T* FindUIComponent(UIComponent* component, const std::vector<std::string>& steps) {
        return dynamic_cast<T*>(FindUIComponent(component, steps));
    }

    static UIComponent* ExecuteStep(UIComponent& component, const std::string& step);

    using Function = UIComponent* (*)(UIComponent& component, const std::vector<std::string>& parameters);
    static std::map<std::string, Function>& StepFunctions();

private:
    // Returns false if the step is a name.
    static bool ParseFuncAndParameter(const std::string& step, std::string& func,
                                      std::vector<std::string>& parameters);
};
}   // namespace GameUI
