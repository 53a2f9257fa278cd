/*
 * Changes text_ from two sources: key presses, handled in OnUpdate, and the on-screen keyboard,
 * whose whole text OnLateUpdate takes over. Selecting an inactive field only sets a flag; the next
 * OnLateUpdate activates it, and allowInput_ stays true until DeactivateInputField. Added text
 * passes the filter and the length limit, Report then tells the field, and UpdateLabel refreshes
 * the display. anchor_ and focus_ are the two ends of the selection, equal if nothing is selected,
 * and must stay within text_.
 */
#include "core/ui/forms/ui_input_field_engine.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/forms/filter_emoji.h"
#include "core/ui/forms/ui_hotkey.h"

// This file contains the text, the keys that change it, and the movement of the caret. The display is in
// ui_input_field_engine_display.cpp.
namespace GameUI {
namespace {
constexpr std::u16string_view kSeparators = u" .,\t\r\n";
constexpr char16_t endOfText = 3;
bool IsHighSurrogate(char16_t c) { return c >= 0xD800 && c < 0xDC00; }
bool IsLowSurrogate(char16_t c) { return c >= 0xDC00 && c < 0xE000; }

void Cut(std::u16string& text, std::size_t length) {   // doesn't split a character of two units
    // The length must not exceed the text's size, or resize would append zero characters. A letter
    // and an emoji of two units, cut to 2, leave just the letter.
    text.resize(length);
    if (!text.empty() && IsHighSurrogate(text.back())) text.pop_back();
}

#ifdef __APPLE__
bool HasCommand(const KeyPress& press) { return press.command; }
#else
bool HasCommand(const KeyPress& press) { return press.control; }
#endif
}   // namespace

std::u16string UIInputFieldEngine::Composition() const {
    // The input is shared by all fields, so an inactive one must not count the composed text as
    // its own.
    return allowInput_ ? ToUtf16(Engine::Get().Input().Composition()) : std::u16string();
}

void UIInputFieldEngine::SetFilters(InputFieldFilter filters) {
    onValidateInput = filters == InputFieldFilter::Emoji ? &FilterEmoji::OnValidateInput : nullptr;
}

void UIInputFieldEngine::Report() {
    const Ref<UIInputField> field = context_;   // its listener may close the panel
    field->OnEditChange(ToUtf8(text_));
}

char16_t UIInputFieldEngine::Validate(int charIndex, char16_t c) const {
    return onValidateInput ? onValidateInput(text_, charIndex, c) : c;
}

std::size_t UIInputFieldEngine::Limit() const {
    constexpr int maxLength = 5000;   // more than any text needs
    return context_->LengthLimit() > 0 ? context_->LengthLimit() : maxLength;
}

void UIInputFieldEngine::CutToLimit(std::u16string& text) const {
    if (text.size() > Limit()) Cut(text, Limit());
}

void UIInputFieldEngine::SetText(const std::string& text) {
    SetText(ToUtf16(text));
    UpdateLabel();
}

void UIInputFieldEngine::SetText(std::u16string text) {
    if (text == text_) return;
    // Line breaks and tabs go before the limit is applied, so they use up no room: with a limit of
    // 3, "a\nbc" becomes "abc".
    if (!context_->MultiLine()) std::erase_if(text, [](char16_t c) { return c == u'\n' || c == u'\t'; });
    CutToLimit(text);
    // This has to be read while text_ still holds the old text, because Length() changes with it.
    const bool atEnd = allowInput_ && anchor_ == Length(),
               isAllSelected = atEnd && focus_ == 0 && hasSelection(),
               isCaretAtEnd = atEnd && !hasSelection();
    // The text is rebuilt one unit at a time, so the filter sees what has been accepted so far and
    // the index where the next unit goes.
    text_.clear();
    for (const char16_t c : text)
        if (const char16_t valid = Validate(Length(), c)) text_ += valid;
    // Without this, FollowKeyboard would find the keyboard's old text and copy it back.
    if (KeyboardOpen()) Keyboard()->SetText(ToUtf8(text_));
    if (isAllSelected)
        SelectAll();
    else if (isCaretAtEnd || anchor_ > Length())
        anchor_ = focus_ = Length();
    else
        focus_ = ClampPos(focus_);
    // A text set during editing becomes the one that Escape restores.
    if (allowInput_) originalText_ = text_;
    Report();
    UpdateLabel();
}

void UIInputFieldEngine::ActivateInputField() {
    if (!TextComponent().font() || !context_->Visiable() || !context_->Interactable()) return;
    // An active field whose on-screen keyboard has closed opens it again right away. The flag set
    // below is then dropped by OnLateUpdate, since the field is already active.
    if (allowInput_ && Keyboard() && !KeyboardOpen()) ActivateInputFieldInternal();
    shouldActivateNextUpdate_ = true;
}

void UIInputFieldEngine::ActivateInputFieldInternal() {
    UISelectableManager& selected = UISelectableManager::Instance();
    // allowInput_ is still false here, so if this leads to OnBeSelected, that only sets the flag
    // and doesn't activate the field a second time.
    if (selected.Current() != context_->HotArea()) selected.SetCurrent(context_->HotArea());
    if (ScreenKeyboard* const keyboard = Keyboard()) {
        keyboard->HideEditLine(hideMobileInput);
        keyboard->Open(ToUtf8(text_), {.type = keyboardType,
                                       .multiline = context_->MultiLine(),
                                       .secure = context_->Mode() == InputFieldMode::Password});
        anchor_ = focus_ = Length();
    } else {
        Engine::Get().Input().ShowKeyboard(true);
        // A chat line continues at its end, another single line is selected whole so that the next
        // key replaces it, and a text of several lines keeps its caret.
        if (IsChatField(context_->Owner()))
            anchor_ = focus_ = Length();
        else if (!context_->MultiLine())
            SelectAll();   // if there are several lines, the next key doesn't replace the text
    }
    allowInput_ = context_->Focus = true;
    wasCanceled_ = false;
    originalText_ = text_;
    SetCaretVisible();
    UpdateLabel();
}

void UIInputFieldEngine::Confirm() {
    const Ref<UIInputField> field = context_;
    // The finish listener runs inside DeactivateInputField, so Confirmed is valid just during that
    // call. wasCanceled_ must be set before, as Escape does.
    field->Confirmed = !wasCanceled_;
    DeactivateInputField();
    field->Confirmed = false;
}

void UIInputFieldEngine::DeactivateInputField() {
    // This also drops an activation that is still waiting, so a field that is selected and
    // deselected before the next OnLateUpdate stays inactive.
    shouldActivateNextUpdate_ = false;
    if (!allowInput_) return;
    const Ref<UIInputField> field = context_;
    // The player sees it in the field, and may have clicked the button that sends the text.
    const std::string composition = wasCanceled_ ? "" : Engine::Get().Input().Composition();
    // From here on Composition() is empty, so TypeText inserts at the plain caret position. It
    // must run before the caret is reset below, or the text would land at the start. A nested
    // DeactivateInputField now returns early.
    allowInput_ = field->Focus = false;
    TypeText(composition);
    UISelectableManager& selected = UISelectableManager::Instance();
    if (selected.Current() == field->HotArea()) selected.SetCurrent(nullptr);
    field->HintLabel().SetActive(text_.empty());
    if (field->Interactable()) {
        // In a chat, Escape throws the whole line away, also what was written before the last click.
        if (wasCanceled_) SetText(IsChatField(field->Owner()) ? std::u16string() : originalText_);
        if (ScreenKeyboard* const keyboard = Keyboard()) keyboard->Close();
        anchor_ = focus_ = 0;
        // Comes after the text has been restored and the caret reset, so the finish listener sees
        // the final state.
        field->OnEndEdit(ToUtf8(text_));
    }
    Input& input = Engine::Get().Input();
    input.ShowKeyboard(false);
    input.PostComposition("");   // from now on, nobody says how the last one ends
    UpdateLabel();
}

void UIInputFieldEngine::OnLateUpdate() {
    if (std::exchange(shouldActivateNextUpdate_, false) && !allowInput_) return ActivateInputFieldInternal();
    if (Keyboard() && allowInput_) FollowKeyboard();
}

void UIInputFieldEngine::FollowKeyboard() {
    using State = ScreenKeyboard::State;
    ScreenKeyboard& keyboard = *Keyboard();
    const State state = keyboard.GetState();
    if (const std::u16string typed = ToUtf16(keyboard.Text()); typed != text_) {
        if (readOnly) {
            keyboard.SetText(ToUtf8(text_));
        } else {
            text_.clear();
            for (char16_t c : typed) {
                // Both units count as a line break, so either one finishes a single line.
                if (c == u'\r' || c == endOfText) c = u'\n';
                c = Validate(Length(), c);
                // Only what precedes the break is kept: "ab\ncd" gives "ab". The field receives it
                // through OnEndEdit, so Report isn't needed.
                if (c == u'\n' && !context_->MultiLine()) {   // this finishes a single line
                    keyboard.SetText(ToUtf8(text_));
                    return Confirm();
                }
                if (c) text_ += c;
            }
            CutToLimit(text_);
            anchor_ = focus_ = Length();
            // If the filter or the limit changed the text, the keyboard must get the result;
            // otherwise the two would differ again in the next frame and be reported again.
            if (text_ != typed) keyboard.SetText(ToUtf8(text_));
            Report();
            UpdateLabel();
        }
    }
    // The text is taken over before the state is looked at, so what was typed just before Done
    // isn't lost.
    if (state == State::Open) return;
    wasCanceled_ = state == State::Cancelled;
    if (state == State::Done)
        Confirm();
    else
        DeactivateInputField();
}

void UIInputFieldEngine::OnUpdate() {
    if (!allowInput_) return;
    OnUpdateSelected();
    Blink();
    ScrollWhileDragging();
}

void UIInputFieldEngine::OnUpdateSelected() {
    // A listener called for a key may dispose of the field, which releases this object.
    const Ref<UIInputFieldEngine> alive = this;
    const std::vector<KeyPress>& presses = Engine::Get().Input().Presses();
    // allowInput_ is checked before each press, because a listener may end the editing between two
    // of them; the remaining presses are then ignored.
    for (std::size_t i = 0; i < presses.size() && allowInput_; ++i)
        if (KeyPressed(presses[i]) == EditState::Finish) return Confirm();
    if (allowInput_ && (!presses.empty() || Composition() != shownComposition_)) UpdateLabel();
}

UIInputFieldEngine::EditState UIInputFieldEngine::KeyPressed(const KeyPress& press) {
    using enum EditState;
    const bool shift = press.shift, command = HasCommand(press), multiLine = context_->MultiLine();
    const std::string& key = press.key;
    const bool isEscape = key == "escape";
    // In a field with several lines, Return passes this test and adds a line break further down,
    // while Escape finishes either kind.
    if (isEscape || (!multiLine && (key == "return" || key == "keypad enter"))) {
        if (!UIKeyboard::IsReachable(*context_)) return Continue;   // the key is for what covers the field
        wasCanceled_ = isEscape;
        return Finish;
    }
    if (key.empty()) {
        const bool opensConsole = DefineConfigMgr::SupportPM && press.text == "`";
        if (!opensConsole) TypeText(press.text);
    } else if (key == "backspace") {
        Backspace(command);
    } else if (key == "delete") {
        ForwardSpace(command);
    } else if (key == "return" || key == "keypad enter") {
        Append(u"\n");
    } else if (key == "tab") {
        if (multiLine) Append(u"\t");
    } else if (key == "up") {
        MoveUp(shift);
    } else if (key == "down") {
        MoveDown(shift);
    } else if (key == "left") {
        MoveLeft(shift, command);
    } else if (key == "right") {
        MoveRight(shift, command);
    } else if (key == "home") {
        MoveTextStart(shift);
    } else if (key == "end") {
        MoveTextEnd(shift);
    } else if (command && !shift && !press.alt) {
        if (key == "a") SelectAll();
        if (key == "c" || key == "x") Copy();
        if (key == "v") Append(ToUtf16(Engine::Get().Input().GetClipboard()));
        // Delete doesn't report the change, so cutting does it here.
        if (key == "x" && !readOnly && hasSelection()) {
            Delete();
            Report();
        }
    }
    return Continue;
}

// Passwords are never copied to the clipboard.
void UIInputFieldEngine::Copy() const {
    if (hasSelection() && context_->Mode() != InputFieldMode::Password)
        Engine::Get().Input().SetClipboard(ToUtf8(GetSelectedString()));
}

// Ignores characters that the label can't show.
void UIInputFieldEngine::TypeText(const std::string& text) {
    for (std::string_view rest = text; !rest.empty();) {
        const std::string_view before = rest;
        const char32_t c = TakeCharacter(rest);
        const bool valid = c == u'\t' || c == u'\n' ? context_->MultiLine()
                                                    : c != 127 && TextComponent().font()->HasGlyph(c);
        if (!valid) continue;
        // TakeCharacter shortens `rest`, so the difference in size is the character's length in
        // bytes. For "éa" it is 3 - 1 = 2. Passing whole characters keeps both units of a pair
        // together in Append.
        Append(ToUtf16(before.substr(0, before.size() - rest.size())));
    }
}

bool UIInputFieldEngine::IsTypeable(char16_t c) const {
    if (c < u' ') return context_->MultiLine() && (c == u'\t' || c == u'\n');
    // Whole numbers take only digits, so a minus sign is dropped as well.
    return context_->Mode() != InputFieldMode::IntegerNumber || (c >= u'0' && c <= u'9');
}

void UIInputFieldEngine::Append(const std::u16string& input) {
    // With an on-screen keyboard, FollowKeyboard brings the typed text, so keys and pasted text
    // are ignored here.
    if (readOnly || Keyboard()) return;
    std::u16string added;
    for (const char16_t c : input)
        if (const char16_t valid = IsTypeable(c) ? Validate(FocusInternal(), c) : u'\0') added += valid;
    // Insert deletes the selection first, so it must not run if no character was accepted.
    if (!added.empty()) Insert(std::move(added));
}

void UIInputFieldEngine::Insert(std::u16string added) {
    // The selection goes first, so its room can be used again: with a limit of 5 and "bcd"
    // selected in "abcde", three units fit.
    Delete();
    // The text may already be longer than a limit that was lowered later; std::min then gives a
    // room of 0 instead of an unsigned wrap-around.
    const std::size_t room = Limit() - std::min(Limit(), text_.size());
    if (added.size() > room) Cut(added, room);
    if (added.empty()) return;
    text_.insert(anchor_, added);
    anchor_ = focus_ = anchor_ + int(added.size());
    Report();
}

void UIInputFieldEngine::Delete() {
    if (readOnly || !hasSelection()) return;
    // The selection can run either way; after SelectAll, anchor_ is the larger end.
    const auto [first, last] = std::minmax({anchor_, focus_});
    text_.erase(first, last - first);
    anchor_ = focus_ = first;
}

void UIInputFieldEngine::Backspace(bool byWord) {
    if (readOnly) return;
    // Without a selection, the character or word before the caret is selected and then deleted
    // like any other. At the start nothing gets selected, so nothing is reported.
    if (!hasSelection()) focus_ = byWord ? FindPrevWordBegin() : Previous(focus_);
    if (!hasSelection()) return;
    Delete();
    Report();
}

void UIInputFieldEngine::ForwardSpace(bool byWord) {
    if (readOnly) return;
    if (!hasSelection()) focus_ = byWord ? FindNextWordBegin() : Next(focus_);
    if (!hasSelection()) return;
    Delete();
    Report();
}

std::u16string UIInputFieldEngine::GetSelectedString() const {
    const auto [first, last] = std::minmax({anchor_, focus_});
    return text_.substr(first, last - first);
}

void UIInputFieldEngine::SetCaretPosition(int position) {
    SetSelectionAnchorPosition(position);
    SetSelectionFocusPosition(position);
}

void UIInputFieldEngine::SetSelectionAnchorPosition(int position) {
    if (Composition().empty()) anchor_ = ClampPos(position);
}

void UIInputFieldEngine::SetSelectionFocusPosition(int position) {
    if (Composition().empty()) focus_ = ClampPos(position);
}

void UIInputFieldEngine::MoveTo(int position, bool shift) {
    focus_ = ClampPos(position);
    if (!shift) anchor_ = focus_;
}

int UIInputFieldEngine::Next(int position) const {
    // In a text of "a", an emoji of two units and "b", Next(1) is 3 and Previous(3) is 1.
    const bool isPair =
        position + 1 < Length() && IsHighSurrogate(text_[position]) && IsLowSurrogate(text_[position + 1]);
    return ClampPos(position + (isPair ? 2 : 1));
}

int UIInputFieldEngine::Previous(int position) const {
    const bool isPair =
        position > 1 && IsLowSurrogate(text_[position - 1]) && IsHighSurrogate(text_[position - 2]);
    return ClampPos(position - (isPair ? 2 : 1));
}

int UIInputFieldEngine::FindNextWordBegin() const {
    if (focus_ + 1 >= Length()) return Length();
    // The search starts one unit after the caret and ends behind the separator: in "ab cd", 0
    // leads to 3, and 3 leads to the end, 5.
    const std::size_t separator = text_.find_first_of(kSeparators, std::size_t(focus_) + 1);
    return separator == text_.npos ? Length() : int(separator) + 1;
}

int UIInputFieldEngine::FindPrevWordBegin() const {
    if (focus_ < 2) return 0;
    // Starting two units back skips a separator right before the caret: in "ab cd", 5 leads to 3,
    // and 3 leads to 0 instead of staying.
    const std::size_t separator = text_.find_last_of(kSeparators, std::size_t(focus_) - 2);
    return separator == text_.npos ? 0 : int(separator) + 1;
}

void UIInputFieldEngine::MoveLeft(bool shift, bool byWord) {
    // The first press only collapses the selection to its left end; the caret doesn't move beyond
    // it.
    if (hasSelection() && !shift) return MoveTo(std::min(anchor_, focus_), false);
    MoveTo(byWord ? FindPrevWordBegin() : Previous(focus_), shift);
}

void UIInputFieldEngine::MoveRight(bool shift, bool byWord) {
    if (hasSelection() && !shift) return MoveTo(std::max(anchor_, focus_), false);
    MoveTo(byWord ? FindNextWordBegin() : Next(focus_), shift);
}

void UIInputFieldEngine::MoveUp(bool shift) {
    // Unlike MoveLeft, this collapses the selection and then still moves on from there. In a
    // single line, up leads to the start and down to the end.
    if (hasSelection() && !shift) MoveTo(std::min(anchor_, focus_), false);
    MoveTo(context_->MultiLine() ? LineUpCharacterPosition(focus_) : 0, shift);
}

void UIInputFieldEngine::MoveDown(bool shift) {
    if (hasSelection() && !shift) MoveTo(std::max(anchor_, focus_), false);
    MoveTo(context_->MultiLine() ? LineDownCharacterPosition(focus_) : Length(), shift);
}

void UIInputFieldEngine::MoveTextStart(bool shift) {
    MoveTo(0, shift);
    // Keys refresh the label in OnUpdateSelected, but this method can also be called from outside,
    // where nothing else would.
    UpdateLabel();
}

void UIInputFieldEngine::MoveTextEnd(bool shift) {
    MoveTo(Length(), shift);
    UpdateLabel();
}

bool UIInputFieldEngine::OnUIClick(const Gesture& gesture) {
    if (gesture.taps != 2 || !allowInput_ || Keyboard()) return false;
    // Looks for the separators on both sides of the caret: in "ab cd" with the caret at 4, the
    // selection runs from 3 to 5. At 0 there is nothing before it, and caret - 1 would wrap
    // around.
    const auto caret = std::size_t(focus_), end = text_.find_first_of(kSeparators, caret),
               before = caret > 0 ? text_.find_last_of(kSeparators, caret - 1) : text_.npos;
    anchor_ = before == text_.npos ? 0 : int(before) + 1;
    focus_ = end == text_.npos ? Length() : int(end);
    UpdateLabel();
    return true;
}

void UIInputFieldEngine::SelectAll() {
    // SetText recognises a full selection by exactly these positions, so the direction must match
    // there.
    anchor_ = Length();
    focus_ = 0;
}
}   // namespace GameUI
