#include "core/ui/forms/ui_hotkey.h"
#include "core/settings/setting_data_mgr.h"
#include "core/ui/forms/ui_input_field_engine.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_root.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(Hotkey) {
    static constexpr EnumText texts[] = {{"Enter", 0}, {"Escape", 1}, {"Both", 2}};
    return texts;
}
FIELDS(UIHotkey, FIELD(key), FIELD(staysInField), FIELD(yields))

namespace {
Vector2 Middle(const UIHotArea& area) {
    const auto corners = area.OwnerRect().WorldCorners();
    return UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY();
}
// All hot areas that can be seen, the topmost first.
void ForEachArea(IUIHotAreaElement& element, const std::function<void(UIHotArea&)>& visit) {
    if (!element.Visiable()) return;
    if (UIHotArea* const area = element.AsHotArea()) return visit(*area);
    IUIHotAreaGroup* const group = element.AsGroup();
    if (!group) return;
    group->CheckDirty();
    for (const auto& below : std::vector(group->Elements()))
        if (below) ForEachArea(*below.operator->().listener, visit);
}
// The controls of that kind that a finger could hit now, the topmost first.
template <class T> std::vector<Ref<T>> WithinReach() {
    std::vector<Ref<T>> found;
    ForEachArea(UIHotAreaRegistry::Instance(), [&](UIHotArea& area) {
        auto* const control = area.Owner().Get<T>();
        if (!control || !control->Interactable()) return;
        std::array<Ref<UIHotArea>, 1> hit;
        const auto* const camera = UIRoot::Instance().Camera();
        if (UIHotAreaRaycaster::RaycastHotAreaNonAlloc(camera, Middle(area), hit) && hit[0].get() == &area)
            found.emplace_back(control);
    });
    return found;
}
UIInputField* Edited() {
    const UIHotArea* const current = UISelectableManager::Instance().Current();
    auto* const field = current ? current->Owner().Get<UIInputField>() : nullptr;
    return field && field->Focus ? field : nullptr;
}
void Edit(UIInputField& field) {
    UISelectableManager::Instance().SetCurrent(field.HotArea());
    Ref(field.Impl())->OnLateUpdate();   // what is typed next is for this one
}
void EditOn(UIInputField& field) {   // behind what stands there
    Edit(field);
    if (auto* const here = dynamic_cast<UIInputFieldEngine*>(field.Impl())) here->MoveTextEnd(false);
}
}   // namespace

// Who sends a text means a button of the screen on which he has typed it.
const UIHotkey* UIKeyboard::Press(Hotkey key, const UIInputField* typed) {
    const auto screen = [](const UIComponent& control) {
        return UIHotAreaGroupHelper::FindRootPanel(control.Owner());
    };
    Ref<UIButton> chosen;
    for (const Ref<UIButton>& button : WithinReach<UIButton>()) {
        if (typed && !(screen(*button) == screen(*typed))) continue;
        const auto* const hotkey = button->Owner().Get<UIHotkey>();
        if (!hotkey || (hotkey->key != key && hotkey->key != Hotkey::Both)) continue;
        if (!chosen || !hotkey->yields) chosen = button;
        if (!hotkey->yields) break;
    }
    if (!chosen) return nullptr;
    if (key == Hotkey::Enter) {
        constexpr double soon = 0.5;   // seconds
        const double now = Engine::Get().RealTime();
        const bool again = now - std::exchange(entered_, now) < soon,
                   known = InputDispatcher::Instance().WasPressed(*chosen->HotArea());
        if (again && !known && !typed) return nullptr;
    }
    Instance().onPress(Middle(*chosen->HotArea()));
    chosen->OnUITouchDown({});
    chosen->OnUITouchUp({});
    return chosen->Owner().Get<UIHotkey>();
}

// As one reads: line by line.
void UIKeyboard::NextField(bool back) {
    std::vector<Ref<UIInputField>> fields = WithinReach<UIInputField>();
    const UIInputField* const edited = Edited();
    if (fields.empty() || (edited && edited->MultiLine())) return;
    const auto place = [](const Ref<UIInputField>& field) {
        constexpr float line = 24;   // units
        const Vector2 at = Middle(*field->HotArea()) / UIRoot::Instance().Scale();
        return std::pair(-std::round(at.y / line), at.x);
    };
    std::ranges::sort(fields, {}, place);
    const auto now = std::size_t(std::ranges::find(fields, edited, &Ref<UIInputField>::get) - fields.begin());
    const std::size_t count = fields.size(), next = now == count ? 0 : (now + (back ? count - 1 : 1)) % count;
    if (fields[next].get() != edited) Edit(*fields[next]);
}
void UIKeyboard::Update() {
    const Input& input = Engine::Get().Input();
    if (!input.Composition().empty()) return;   // an input method has the keys
    const Ref<UIInputField> edited = edited_.get();
    edited_ = Edited();
    if (input.Pressed("tab"))
        NextField(std::ranges::any_of(
            input.Presses(), [](const KeyPress& press) { return press.key == "tab" && press.shift; }));
    if (input.Pressed("return") || input.Pressed("keypad enter")) {
        if (edited && edited->MultiLine()) return;
        const UIHotkey* const pressed = Press(Hotkey::Enter, edited.get());
        if (pressed && edited && edited->Visiable() && (edited->Text().empty() || pressed->staysInField))
            EditOn(*edited);
    }
    // A phone's back key has a meaning of its own.
    if (input.Pressed("escape") && SettingData::runningPlatform != SettingData::android &&
        !Press(Hotkey::Escape) && onEscape)
        onEscape();
}
}   // namespace GameUI
