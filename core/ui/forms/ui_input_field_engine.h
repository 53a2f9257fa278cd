#pragma once
#include "core/ui/forms/ui_input_field.h"

namespace GameUI {
// Edits the text in place, with a caret, a selection, the usual keys and the clipboard. On devices with an
// on-screen keyboard, it takes over the text typed there.
//
// If the text is too long for its label, the label shows a window of it that moves with the caret. Positions
// count UTF-16 units of the text; "internal" ones also include text that an input method is composing.
class UIInputFieldEngine final : public IUIInputFieldImpl,
                                 public IUISelectable,
                                 public IUITouchDownEvent,
                                 public IUITouchUpEvent,
                                 public IUIDragEvent,
                                 public IUIClickEvent {
public:
    // Returns the character to insert at `charIndex` instead of `addedChar`; 0: none.
    using OnValidateInput = char16_t (*)(const std::u16string& text, int charIndex, char16_t addedChar);
    OnValidateInput onValidateInput = nullptr;
    bool readOnly = false;
    int keyboardType = 0;           // type of the on-screen keyboard
    bool hideMobileInput = false;   // hides the edit line of the on-screen keyboard

    bool isFocused() const { return allowInput_; }
    bool wasCanceled() const { return wasCanceled_; }
    const std::u16string& text() const { return text_; }
    char16_t asteriskChar() const { return asteriskChar_; }

    float caretBlinkRate() const { return caretBlinkRate_; }   // per second; 0: it doesn't blink
    float caretWidth() const { return caretWidth_; }
    Color caretColor() const { return customCaretColor_ ? caretColor_ : TextComponent().color(); }
    const Color& selectionColor() const { return selectionColor_; }

    // The caret's position; a selection extends from the anchor to it. Can't be changed while text is being
    // composed.
    int caretPosition() const { return FocusInternal(); }
    void SetCaretPosition(int position);
    void SetSelectionAnchorPosition(int position);
    void SetSelectionFocusPosition(int position);

    void ActivateInputField();
    void Confirm();   // same as Return
    void DeactivateInputField();
    void SelectAll();
    void MoveTextStart(bool shift);
    void MoveTextEnd(bool shift);
    void Append(const std::u16string& input);
    void ForceLabelUpdate() { UpdateLabel(); }

    void Init(UIInputField& context) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void SetText(const std::string& text) override;
    void SetHint(const std::string& hint) override { context_->HintLabel().SetText(hint); }
    void SetFilters(InputFieldFilter filters) override;
    void OnBeSelected() override { ActivateInputField(); }
    void OnDeSelected() override { DeactivateInputField(); }
    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIDrag(const Gesture& gesture) override;
    bool OnUIClick(const Gesture& gesture) override;   // a double click selects a word

private:
    class Caret;
    UIText& TextComponent() const { return context_->TextLabel(); }
    static ScreenKeyboard* Keyboard() { return Engine::Get().Input().screenKeyboard; }
    bool KeyboardOpen() const { return Keyboard() && Keyboard()->GetState() == ScreenKeyboard::State::Open; }
    int Length() const { return int(text_.size()); }
    std::u16string Composition() const;

    // Editing.
    void SetText(std::u16string text);
    char16_t Validate(int charIndex, char16_t c) const;
    std::size_t Limit() const;
    void CutToLimit(std::u16string& text) const;
    void Report();
    bool IsTypeable(char16_t c) const;
    void Insert(std::u16string added);
    void TypeText(const std::string& text);
    void Backspace(bool byWord);
    void ForwardSpace(bool byWord);
    void Delete();
    std::u16string GetSelectedString() const;
    void Copy() const;
    enum class EditState { Continue, Finish };
    EditState KeyPressed(const KeyPress& press);
    void OnUpdateSelected();
    void ActivateInputFieldInternal();
    void FollowKeyboard();

    // Positions.
    int AnchorInternal() const { return anchor_ + int(Composition().size()); }
    int FocusInternal() const { return focus_ + int(Composition().size()); }
    bool hasSelection() const { return anchor_ != focus_; }
    int ClampPos(int position) const { return std::clamp(position, 0, Length()); }
    void MoveTo(int position, bool shift);   // with shift, moves only one end of the selection
    int Next(int position) const;            // never between the two units of a character
    int Previous(int position) const;
    int FindNextWordBegin() const;
    int FindPrevWordBegin() const;
    void MoveLeft(bool shift, bool byWord);
    void MoveRight(bool shift, bool byWord);
    void MoveUp(bool shift);
    void MoveDown(bool shift);
    int LineUpCharacterPosition(int position) const;
    int LineDownCharacterPosition(int position) const;

    // Display.
    template <class T> void Change(T& field, const T& value) {
        if (value == field) return;
        field = value;
        MarkGeometryAsDirty();
    }

    void UpdateLabel();
    void AlignCaret();   // moves it to the label
    void MarkGeometryAsDirty();
    void SetDrawRangeToContainCaretPosition(int caret);
    void FitLines(int caret);
    void FitCharacters(int caret);
    void SetCaretVisible();
    void Blink();
    void OnFillVBO(VertexBuilder& mesh);
    void GenerateCaret(VertexBuilder& mesh, const Vector2& offset);
    void GenerateHighlight(VertexBuilder& mesh, const Vector2& offset);
    void PlaceCandidates(const Vector2& point) const;   // of an input method; the point is the label's
    const TextGenerator& LabelLayout();
    bool MayDrag() const;
    std::optional<Vector2> LocalPoint(const Vector2& screenPoint) const;
    int GetCharacterIndexFromPosition(const Vector2& point);
    void ScrollWhileDragging();

    UIInputField* context_ = nullptr;   // the field that it belongs to
    std::u16string text_, originalText_, shownComposition_;
    int anchor_ = 0, focus_ = 0;
    bool allowInput_ = false, shouldActivateNextUpdate_ = false, wasCanceled_ = false;
    char16_t asteriskChar_ = u'*';

    Weak<Caret> caret_;
    TextGenerator inputTextCache_, labelLayout_;   // for the whole text, and for what the label shows
    int drawStart_ = 0, drawEnd_ = 0;              // the part that the label shows
    bool preventFontCallback_ = false;             // the label is being updated
    Color caretColor_{50 / 255.f, 50 / 255.f, 50 / 255.f, 1},
        selectionColor_{168 / 255.f, 206 / 255.f, 255 / 255.f, 192 / 255.f};
    bool customCaretColor_ = false;
    float caretBlinkRate_ = 0.85f, caretWidth_ = 1.6f;
    bool caretVisible_ = false;
    double blinkStartTime_ = 0;

    bool updateDrag_ = false, dragPositionOutOfBounds_ = false;
    std::optional<Vector2> dragOut_;   // where the finger left the label
    double nextScrollAt_ = 0;
};
}   // namespace GameUI
