/*
 * Lets the player choose one radio out of a group. Radios join their group in OnInit and leave it
 * in OnDispose. A tap runs through Focus and SetSelected to the group, which blurs the others,
 * records the choice and calls OnSelected; a choice made through the group takes the same path
 * from the other end. The two sides call each other, and the circle ends because Focus ignores a
 * radio that is already selected and SetSelectedRadio ignores one that is already recorded.
 */
#include "core/ui/forms/ui_radio.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/novice_helper.h"
#include "core/ui/ui_panel.h"
#include "core/ui/ui_tools.h"

namespace GameUI {
FIELDS_ON(UIRadio, UIInteractableComponent, FIELD_AS("styleNormal", styleNormal_),
          FIELD_AS("styleSelected", styleSelected_), FIELD_AS("selected", selected_), FIELD_AS("key", Key),
          FIELD_AS("value", Value), FIELD_AS("sound", sound_), FIELD_AS("group", group_))
FIELDS_ON(UIRadioGroup, UIComponent, FIELD_AS("selectedDefalut", selectedDefault_))

void UIRadio::OnInit() {
    UIInteractableComponent::OnInit();
    if (group_) group_->Register(this);
}

void UIRadio::OnDispose() {
    UIInteractableComponent::OnDispose();
    if (group_) group_->UnRegister(this);
}

void UIRadio::OnShow() {
    UIInteractableComponent::OnShow();
    // selected_ may already be true from the settings, and Focus would then do nothing, so the
    // styles and the group are updated directly.
    if (selected_)
        SetSelected();
    else
        SetNormal();
}

// Leaves selected_ alone; Focus sets it before the call, so that a call back from the group stops
// there.
void UIRadio::SetSelected() {
    if (styleSelected_) styleSelected_->SetActive(true);
    if (styleNormal_) styleNormal_->SetActive(false);
    if (group_) group_->SelectRadio(*this);
}

void UIRadio::SetNormal() {
    if (styleNormal_) styleNormal_->SetActive(true);
    if (styleSelected_) styleSelected_->SetActive(false);
}

void UIRadio::Focus() {
    if (!std::exchange(selected_, true)) SetSelected();
}

void UIRadio::Blur() {
    if (std::exchange(selected_, false)) SetNormal();
}

void UIRadio::SetUIRadioValue() {
    if (const auto* const panel = UIToolsOld::GetNextParentComponent<UIPanel>(Owner()))
        Value = panel->Name() + Name();
}

bool UIRadio::OnUITouchDown(const Gesture&) {
    if (!Visiable()) return false;
    isDragged_ = false;
    return true;
}

bool UIRadio::OnUIDrag(const Gesture& gesture) {
    if (!Visiable()) return false;
    // The latest position counts: a finger that returns to the hot area can still select. Without
    // a hot area, any drag prevents it.
    isDragged_ = !HotArea() || !HotArea()->IsPressedBy(gesture);
    return true;
}

bool UIRadio::OnUITouchUp(const Gesture&) {
    if (!Visiable() || std::exchange(isDragged_, false)) return false;
    // The touch is used up, but a radio that is already selected sends no event and plays no
    // sound.
    if (selected_) return true;
    Focus();
    NoviceHelper::SetNoviceEvent(BehaviorEventDef::ButtonEvent, Key);
    if (!sound_.empty()) WwiseHelper::PostUISoundEvent(sound_);
    return true;
}

UIRadio* UIRadioGroup::operator[](std::string_view key) const {
    for (const Ref<UIRadio>& radio : radios_)
        if (radio && radio->Key == key) return radio.get();
    return nullptr;
}

void UIRadioGroup::Register(UIRadio* radio) {
    if (!radio) return;
    radios_.emplace_back(radio);
    OnReRegister(*radio);
}

void UIRadioGroup::UnRegister(UIRadio* radio) {
    if (!radio) return;
    std::erase_if(radios_, [&](const auto& r) { return r.get() == radio; });
    OnUnRegister(*radio);
}

void UIRadioGroup::SetSelectedRadio(UIRadio& radio) {
    if (&radio == selectedRadio_.get()) return;
    // Recorded before Focus, which comes back here through SelectRadio. In the opposite order,
    // that inner call would not return early and OnSelected would run twice for one choice.
    selectedRadio_ = &radio;
    radio.Focus();
    OnSelected(radio);
}

// Listeners may select another radio, or destroy radios.
void UIRadioGroup::SelectRadio(UIRadio& chosen) {
    // An index checked against the current size survives changes to the list, and the Ref keeps
    // the radio alive during the call.
    for (std::size_t i = 0; i < radios_.size(); ++i)
        if (const Ref<UIRadio> radio = radios_[i]; radio.get() == &chosen)
            SetSelectedRadio(chosen);
        else if (radio)
            radio->Blur();
}

// Compares with Key. If several radios share it, the first is selected and the others are blurred.
void UIRadioGroup::SelectRadio(std::string_view name) {
    bool found = false;
    for (std::size_t i = 0; i < radios_.size(); ++i) {
        const Ref<UIRadio> radio = radios_[i];
        if (!radio) continue;
        if (found || radio->Key != name) {
            radio->Blur();
            continue;
        }
        found = true;
        SetSelectedRadio(*radio);
    }
}

void UIRadioGroup::SelectRadio(int index) {
    if (index >= 0 && index < Count()) SetSelectedRadio(*Ref<UIRadio>(radios_[index]));
}

void UIRadioGroup::ShowMenu(bool visible) {
    for (std::size_t i = 0; i < radios_.size(); ++i)
        if (const Ref<UIRadio> radio = radios_[i]) radio->SetActive(visible);
}

// The first selected radio wins and further ones are blurred. With none selected, selectedDefault_
// gives the first in the list. The loop runs over a copy, as Blur may lead to changes in radios_.
UIRadio* UIRadioGroup::FindSelectedRadio() {
    UIRadio* found = nullptr;
    for (const Ref<UIRadio>& radio : std::vector(radios_)) {
        if (!radio || !radio->Selected()) continue;
        if (found)
            radio->Blur();
        else
            found = radio.get();
    }
    return !found && selectedDefault_ && !radios_.empty() ? radios_[0].get() : found;
}

void UIRadioGroup::OnShow() {
    UIComponent::OnShow();
    // A group that is shown again keeps its earlier choice.
    if (selectedRadio_) return;
    if (const Ref<UIRadio> radio = FindSelectedRadio()) SetSelectedRadio(*radio);
}

void UIRadioGroup::OnDispose() {
    UIComponent::OnDispose();
    radios_.clear();
}

void UIRadioGroup::AddRegisterListener(const Listener& listener) {
    onRegister_.Add(listener);
    // A late listener is also told of the radios that joined before it, so the order of setup does
    // not matter.
    for (const Ref<UIRadio>& radio : std::vector(radios_))
        if (radio) listener(*radio);
}

void UIRadioGroup::AddSelectedListener(const Listener& listener) {
    onSelected_.Add(listener);
    if (const Ref<UIRadio> radio = selectedRadio_.get()) listener(*radio);
}
}   // namespace GameUI
