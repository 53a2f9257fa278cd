#include "core/ui/forms/ui_hotkey.h"
#include "core/settings/setting_data_mgr.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field_engine.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/touch/input_dispatcher.h"
#include "core/ui/touch/ui_quick.h"
#include "core/ui/ui_button.h"
#include "core/ui/ui_root.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(Hotkey) {
    static constexpr EnumText texts[] = {{"Enter", 0}, {"Escape", 1}, {"Both", 2}};
    return texts;
}
FIELDS(UIHotkey, FIELD(key), FIELD(yields), FIELD(opensChat))
FIELDS(UITakesKeys, FIELD(writesOn))

namespace {
Vector2 Middle(const UIHotArea& area) {
    const auto corners = area.OwnerRect().WorldCorners();
    return UIRoot::Instance().Camera()->WorldToScreen((corners[0] + corners[2]) / 2).XY();
}

// Returns a point where a finger could hit it: its center, or a corner if something covers the center, as a
// menu does with the area behind it.
std::optional<Vector2> Within(const UIHotArea& area) {
    const Camera* const camera = UIRoot::Instance().Camera();
    const auto corners = area.OwnerRect().WorldCorners();
    const Vector2 middle = Middle(area), screen = Engine::Get().ScreenSize();
    std::vector<Vector2> points;
    if (Rect(0, 0, screen.x, screen.y).Contains(middle)) points.push_back(middle);
    for (const Vector3& corner : corners) {
        constexpr float inside = 4;   // pixels
        const Vector2 point = camera->WorldToScreen(corner).XY();
        const auto inset = [&](float coordinate, float middle, float size) {
            return std::clamp(coordinate < middle ? coordinate + inside : coordinate - inside, inside,
                              size - inside);
        };
        points.emplace_back(inset(point.x, middle.x, screen.x), inset(point.y, middle.y, screen.y));
    }
    for (const Vector2& point : points) {
        std::array<Ref<UIHotArea>, 1> hit;
        if (UIHotAreaRaycaster::RaycastHotAreaNonAlloc(camera, point, hit) && hit[0].get() == &area)
            return point;
    }
    return {};
}

// Calls `visit` for all visible hot areas, topmost first.
void ForEachArea(IUIHotAreaElement& element, const std::function<void(UIHotArea&)>& visit) {
    if (!element.Visiable()) return;
    if (UIHotArea* const area = element.AsHotArea()) return visit(*area);
    IUIHotAreaGroup* const group = element.AsGroup();
    if (!group) return;
    group->CheckDirty();
    for (const auto& below : std::vector(group->Elements()))
        if (below) ForEachArea(*below.operator->().listener, visit);
}

// The controls of a class that a finger could hit now, topmost first, and where.
template <class T> std::vector<std::pair<Ref<T>, Vector2>> FindReachable() {
    std::vector<std::pair<Ref<T>, Vector2>> found;
    ForEachArea(UIHotAreaRegistry::Instance(), [&](UIHotArea& area) {
        auto* const control = area.Owner().Get<T>();
        if (!control || !control->Interactable()) return;
        if (const auto point = Within(area)) found.emplace_back(control, *point);
    });
    return found;
}

void Edit(UIInputField& field, bool writesOn = false) {
    UISelectableManager::Instance().SetCurrent(field.HotArea());
    const Ref impl = field.Impl();
    impl->OnLateUpdate();   // so that it gets the next text that is typed
    if (auto* const text = dynamic_cast<UIInputFieldEngine*>(impl.get());
        text && (writesOn || field.MultiLine()))
        text->MoveTextEnd(false);
}

bool OnSameScreen(const SceneObject& one, const SceneObject& other) {
    return UIHotAreaGroupHelper::FindRootPanel(one) == UIHotAreaGroupHelper::FindRootPanel(other);
}

// The field of the topmost open chat, on the same screen as `object` or on another one.
UIInputField* ChatField(const SceneObject& object, bool onItsScreen) {
    UIInputField* found = nullptr;
    ForEachArea(UIHotAreaRegistry::Instance(), [&](const UIHotArea& area) {
        const bool isOpen = IsChatField(area.Owner()) && area.Owner().Get<UITakesKeys>()->Enabled();
        if (!found && isOpen && OnSameScreen(area.Owner(), object) == onItsScreen)
            found = area.Owner().Get<UIInputField>();
    });
    return found;
}

// Whether the screen has a button that sends the text. If Enter doesn't press it, the input isn't complete
// yet.
bool IsSent(const UIInputField& field) {
    bool isSent = false;
    ForEachArea(UIHotAreaRegistry::Instance(), [&](const UIHotArea& area) {
        const auto* const hotkey = area.Owner().Get<UIHotkey>();
        isSent |= hotkey && hotkey->Enabled() && hotkey->key != Hotkey::Escape &&
                  OnSameScreen(area.Owner(), field.Owner());
    });
    return isSent;
}

bool IsSeen(double since) {   // whether the player has had time to see it, even on a slow machine
    const Engine& engine = Engine::Get();
    return since < 0 || engine.RealTime() - since > 0.5 + 2 * engine.RealDeltaTime();
}

bool HasKeyboard() {
    return SettingData::runningPlatform == SettingData::desktop && !Engine::Get().Input().screenKeyboard;
}
}   // namespace

