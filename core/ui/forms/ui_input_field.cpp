/*
 * Holds the values of a text field and passes changes on to an implementation, which OnInit picks
 * by whether the device has its own text box. Setters store a value before they forward it. Typed
 * text comes back through OnEditChange and OnEndEdit, which store it and then call the listeners.
 * impl_ exists from OnInit to OnDispose, so setters and lifecycle calls belong between the two.
 */
#include "core/ui/forms/ui_input_field.h"
#include "base/game_logging.h"
#include "core/ui/forms/ui_input_field_android.h"
#include "core/ui/forms/ui_input_field_engine.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(InputFieldMode) {
    // The numbers must equal the enumerators' values; Password, the fourth, is 3. The array is
    // static because the returned span only points to it.
    static constexpr EnumText texts[] = {
        {"Normal", 0}, {"IntegerNumber", 1}, {"DecimalNumber", 2}, {"Password", 3}};
    return texts;
}

std::span<const EnumText> EnumTexts(InputFieldFilter) {
    static constexpr EnumText texts[] = {{"None", 0}, {"Emoji", 1}};
    return texts;
}
FIELDS_ON(UIInputField, UIInteractableComponent, FIELD_AS("uiText", uiText_), FIELD_AS("uiHint", uiHint_),
          FIELD_AS("mode", mode_), FIELD_AS("lengthLimit", lengthLimit_), FIELD_AS("filters", filters_),
          FIELD_AS("mulitLine", multiLine_))

Ref<UIInputField> UIInputField::Create() {
    return dynamic_cast<UIInputField*>(CreateUIComponent("UIInputField").get());
}

void UIInputField::SetText(const std::string& text) {
    // OnEditChange stores the text before it calls the listener, so a listener that sets the same
    // text again ends here instead of looping.
    if (text == text_) return;
    text_ = text;
    // The temporary Ref keeps the implementation alive during the call, since a listener may
    // dispose of the field and empty impl_.
    Ref(impl_)->SetText(text);
}

void UIInputField::SetHint(const std::string& hint) {
    if (hint == hint_) return;
    hint_ = hint;
    Ref(impl_)->SetHint(hint);
}

void UIInputField::SetMultiLine(bool multiLine) {
    if (multiLine == multiLine_) return;
    multiLine_ = multiLine;
    Ref(impl_)->SetMultiLine(multiLine);
}

void UIInputField::SetMode(InputFieldMode mode) {
    mode_ = mode;
    Ref(impl_)->SetMode(mode);
}

void UIInputField::SetLengthLimit(int limit) {
    lengthLimit_ = limit;
    Ref(impl_)->SetLengthLimit(limit);
}

void UIInputField::SetFilters(InputFieldFilter filters) {
    filters_ = filters;
    Ref(impl_)->SetFilters(filters);
}

void UIInputField::OnEditChange(const std::string& text) {
    text_ = text;
    if (changeListener_) changeListener_(text);
}

void UIInputField::OnEndEdit(const std::string& text) {
    text_ = text;
    if (finishListener_) finishListener_(text);
}

// If the layout has no labels, this is logged, and the field creates them.
void UIInputField::AddMissing() {
    UIInteractableComponent::AddMissing();
    for (Weak<UIText>* const label : {&uiText_, &uiHint_}) {
        if (*label) continue;
        GameLogging::Error("{0}: an input field needs the labels uiText and uiHint", GetPath(Owner()));
        RectObject& object = RectObject::Create("Label", &Owner());
        object.Fill();
        UIText& text = object.Add<UIText>();
        *label = &text;
        AddChild(&text, Owner());
    }
}

void UIInputField::OnInit() {
    UIInteractableComponent::OnInit();
    hint_ = HintLabel().text();
    // On a device without its own text box, players type into the field itself.
    if (Engine::Get().Input().entryBox)
        impl_ = make<UIInputFieldAndroid>();
    else
        impl_ = make<UIInputFieldEngine>();
    impl_->Init(*this);
    // The new implementation has seen none of these values yet, so they are handed over once,
    // after Init has given it the field.
    Ref(impl_)->SetMode(mode_);
    Ref(impl_)->SetLengthLimit(lengthLimit_);
    Ref(impl_)->SetMultiLine(multiLine_);
    Ref(impl_)->SetFilters(filters_);
}

void UIInputField::OnStart() {
    UIInteractableComponent::OnStart();
    Ref(impl_)->OnStart();
}

void UIInputField::OnEnd() {
    UIInteractableComponent::OnEnd();
    Ref(impl_)->OnEnd();
}

void UIInputField::OnShow() {
    UIInteractableComponent::OnShow();
    Ref(impl_)->OnShow();
}

void UIInputField::OnHide() {
    UIInteractableComponent::OnHide();
    Ref(impl_)->OnHide();
}

void UIInputField::OnUpdate(float elapse) {
    UIInteractableComponent::OnUpdate(elapse);
    Ref(impl_)->OnUpdate();
}

void UIInputField::EveryFrameLate() {
    if (impl_ && Visiable()) Ref(impl_)->OnLateUpdate();
}

void UIInputField::OnDispose() {
    UIInteractableComponent::OnDispose();
    // impl_ is emptied first, so code that runs during Dispose finds no implementation, and a
    // second OnDispose skips this. The local reference keeps the object alive until Dispose
    // returns.
    if (const auto impl = std::exchange(impl_, nullptr)) impl->Dispose();
}
}   // namespace GameUI
