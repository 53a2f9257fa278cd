#pragma once
#include "base/game_logging.h"
#include "core/ui/ui_component_helper.h"
#include "core/ui/ui_container.h"
#include "engine/render/material.h"

namespace GameUI {
class UIButton;
class UIGraphic;
}   // namespace GameUI

// What screens do with their controls all the time.
struct UITools {
    // Materials that all controls share. None, with a line in the log, when it can't be loaded.
    static const Ref<Material>& Def();
    // Makes a control look switched off: image.SetMaterial(UITools::Gray()). An image whose transparency lies
    // in a second texture takes the other one by itself.
    static const Ref<Material>& Gray();
    static const Ref<Material>& Gray_AlphaSplit();
    static const Ref<Material>& UIEffect();

    static void SetGray(GameUI::UIGraphic& graphic, bool gray);
    // A grey button can't be pressed. False: it has no graphic that could show it.
    static bool SetButtonGray(GameUI::UIButton* button, bool gray);
    // Makes the images of the control and of all below it grey, or not; its buttons can be pressed or not,
    // whatever their colour.
    static void SetRootGray(GameUI::UIComponent& control, bool gray, bool interactable);

    // Controls whose names come from data; all others are declared, see Ctl. None: there is no such control.
    // One of another class throws std::bad_cast: the code and the layout disagree.
    template <class T> static T* FindUI(std::string_view name, const GameUI::ComponentDictionary& dic) {
        GameUI::UIComponent* const control = dic[name];
        return control ? &dynamic_cast<T&>(*control) : nullptr;
    }
    template <class T> static T* FindUiTool(std::string_view key, const GameUI::ComponentDictionary& dic) {
        const GameUI::UIComponent* const control = dic[key];
        if (!control) GameLogging::Error("The screen has no control {0}", key);
        return control ? control->GetTool<T>() : nullptr;
    }
    template <class T> static T* FindUiMono(std::string_view name, const GameUI::ComponentDictionary& dic) {
        const GameUI::UIComponent* const control = dic[name];
        return control ? control->Owner().Get<T>() : nullptr;
    }
    template <class T> static T* FindChild(std::string_view name, const GameUI::UIComponent& component) {
        return GameUI::UIComponentHelper::GetUIComponent<T>(&component, name, true);
    }
};

// Further tools for screens: objects below controls, the names that players take, times as texts. They are no
// older than the others.
struct UIToolsOld {
    // The object by the names from below the root down, "Back/Icon"; empty: the root itself.
    static SceneObject* FindTransform(std::string_view path, SceneObject& root);
    template <class T> static T* FindComponent(std::string_view path, SceneObject& root) {
        SceneObject* const found = FindTransform(path, root);
        if (!found) GameLogging::Error("{0} has no {1}", root.Name(), path);
        return found ? found->Get<T>() : nullptr;
    }
    // The nearest one above the object.
    template <class T> static T* GetNextParentComponent(const SceneObject& object) {
        return object.Parent() ? object.Parent()->GetAbove<T>() : nullptr;
    }
    // Moves a rectangle to another parent with all its values as they are, so that it stretches and hangs
    // there as it did before.
    static void SetRectParent(SceneObject& parent, RectObject& child);

    // Whether a player may take that name. Else a hint tells him why not.
    static bool IsConformInput(const std::string& input, int charLen, const std::string& originStr);
    static float GetValidFloat(float value, int capacity);   // with so many decimals

    // 59:30 or 01:59:30, without whole days; in another mode than 0 with the language's units.
    static std::string GetTime(std::int64_t seconds, int mode = 0);
    // The device's date and time, for the names of files; the last number keeps two of one second apart.
    static std::string TimeNow();
    static std::string DayTime();   // 2026_1_9
    static int YearMothDayNow();    // 20260109
};
