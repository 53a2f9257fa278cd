#include "core/ui/forms/ui_hotkey.h"
#include "core/settings/setting_data_mgr.h"
#include "core/ui/forms/ui_input_field_engine.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/touch/ui_quick.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_root.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(Hotkey) {
    static constexpr EnumText texts[] = {{"Enter", 0}, {"Escape", 1}, {"Both", 2}};
    return texts;
}
FIELDS(UIHotkey, FIELD(key), FIELD(yields))
FIELDS(UITakesKeys, FIELD(writesOn))

namespace {
Vector2 Middle(const UIHotArea& area) {
    const auto corners = area.OwnerRect().WorldCorners();
    return UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY();
}
// Where a finger could hit it: in its middle, or in a corner, as a menu lies over the cover behind it.
std::optional<Vector2> Within(const UIHotArea& area) {
    const Camera* const camera = UIRoot::Instance().Camera();
    const auto corners = area.OwnerRect().WorldCorners();
    const Vector2 middle = Middle(area), screen = Engine::Get().ScreenSize();
    std::vector<Vector2> points;
    if (Rect(0, 0, screen.x, screen.y).Contains(middle)) points.push_back(middle);
    for (const Vector3& corner : corners) {
        constexpr float inside = 4;   // pixels
        const Vector2 at = camera->WorldToScreen(corner).XY();
        const auto in = [&](float at, float middle, float size) {
            return std::clamp(at < middle ? at + inside : at - inside, inside, size - inside);
        };
        points.emplace_back(in(at.x, middle.x, screen.x), in(at.y, middle.y, screen.y));
    }
    for (const Vector2& point : points) {
        std::array<Ref<UIHotArea>, 1> hit;
        if (UIHotAreaRaycaster::RaycastHotAreaNonAlloc(camera, point, hit) && hit[0].get() == &area)
            return point;
    }
    return {};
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
// The controls of that kind that a finger could hit now, the topmost first, and where.
template <class T> std::vector<std::pair<Ref<T>, Vector2>> WithinReach() {
    std::vector<std::pair<Ref<T>, Vector2>> found;
    ForEachArea(UIHotAreaRegistry::Instance(), [&](UIHotArea& area) {
        auto* const control = area.Owner().Get<T>();
        if (!control || !control->Interactable()) return;
        if (const auto point = Within(area)) found.emplace_back(control, *point);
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
bool InReach(const UIInputField& field) { return field.HotArea() && Within(*field.HotArea()); }
bool OnOneScreen(const SceneObject& one, const SceneObject& other) {
    return UIHotAreaGroupHelper::FindRootPanel(one) == UIHotAreaGroupHelper::FindRootPanel(other);
}
}   // namespace

void UIHotkey::OnShow() {
    constexpr double answered = 1;   // seconds: until then it is what he has asked for
    const double now = Engine::Get().RealTime(), used = UIKeyboard::Instance().Used();
    cameUp_ = now - used > answered ? now : -1;
}
bool UIHotkey::Surprises() const {
    constexpr double toSee = 0.5;   // seconds
    return cameUp_ >= 0 && Engine::Get().RealTime() - cameUp_ < toSee;
}

// Who sends a text means a button of the screen on which he has typed it.
const UIHotkey* UIKeyboard::Press(Hotkey key, const UIInputField* typed) {
    Ref<UIButton> chosen;
    Vector2 place;
    for (const auto& [button, point] : WithinReach<UIButton>()) {
        if (typed && !OnOneScreen(button->Owner(), typed->Owner())) continue;
        const auto* const hotkey = button->Owner().Get<UIHotkey>();
        if (!hotkey || !hotkey->Enabled() || (hotkey->key != key && hotkey->key != Hotkey::Both)) continue;
        if (!chosen || !hotkey->yields) std::tie(chosen, place) = std::tie(button, point);
        if (!hotkey->yields) break;
    }
    if (!chosen) return nullptr;
    const auto* const hotkey = chosen->Owner().Get<UIHotkey>();
    if (hotkey->Surprises()) return hotkey;
    if (key == Hotkey::Enter) {
        constexpr double soon = 0.5;   // seconds
        const double now = Engine::Get().RealTime();
        const bool again = now - entered_ < soon,
                   known = InputDispatcher::Instance().WasPressed(*chosen->HotArea());
        if (!again) entered_ = now;
        const bool writes = typed && typed != Instance().given_.get();
        if (again && !writes && !(known && chosen->Owner().Get<UIQuick>())) return nullptr;
    }
    Instance().onPress(place);
    chosen->OnUITouchDown({});
    chosen->OnUITouchUp({});
    return hotkey;
}

// As one reads: line by line.
void UIKeyboard::NextField(bool back) {
    std::vector<Ref<UIInputField>> fields;
    for (const auto& [field, point] : WithinReach<UIInputField>()) fields.push_back(field);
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
void UITakesKeys::OnShow() {
    if (auto* const field = dynamic_cast<UIInputField*>(GetUiComponent()))
        UIKeyboard::Instance().Give(*field);
}
void UIKeyboard::Give(UIInputField& field) {
    if (SettingData::runningPlatform != SettingData::desktop) return;
    UISelectableManager::Instance().SetCurrent(field.HotArea());
    given_ = &field;
}
void UIKeyboard::OnFingerDown(const UIHotArea* hit) {
    used_ = Engine::Get().RealTime();
    UIInputField* const edited = Edited();
    if (!edited) {
        if (hit && hit->Owner().Get<UIInputField>()) given_ = {};   // he chooses where to type
        return;
    }
    const auto* const hotkey = hit ? hit->Owner().Get<UIHotkey>() : nullptr;
    const bool sends = hotkey && hotkey->key != Hotkey::Escape && OnOneScreen(hit->Owner(), edited->Owner());
    given_ = sends || !InReach(*edited) ? edited : nullptr;   // else he leaves it
}
void UIKeyboard::GoOn() {
    const Ref<UIInputField> field = given_.get();
    if (!field || Edited() || SettingData::runningPlatform != SettingData::desktop) return;
    if (!field->Visiable())
        given_ = {};
    else if (field->Interactable() && InReach(*field))
        Edit(*field);
}
// On a slow machine one presses again, as nothing has closed yet: that opens nothing.
void UIKeyboard::Escape() {
    const Engine& engine = Engine::Get();
    const double now = engine.RealTime(), seen = 0.5 + 2 * engine.DeltaTime();   // seconds
    if (Press(Hotkey::Escape))
        closed_ = now;
    else if (onEscape && now - closed_ > seen)
        onEscape();
}
void UIKeyboard::Update() {
    const Input& input = Engine::Get().Input();
    if (!input.Presses().empty()) used_ = Engine::Get().RealTime();
    const bool types = edited_ || Edited();
    if (types &&
        std::ranges::any_of(input.Presses(), [](const KeyPress& press) { return !press.text.empty(); }))
        given_ = {};
    if (!input.Composition().empty()) return;   // an input method has the keys
    const Ref<UIInputField> edited = edited_.get();
    edited_ = Edited();
    if (input.Pressed("tab"))
        NextField(std::ranges::any_of(
            input.Presses(), [](const KeyPress& press) { return press.key == "tab" && press.shift; }));
    if (input.Pressed("return") || input.Pressed("keypad enter")) {
        if (edited && edited->MultiLine()) return;
        // What has opened over a field is answered, but for who is still writing below it.
        const bool covered = edited && !InReach(*edited), below = covered && edited == given_.get();
        const Ref<UIInputField> before = given_.get();
        const bool sent = Press(Hotkey::Enter, below ? nullptr : edited.get()),
                   elsewhere = given_.get() != before;   // the screen wants another field first
        if (edited && !elsewhere && (sent || covered || edited->Owner().Get<UITakesKeys>()))
            given_ = edited.get();
    }
    if (input.Pressed("escape")) {
        if (edited) given_ = InReach(*edited) ? nullptr : edited.get();
        // A phone's back key has a meaning of its own.
        if (SettingData::runningPlatform != SettingData::android) Escape();
    }
    GoOn();
}
}   // namespace GameUI
