/*
 * Selecting a radio opens the panel named by its value inside the content control, with the
 * parameters stored under the radio's key. A panel that is already open first goes through
 * InverseBack, and InverseFinish then hides it and reveals its successor. Registration keeps the
 * panel names distinct, and showing or hiding the tabs does the same to the current panel's view.
 */
#include "core/ui/lists/ui_tab.h"
#include "core/app/core_util.h"
#include "core/panels/ui_universe.h"

namespace GameUI {
FIELDS_ON(UITab, UIRadioGroup, FIELD_AS("content", content_))

// Two tabs can open panels of the same class; each gets its own.
void UITab::OnReRegister(UIRadio& radio) {
    UIRadioGroup::OnReRegister(radio);
    if (radio.Value.empty()) return;
    if (radioValueSet_.contains(radio.Value)) radio.Value = Format("${0}_Tab_{1}", radio.Value, radio.Key);
    radioValueSet_.insert(radio.Value);
}

void UITab::OnUnRegister(UIRadio& radio) {
    UIRadioGroup::OnUnRegister(radio);
    radioValueSet_.erase(radio.Value);
}

UIUniverse* UITab::Screen() const { return Core() ? dynamic_cast<UIUniverse*>(Core()->Context()) : nullptr; }

void UITab::OnSelected(UIRadio& radio) {
    UIRadioGroup::OnSelected(radio);
    UIUniverse* const screen = Screen();
    if (!radio.Selected() || radio.Value.empty() || !screen) return;
    const Ref<UIUniverse> last = currPanel_.get();
    // Starts hidden if another panel is still open. It must be stored before InverseBack, whose
    // callback activates currPanel_.
    currPanel_ = screen->ShowUI(radio.Value, content_ ? &content_->rectTransform() : nullptr,
                                parameters_[radio.Key], {.asyncView = true, .activeView = !last});
    if (last) last->InverseBack(bind<&UITab::InverseFinish>(this));
}

void UITab::InverseFinish(UIUniverse& left) {
    Screen()->HideUI(left.Name());
    if (currPanel_) currPanel_->SetViewActive(true);
}

void UITab::OnShow() {
    UIRadioGroup::OnShow();
    if (currPanel_) currPanel_->SetViewActive(true);
}

void UITab::OnHide() {
    UIRadioGroup::OnHide();
    if (currPanel_) currPanel_->SetViewActive(false);
}

void UITab::OnDispose() {
    UIRadioGroup::OnDispose();
    parameters_.clear();
    radioValueSet_.clear();
}
}   // namespace GameUI