bool IsChatField(const SceneObject& field) {
    const auto* const keys = field.Get<UITakesKeys>();
    return keys && keys->writesOn;
}

void UIHotkey::OnShow() {
    constexpr double responseSeconds = 1;   // what appears within this time was asked for by the player
    const double now = Engine::Get().RealTime();
    const bool isRequested =
        now - UIKeyboard::Instance().LastInputAt() <= responseSeconds && !Owner().GetAbove<UIUnasked>();
    appearedAt = isRequested ? -1 : now;
}

bool UIKeyboard::IsReachable(const UIInputField& field) {
    return field.HotArea() && Within(*field.HotArea());
}

// Includes this frame's keys, which a field may have handled already.
double UIKeyboard::LastInputAt() const {
    Engine& engine = Engine::Get();
    return engine.Input().Presses().empty() ? lastInputAt_ : engine.RealTime();
}

// A text can only be sent by a button on the screen where it was typed.
bool UIKeyboard::Press(Hotkey key, const UIInputField* field) {
    Ref<UIButton> chosen;
    Vector2 place;
    for (const auto& [button, point] : FindReachable<UIButton>()) {
        if (field && !OnSameScreen(button->Owner(), field->Owner())) continue;
        const auto* const hotkey = button->Owner().Get<UIHotkey>();
        if (!hotkey || !hotkey->Enabled() || (hotkey->key != key && hotkey->key != Hotkey::Both)) continue;
        if (!chosen || !hotkey->yields) std::tie(chosen, place) = std::tie(button, point);
        if (!hotkey->yields) break;
    }
    if (!chosen) return false;
    if (!IsSeen(chosen->Owner().Get<UIHotkey>()->appearedAt)) return true;
    if (key == Hotkey::Enter) {   // two quick ones are one answer, unless the player types in between
        const bool wasLastPressed = InputDispatcher::Instance().WasPressed(*chosen->HotArea());
        constexpr double nextLineSeconds = 0.2;
        const bool writesOn = lastButtonIsOfChat_ && chosen->Owner().Get<UIHotkey>()->opensChat &&
                              Engine::Get().RealTime() - lastButtonPressAt_ > nextLineSeconds;
        if (!IsSeen(lastButtonPressAt_) && text_ != Text::Written && !writesOn &&
            !(wasLastPressed && chosen->Owner().Get<UIQuick>()))
            return true;
    }
    Touch(*chosen, place);
    return true;
}

void UIKeyboard::Touch(UIInteractableComponent& control, const Vector2& place) {
    const Ref alive = &control;
    lastButtonPressAt_ = Engine::Get().RealTime();
    lastButtonIsOfChat_ = ChatField(control.Owner(), true) != nullptr;
    onPress(place);
    if (auto* const down = dynamic_cast<IUITouchDownEvent*>(&control)) down->OnUITouchDown({});
    if (auto* const up = dynamic_cast<IUITouchUpEvent*>(&control)) up->OnUITouchUp({});
}

