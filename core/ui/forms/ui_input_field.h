#pragma once
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/ui_interactable_component.h"

namespace GameUI {
class UIInputField;

enum class InputFieldMode : int { Normal, IntegerNumber, DecimalNumber, Password };
enum class InputFieldFilter : int { None, Emoji };   // what can't be typed
std::span<const EnumText> EnumTexts(InputFieldMode);
std::span<const EnumText> EnumTexts(InputFieldFilter);

// The way a field gets its text: UIInputFieldAndroid uses the phone's own text box, UIInputFieldEngine edits
// the text in place. If they also implement IUISelectable or touch events, they receive these, too.
class IUIInputFieldImpl : public Object {
public:
    virtual void Init(UIInputField& context) = 0;
    virtual void OnStart() {}
    virtual void OnEnd() {}
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void Dispose() {}

    // Called after the field has stored the value.
    virtual void SetText(const std::string& text) = 0;
    virtual void SetHint(const std::string& hint) = 0;
    virtual void SetMode(InputFieldMode) {}
    virtual void SetLengthLimit(int) {}
    virtual void SetMultiLine(bool) {}
    virtual void SetFilters(InputFieldFilter) {}
};

// A field for typing: names, passwords, chat lines, codes.
//
//     UIInputField AccountInput size=480,64 lengthLimit=32 Hint.key=Login.Account
//
//     Ctl<UIInputField> accountInput{this, "AccountInput"};   // accountInput->Text()
class UIInputField : public UIInteractableComponent, public IUIHaveEventProcessor {
public:
    HAS_FIELDS;
    using Listener = Callback<void(const std::string&)>;
    static Ref<UIInputField> Create();   // creates it from its template

    const std::string& Text() const { return text_; }
    void SetText(const std::string& text);
    const std::string& Hint() const { return hint_; }   // shown while the field is empty
    void SetHint(const std::string& hint);
    bool MultiLine() const { return multiLine_; }
    void SetMultiLine(bool multiLine);
    InputFieldMode Mode() const { return mode_; }
    void SetMode(InputFieldMode mode);
    int LengthLimit() const { return lengthLimit_; }   // in UTF-16 units; below 1: not set
    void SetLengthLimit(int limit);
    InputFieldFilter Filters() const { return filters_; }
    void SetFilters(InputFieldFilter filters);

    void SetFinishListener(const Listener& listener) { finishListener_ = listener; }
    // For the finish listener: true after Return or the keyboard's "done", false after leaving the field.
    bool Confirmed = false;
    void SetValueChangeListener(const Listener& listener) { changeListener_ = listener; }

    // The following is for its implementation.
    bool Focus = false;   // it is being edited
    UIText& TextLabel() const { return *uiText_; }
    UIText& HintLabel() const { return *uiHint_; }
    void OnEditChange(const std::string& text);
    void OnEndEdit(const std::string& text);
    void OnEditCancel(const std::string& text) { text_ = text; }

    IUIInputFieldImpl* Impl() const { return impl_.get(); }
    std::vector<Object*> EventProcessorEnumerator() override { return {impl_.get()}; }
    void OnUpdate(float elapse) override;
    void EveryFrameLate() override;

protected:
    void AddMissing() override;
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;
    void OnShow() override;
    void OnHide() override;
    void OnDispose() override;

private:
    Weak<UIText> uiText_, uiHint_;
    InputFieldMode mode_ = InputFieldMode::Normal;
    int lengthLimit_ = 0;
    InputFieldFilter filters_ = InputFieldFilter::Emoji;
    bool multiLine_ = false;
    Ref<IUIInputFieldImpl> impl_;
    Listener finishListener_, changeListener_;
    std::string hint_, text_;
};
}   // namespace GameUI
