#pragma once
#include "base/game_logging.h"
#include "core/ui/ui_component_helper.h"
#include "core/ui/ui_container.h"
#include "engine/render/material.h"

namespace GameUI {
class UIButton;
class UIGraphic;
}   // namespace GameUI

// Common operations of screens on their controls.
struct UITools {
    // Materials shared by all controls. Null if a material can't be loaded, which is logged.
    static const Ref<Material>& Def();
    // Makes a control look disabled: image.SetMaterial(UITools::Gray()). Images with a separate transparency
    // texture use the other one automatically.
    static const Ref<Material>& Gray();
    static const Ref<Material>& Gray_AlphaSplit();
    static const Ref<Material>& UIEffect();

    static void SetGray(GameUI::UIGraphic& graphic, bool gray);
    // Gray buttons can't be pressed. Returns false if the button has no graphic that could show it.
    static bool SetButtonGray(GameUI::UIButton* button, bool gray);
    // Makes the images in a control gray or colored again, and hides or shows its effects, which can't be
    // gray. `interactable`: whether its buttons can be pressed.
    static void SetRootGray(GameUI::UIComponent& control, bool gray, bool interactable);

    // For controls whose names come from data; all others are declared, see Ctl. Returns null if there is no
    // such control. Throws std::bad_cast if it has another class: the code and the layout disagree.
    template <class T> static T* FindUI(std::string_view name, const GameUI::ComponentDictionary& controls) {
        GameUI::UIComponent* const control = controls[name];
        return control ? &dynamic_cast<T&>(*control) : nullptr;
    }

    template <class T>
    static T* FindUiTool(std::string_view key, const GameUI::ComponentDictionary& controls) {
        const GameUI::UIComponent* const control = controls[key];
        if (!control) GameLogging::Error("The screen has no control {0}", key);
        return control ? control->GetTool<T>() : nullptr;
    }

    template <class T>
    static T* FindUiMono(std::string_view name, const GameUI::ComponentDictionary& controls) {
        const GameUI::UIComponent* const control = controls[name];
        return control ? control->Owner().Get<T>() : nullptr;
    }

    template <class T> static T* FindChild(std::string_view name, const GameUI::UIComponent& component) {
        return GameUI::UIComponentHelper::GetUIComponent<T>(&component, name, true);
    }
};

// More tools for screens: finding objects below controls, checking players' names, showing times. They aren't
// older than the others.
struct UIToolsOld {
    // Finds an object by the names from below the root down, "Back/Icon"; an empty path is the root itself.
    static SceneObject* FindTransform(std::string_view path, SceneObject& root);

    template <class T> static T* FindComponent(std::string_view path, SceneObject& root) {
        SceneObject* const found = FindTransform(path, root);
        if (!found) GameLogging::Error("{0} has no {1}", root.Name(), path);
        return found ? found->Get<T>() : nullptr;
    }

    // Returns the nearest T above the object.
    template <class T> static T* GetNextParentComponent(const SceneObject& object) {
        return object.Parent() ? object.Parent()->GetAbove<T>() : nullptr;
    }

    // Moves a rectangle to another parent with all its values unchanged, so that it stretches and is anchored
    // as before.
    static void SetRectParent(SceneObject& parent, RectObject& child);

    // Whether a player may take that name. If not, a hint says why.
    static bool IsConformInput(const std::string& input, int charLen, const std::string& originStr);
    static float GetValidFloat(float value, int capacity);   // rounded to `capacity` decimals

    // 59:30 or 01:59:30, without whole days. In modes other than 0, with the language's units.
    static std::string GetTime(std::int64_t seconds, int mode = 0);
    // The device's date and time for file names. The last number distinguishes names from the same second.
    static std::string TimeNow();
    static std::string DayTime();   // 2026_1_9
    static int YearMothDayNow();    // 20260109
};