// Goes through the controls line by line, fields first. A chat keeps the keyboard: otherwise the next keys
// would control the battle.
void UIKeyboard::NextField(bool backwards) {
    const UIInputField* const edited = FocusedField();
    if (edited && edited->MultiLine()) return;
    std::vector<Ref<UIInteractableComponent>> fields;
    for (const auto& [field, point] : FindReachable<UIInputField>())
        if (fields.empty() || OnSameScreen(field->Owner(), fields.front()->Owner()))
            fields.emplace_back(field.get());
    if (fields.empty()) return;
    const SceneObject& topmost = fields.front()->Owner();
    const auto* const keys = topmost.Get<UITakesKeys>();
    if (!keys || !keys->writesOn)
        for (const auto& [control, point] : FindReachable<UIInteractableComponent>()) {
            const SceneObject& owner = control->Owner();
            const bool isButton = owner.Get<UIButton>() && !owner.Get<UIHotkey>();
            if ((isButton || owner.Get<UICheckBox>() || owner.Get<UIRadio>()) && OnSameScreen(owner, topmost))
                fields.push_back(control);
        }
    const auto place = [](const Ref<UIInteractableComponent>& field) {
        constexpr float line = 24;   // units
        const Vector2 position = Middle(*field->HotArea()) / UIRoot::Instance().Scale();
        return std::tuple(!field->Owner().Get<UIInputField>(), -std::round(position.y / line), position.x);
    };
    std::ranges::sort(fields, {}, place);
    const UIInteractableComponent* last = edited;
    if (reached_) last = reached_.get();
    const auto now =
        std::size_t(std::ranges::find(fields, last, &Ref<UIInteractableComponent>::get) - fields.begin());
    const std::size_t count = fields.size(),
                      next = now == count ? 0 : (now + (backwards ? count - 1 : 1)) % count;
    if (fields[next].get() == last) return;
    ignoresTyping_ = false;
    auto* const field = dynamic_cast<UIInputField*>(fields[next].get());
    SetReached(field ? nullptr : fields[next].get());
    if (field) Edit(*field);
}

void UIKeyboard::SetReached(UIInteractableComponent* control) {
    if (ring_) UIComponent::RecycleUIComponent(ring_.get());
    ring_ = nullptr;
    reached_ = control;
    if (!control) return;
    ring_ = control->AddChild("KeyRing", "");
    UISelectableManager::Instance().SetCurrent(nullptr);
}

// Returns false if the player hasn't moved to a control with Tab, or if something covers it.
bool UIKeyboard::PressReached() {
    const Ref<UIInteractableComponent> reached = reached_.get();
    const auto place = reached ? Within(*reached->HotArea()) : std::nullopt;
    if (place) Touch(*reached, *place);
    return place.has_value();
}

UIInputField* UIKeyboard::FocusedField() {
    const UIHotArea* const current = UISelectableManager::Instance().Current();
    auto* const field = current ? current->Owner().Get<UIInputField>() : nullptr;
    return field && field->Focus ? field : nullptr;
}

void UITakesKeys::OnShow() {
    if (auto* const field = dynamic_cast<UIInputField*>(GetUiComponent()); field && Enabled())
        UIKeyboard::Instance().Give(*field);
}

void UIKeyboard::Give(UIInputField& field) {
    if (!HasKeyboard()) return;
    field_ = &field;
    text_ = Text::Done;   // the existing text isn't being typed
    SetReached(nullptr);
    if (!ignoresTyping_) UISelectableManager::Instance().SetCurrent(field.HotArea());
}

void UIKeyboard::IgnoreTyping() {
    ignoresTyping_ = true;
    UISelectableManager::Instance().SetCurrent(nullptr);
}

void UIKeyboard::Leave() {
    const Ref<UIInputField> left = field_.get();
    field_ = left ? ChatField(left->Owner(), false) : nullptr;
}

