/*
 * Helpers that screens share: graying controls, finding and moving scene objects, checking names
 * that players enter, and formatting times. The gray functions build on each other, from a single
 * graphic through a button to a whole tree of controls, and use materials that are loaded on first
 * use and then kept.
 */
#include "core/ui/ui_tools.h"
#include "base/regex_tools.h"
#include "base/string_helper.h"
#include "core/app/ports.h"
#include "core/assets/resources_mgr.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/ui_button.h"
#include "engine/text/localization.h"

using namespace GameUI;

namespace {
// The number gives each material a static variable of its own. Two uses of the same number would
// share the first one's material, whatever name they pass.
template <int Number> const Ref<Material>& SharedMaterial(const std::string& name) {
    static Ref<Material> material;
    // If loading gave nothing, the next call tries again.
    if (!material)
        material =
            ResourcesMgr::Instance().Share<Material>("Assets/EditorResources/Materials/" + name + ".mat");
    return material;
}
}   // namespace
const Ref<Material>& UITools::Def() { return SharedMaterial<0>("Sprite-Default"); }
const Ref<Material>& UITools::Gray() { return SharedMaterial<1>("Sprite-Gray"); }
const Ref<Material>& UITools::Gray_AlphaSplit() { return SharedMaterial<2>("Sprite-Gray_AlphaSplit"); }
const Ref<Material>& UITools::UIEffect() { return SharedMaterial<3>("UIEffectImage"); }

void UITools::SetGray(UIGraphic& graphic, bool gray) { graphic.SetMaterial(gray ? Gray() : nullptr); }

// True only if the graphic's material was set. The button is enabled or disabled even when its
// graphic is missing or an effect, which returns false.
bool UITools::SetButtonGray(UIButton* button, bool gray) {
    if (!button) return false;
    button->SetInteractable(!gray);
    if (!button->targetGraphic() || dynamic_cast<UIFxImage*>(button->targetGraphic())) return false;
    SetGray(*button->targetGraphic(), gray);
    return true;
}

// Goes through the whole tree below the control, children first. Gray and interactable are
// independent, so a gray button can still be clickable.
void UITools::SetRootGray(UIComponent& control, bool gray, bool interactable) {
    for (const Ref<UIComponent>& child : control.Children())
        if (child) SetRootGray(*child, gray, interactable);
    if (auto* image = dynamic_cast<UIImage*>(&control)) SetGray(*image, gray);
    if (auto* button = dynamic_cast<UIButton*>(&control)) button->SetInteractable(interactable);
    // Effects are never gray.
    if (auto* effect = dynamic_cast<UIFxImage*>(&control)) effect->SetActive(!gray);
}

// Follows names separated by slashes, starting below the root; an empty path gives the root
// itself. The first child with a matching name is taken for good: if "Row/Name" isn't in the first
// Row, a second Row isn't tried.
SceneObject* UIToolsOld::FindTransform(std::string_view path, SceneObject& root) {
    SceneObject* found = &root;
    while (found && !path.empty()) {
        const std::string_view name = path.substr(0, path.find('/'));
        // For "Row/Name" this removes 4 characters and leaves "Name". The last name has no slash
        // after it, hence the minimum.
        path.remove_prefix(std::min(name.size() + 1, path.size()));
        SceneObject* next = nullptr;
        for (std::size_t i = 0; i < found->ChildCount() && !next; ++i)
            if (found->Child(i).Name() == name) next = &found->Child(i);
        found = next;
    }
    return found;
}

void UIToolsOld::SetRectParent(SceneObject& parent, RectObject& child) {
    // Depth and place are read before the parent changes and written back afterwards, so the child
    // has the same ones below its new parent.
    const float depth = child.Position().z;
    const Vector2 place = child.AnchoredPosition();
    child.SetParent(&parent, false);
    // Must come before the anchored position, which sets x and y again; here only the depth
    // matters.
    child.SetPosition({0, 0, depth});
    child.SetAnchoredPosition(place);
}

// The rules are tried in order and the first one broken shows its hint, so a player sees one
// reason at a time. A space is refused anywhere in the input, not just at its ends.
bool UIToolsOld::IsConformInput(const std::string& input, int charLen, const std::string& originStr) {
    const auto refuse = [](const std::string& reason) {
        Window::Hint(reason);
        return false;
    };
    if (input.find(' ') != input.npos) return refuse("Hint.NoInput");
    if (input == originStr) return refuse("User.NewNameEqualsOldName");
    if (input.empty()) return refuse("User.NameNotLegal");
    if (!RegexTools::CheckCharLen(input, charLen))
        return refuse(LocalText("Login.RoleNameToLong", charLen / 2, charLen));
    if (Ports::SensitiveWord::IsContainsFilterChar(input) || !RegexTools::CheckSpecialChar(input))
        return refuse("Login.RoleNameIllegal");
    return true;
}

// Rounds by writing the number with this many decimals and reading it back: 3.14159 with a
// capacity of 2 becomes "3.14", then 3.14.
float UIToolsOld::GetValidFloat(float value, int capacity) {
    const std::string text = Format("{0:F" + std::to_string(capacity) + "}", value);
    return std::strtof(text.c_str(), nullptr);
}

// From one hour on, the mode is only passed on as a flag. Below that it chooses the form: 125
// seconds go to the minute clock in mode 0, and otherwise become 02 and 05, each followed by its
// localized unit.
std::string UIToolsOld::GetTime(std::int64_t seconds, int mode) {
    const TimeParts time(seconds);
    if (time.hours >= 1)
        return LobbyTimerFormat::SetClockFormat(time.hours, time.minutes, time.seconds, mode != 0);
    if (mode == 0) return LobbyTimerFormat::SetClockFormatMS(int(seconds % 3600));
    return StringHelper::Format("{0:D2}{1}{2:D2}{3}", time.minutes, LocalText("Time.Minute"), time.seconds,
                                LocalText("Time.Second"));
}

std::string UIToolsOld::TimeNow() {
    static std::minstd_rand random{std::random_device()()};
    const DateTime now = DateTime::Now();
    // The number from 0 to 99 makes equal names within the same second unlikely, but doesn't rule
    // them out.
    return now.ToString("yyyy_M_d_H_m_s_") + std::to_string(random() % 100);
}

std::string UIToolsOld::DayTime() { return DateTime::Now().ToString("yyyy_M_d"); }

int UIToolsOld::YearMothDayNow() {
    const DateTime now = DateTime::Now();
    // Year 2000, month 3, day 9 gives 20000000 + 300 + 9 = 20000309, so later days are always
    // greater numbers.
    return now.Year() * 10000 + now.Month() * 100 + now.Day();
}
