#pragma once
#include "core/ui/forms/ui_input_field.h"

// Argument of the event UI_InputField: what was typed into the phone's own text box.
struct UIInputFieldArgs {
    enum class InputFieldAction { Cancel, Done, Change } Action;
    std::string Text;
};

namespace GameUI {
// Lets players type into the phone's own text box. The field only shows that text, as far as it fits.
class UIInputFieldAndroid final : public IUIInputFieldImpl, public IUISelectable {
public:
    void Init(UIInputField& context) override { context_ = &context; }
    void OnStart() override;
    void OnHide() override { UnFocus(); }
    void OnBeSelected() override;
    void OnDeSelected() override { UnFocus(); }

    void SetText(const std::string& text) override;
    void SetHint(const std::string& hint) override;
    void SetMode(InputFieldMode mode) override;
    void SetLengthLimit(int limit) override;
    void SetFilters(InputFieldFilter filters) override;

private:
    void UnFocus();
    void OnInput(const UIInputFieldArgs& input);
    UIInputField* context_ = nullptr;   // the field that it belongs to
};

class UIInputFieldCommHelper : public TSingleton<UIInputFieldCommHelper> {
public:
    // Shows a text in the field's label, or the hint if there is none.
    void ShowText(UIInputField& field, const std::string& text);

private:
    TextGenerator txtGenerator_;
};
}   // namespace GameUI
