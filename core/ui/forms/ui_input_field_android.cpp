/*
 * Sends a field's values to the phone's own text box and shows what comes back in the field's
 * labels. Selecting the field registers for UI_InputField and, except in a replay, opens the box;
 * the events then update the field and its listeners. Done, Cancel, deselecting and hiding lead to
 * UnFocus. The field's Focus flag tells whether the event listener is registered, which keeps
 * adding and removing it in pairs.
 */
#include "core/ui/forms/ui_input_field_android.h"
#include "core/app/ports.h"
#include "core/events/game_event_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/events.h"

namespace GameUI {
namespace {
TextEntryBox& Box() { return *Engine::Get().Input().entryBox; }
}   // namespace

void UIInputFieldAndroid::OnStart() {
    UIInputFieldCommHelper::Instance().ShowText(*context_, context_->Text());
}

void UIInputFieldAndroid::SetText(const std::string& text) {
    Box().SetText(text);
    UIInputFieldCommHelper::Instance().ShowText(*context_, text);
}

void UIInputFieldAndroid::SetHint(const std::string& hint) {
    Box().SetHint(hint);
    context_->HintLabel().SetText(hint);
}

void UIInputFieldAndroid::SetMode(InputFieldMode mode) { Box().SetMode(int(mode)); }
void UIInputFieldAndroid::SetLengthLimit(int limit) { Box().SetLengthLimit(limit); }
void UIInputFieldAndroid::SetFilters(InputFieldFilter filters) { Box().SetFilters(int(filters)); }

void UIInputFieldAndroid::OnBeSelected() {
    if (std::exchange(context_->Focus, true)) return;
    GameEventManager::Instance().AddEventListener(LevelEventDefine::UI_InputField,
                                                  bind<&UIInputFieldAndroid::OnInput>(this));
    // A replay enters its texts by itself.
    if (DefineConfigMgr::SupportRecord && Ports::RecordInfoManager::IsPlay()) return;
    // All fields write to this one box, so it may still hold another field's values; they are
    // replaced before the box opens.
    TextEntryBox& box = Box();
    box.SetLengthLimit(context_->LengthLimit());
    box.SetMode(int(context_->Mode()));
    box.SetText(context_->Text());
    box.SetHint(context_->Hint());
    box.Request();
}

void UIInputFieldAndroid::UnFocus() {
    // Focus is cleared before anything else, so a nested call returns at once, for example if
    // SetCurrent(nullptr) below leads to OnDeSelected.
    if (!std::exchange(context_->Focus, false)) return;
    GameEventManager::Instance().RemoveEventListener(LevelEventDefine::UI_InputField,
                                                     bind<&UIInputFieldAndroid::OnInput>(this));
    Box().Cancel();
    UISelectableManager& selected = UISelectableManager::Instance();
    // If another field has been selected meanwhile, its selection must stay.
    if (selected.Current() == context_->HotArea()) selected.SetCurrent(nullptr);
}

void UIInputFieldAndroid::OnInput(const UIInputFieldArgs& input) {
    using enum UIInputFieldArgs::InputFieldAction;
    const Ref<UIInputField> field = context_;   // its listeners may close the panel
    if (!field->Focus) return;
    switch (input.Action) {
    case Cancel:
        field->OnEditCancel(input.Text);
        UnFocus();
        break;
    case Change: field->OnEditChange(input.Text); break;
    case Done:
        field->Confirmed = true;
        field->OnEndEdit(input.Text);
        field->Confirmed = false;
        UnFocus();
        break;
    }
    if (field) UIInputFieldCommHelper::Instance().ShowText(*field, field->Text());
}

void UIInputFieldCommHelper::ShowText(UIInputField& field, const std::string& text) {
    UIText &label = field.TextLabel(), &hint = field.HintLabel();
    // A password gets one asterisk per UTF-16 unit, so a letter followed by an emoji of two units
    // shows three.
    std::string shown = field.Mode() == InputFieldMode::Password ? std::string(Utf16Length(text), '*') : text;
    if (!shown.empty() && !field.MultiLine()) {
        TextSettings settings = label.GetGenerationSettings(label.rectTransform().Size());
        settings.generateOutOfBounds = true;
        txtGenerator_.Populate(shown, settings);
        std::u16string units = ToUtf16(shown);
        std::size_t fittingUnits = 0;
        const std::size_t count = std::min(units.size(), std::size_t(txtGenerator_.VisibleCount()));
        // Adds up widths until the next character would no longer fit. With a width of 100 and
        // characters of 30, the sum reaches 120 at the fourth, so three stay.
        for (float width = 0; fittingUnits < count; ++fittingUnits) {
            width += txtGenerator_.Characters()[fittingUnits].width;
            if (width > txtGenerator_.Extents().w) break;
        }
        units.resize(fittingUnits);
        shown = ToUtf8(units);
    }
    label.SetText(shown);
    hint.SetText(field.Hint());
    label.SetActive(!shown.empty());
    hint.SetActive(shown.empty());
}
}   // namespace GameUI