void UIKeyboard::Pause() {
    if (text_ == Text::Written) text_ = Text::Begun;
}

void UIKeyboard::OnFingerDown(const UIHotArea* hit) {
    lastInputAt_ = Engine::Get().RealTime();
    ignoresTyping_ = false;
    Pause();
    SetReached(nullptr);
    const Ref<UIInputField> field = field_.get();
    auto* const pressed = hit ? hit->Owner().Get<UIInputField>() : nullptr;
    if (!pressed && hit && field && OnSameScreen(hit->Owner(), field->Owner())) {
        if (hit->Owner().Get<UIButton>()) text_ = Text::Done;
        return;
    }
    if (UIInputField* const next = pressed || !hit ? pressed : ChatField(hit->Owner(), true))
        field_ = next;
    else if (field && IsChatField(field->Owner()))
        text_ = Text::Left;
    else if (field && IsReachable(*field))
        Leave();
}

// In a field with a single line, Enter has already ended the text.
void UIKeyboard::Enter() {
    if (const UIInputField* const edited = FocusedField(); edited && edited->MultiLine()) return;
    const Ref<UIInputField> field = field_.get();
    const bool isCovered = field && !IsReachable(*field);
    if (ignoresTyping_ && !isCovered) return;   // the text was meant for a chat that is gone
    if (reached_ && reached_->Owner().Get<UIButton>() && PressReached()) return;
    SetReached(nullptr);
    // Answers a screen that has opened over the field, unless the player is still typing below it.
    const bool isHandled = Press(Hotkey::Enter, isCovered && text_ != Text::Written ? nullptr : field.get());
    if (isCovered) return Pause();
    if (!isHandled && field && IsSent(*field)) return;   // the player continues the text
    text_ = Text::Done;
    if (!isHandled && field && !field->Owner().Get<UITakesKeys>()) field_ = {};
    if (isHandled || field || !onEnter) return;
    lastButtonPressAt_ = Engine::Get().RealTime();
    onEnter();
}

void UIKeyboard::Escape() {
    ignoresTyping_ = false;
    Pause();
    SetReached(nullptr);
    if (field_ && IsReachable(*field_)) Leave();
    // On a phone, the back key has its own meaning.
    if (SettingData::runningPlatform == SettingData::android || Press(Hotkey::Escape)) return;
    if (onEscape && IsSeen(lastButtonPressAt_)) onEscape();   // a double press opens nothing
}

void UIKeyboard::Update() {
    const Input& input = Engine::Get().Input();
    const std::vector<KeyPress>& presses = input.Presses();
    if (!presses.empty()) lastInputAt_ = Engine::Get().RealTime();
    if (std::ranges::any_of(presses, [](const KeyPress& press) { return !press.text.empty(); }))
        text_ = Text::Written;
    if (!input.Composition().empty()) return;   // the keys are for an input method
    if (input.Pressed("tab"))
        NextField(std::ranges::any_of(
            presses, [](const KeyPress& press) { return press.key == "tab" && press.shift; }));
    if (input.Pressed("space")) PressReached();
    if (input.Pressed("return") || input.Pressed("keypad enter")) Enter();
    if (input.Pressed("escape")) Escape();
    ResumeEditing();
}

void UIKeyboard::ResumeEditing() {
    if (ignoresTyping_ || (reached_ && reached_->Visiable())) return;
    if (UIInputField* const edited = FocusedField(); edited || !HasKeyboard()) {
        field_ = edited;
        // The player has opened something over the chat, such as the battle's shop: it gets the keys.
        if (HasKeyboard() && text_ == Text::Left && !IsReachable(*edited))
            UISelectableManager::Instance().SetCurrent(nullptr);
        return;
    }
    if (field_ && !field_->Visiable()) Leave();
    const Ref<UIInputField> field = field_.get();
    if (field && field->Interactable() && IsReachable(*field)) Edit(*field, text_ != Text::Done);
}
}   // namespace GameUI
