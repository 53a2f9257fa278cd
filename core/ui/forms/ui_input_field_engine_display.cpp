/*
 * Chooses the part of an edited text that fits the label, draws the caret or the selection behind
 * it, and turns touches into text positions. UpdateLabel lays out the whole text in
 * inputTextCache_, moves drawStart_ and drawEnd_ so that the caret is inside, and gives the label
 * that part. Drawing and touches use a second layout, made by LabelLayout from the shown part
 * alone, so their indices must be shifted by drawStart_ to become text positions. Caret and
 * selection are drawn when the caret's mesh is rebuilt, which MarkGeometryAsDirty asks for.
 */
#include "core/ui/forms/ui_input_field_engine.h"
#include "core/ui/ui_root.h"

// The display of a text that is being edited: the part of it that the label shows, the caret and the
// selection, and the touches that place them.
namespace GameUI {
// Drawn behind the label, but above the field's background.
class UIInputFieldEngine::Caret final : public UIGraphic {
public:
    // Weak, because the caret is a scene object of its own; once the engine is gone, its mesh
    // stays empty.
    Weak<UIInputFieldEngine> field;

protected:
    void OnPopulateMesh(VertexBuilder& mesh) override {
        mesh.Clear();
        if (field) field->OnFillVBO(mesh);
    }
};

namespace {
using Lines = std::vector<TextGenerator::Line>;
float Bottom(const TextGenerator::Line& line) { return line.top - line.height; }

int DetermineCharacterLine(const TextGenerator& layout, int position) {
    const Lines& lines = layout.Lines();
    int line = int(lines.size()) - 1;
    while (line > 0 && lines[line].first > position) --line;
    return std::max(line, 0);
}

int GetLineStartPosition(const TextGenerator& layout, int line) {
    const int last = int(layout.Lines().size()) - 1;
    return layout.Lines()[std::clamp(line, 0, last)].first;
}

int GetLineEndPosition(const TextGenerator& layout, int line) {
    line = std::max(line, 0);
    return line + 1 < int(layout.Lines().size()) ? layout.Lines()[line + 1].first - 1 : layout.VisibleCount();
}

float CursorX(const TextGenerator& layout, int position) { return layout.Characters()[position].x; }

// The first character of the line at or after `x`, or the end of the line.
int NearestInLine(const TextGenerator& layout, int line, float x) {
    const int end = GetLineEndPosition(layout, line);
    for (int i = GetLineStartPosition(layout, line); i < end; ++i)
        if (CursorX(layout, i) >= x) return i;
    return end;
}

void AddBox(VertexBuilder& mesh, const Vector2& min, const Vector2& max, const Vector2& offset,
            const Color& color) {
    mesh.AddQuad(min + offset, max + offset, color, {}, {});
}
}   // namespace

void UIInputFieldEngine::Init(UIInputField& context) {
    context_ = &context;
    UIText& label = TextComponent();
    SceneObject& parent = *label.Owner().Parent();
    Caret& caret = RectObject::Create("Caret", &parent).Add<Caret>();
    caret.field = this;
    caret_ = &caret;
    label.Parent()->AddChild(&caret, parent);
    // Taking the label's index puts the caret before the label among the siblings, and so behind
    // it on the screen.
    caret.Owner().SetSiblingIndex(label.Owner().SiblingIndex());
}

void UIInputFieldEngine::OnShow() {
    drawStart_ = 0;
    drawEnd_ = Length();
    TextComponent().OnDirtyVerts.Add(bind<&UIInputFieldEngine::MarkGeometryAsDirty>(this));
    TextComponent().OnDirtyVerts.Add(bind<&UIInputFieldEngine::UpdateLabel>(this));
    UpdateLabel();
}

void UIInputFieldEngine::OnHide() {
    DeactivateInputField();
    TextComponent().OnDirtyVerts.Remove(bind<&UIInputFieldEngine::MarkGeometryAsDirty>(this));
    TextComponent().OnDirtyVerts.Remove(bind<&UIInputFieldEngine::UpdateLabel>(this));
}

void UIInputFieldEngine::MarkGeometryAsDirty() {
    if (caret_) caret_->SetVerticesDirty();
}

void UIInputFieldEngine::UpdateLabel() {
    UIText& label = TextComponent();
    // The label calls this method through OnDirtyVerts, so changing the label below could start it
    // again. The flag breaks that circle and has to be cleared at the end.
    if (preventFontCallback_ || !label.font()) return;
    preventFontCallback_ = true;
    std::u16string shown = text_;
    shownComposition_ = Composition();
    shown.insert(ClampPos(anchor_), shownComposition_);
    // One mask character per UTF-16 unit keeps positions equal to those in the real text. It is
    // done before the layout, so that the mask's widths are measured.
    if (context_->Mode() == InputFieldMode::Password) shown.assign(shown.size(), asteriskChar_);
    context_->HintLabel().SetActive(shown.empty());
    // A field that is not being edited shows its text from the first letter, not from where the
    // caret had scrolled it.
    if (!allowInput_) {
        drawStart_ = 0;
        drawEnd_ = Length();
    }
    if (!shown.empty()) {
        TextSettings settings = label.GetGenerationSettings(label.rectTransform().Size());
        // Letters outside the label need positions too, since the range to show is chosen from
        // this layout.
        settings.generateOutOfBounds = true;
        inputTextCache_.Populate(ToUtf8(shown), settings);
        SetDrawRangeToContainCaretPosition(FocusInternal());
        const int end = std::clamp(drawEnd_, drawStart_, int(shown.size()));
        shown = shown.substr(drawStart_, end - drawStart_);
        SetCaretVisible();
    } else {
        drawStart_ = drawEnd_ = 0;
    }
    label.SetText(ToUtf8(shown));
    AlignCaret();
    MarkGeometryAsDirty();
    preventFontCallback_ = false;
}

// Caret and selection are computed in the label's coordinates, so both rectangles must match, or
// the boxes would be shifted against the letters.
void UIInputFieldEngine::AlignCaret() {
    if (!caret_) return;
    const RectObject& label = TextComponent().rectTransform();
    RectObject& caret = caret_->rectTransform();
    caret.SetAnchors(label.AnchorMin(), label.AnchorMax());
    caret.SetPivot(label.Pivot());
    caret.SetSizeDelta(label.SizeDelta());
    caret.SetAnchoredPosition(label.AnchoredPosition());
}

void UIInputFieldEngine::SetDrawRangeToContainCaretPosition(int caret) {
    if (inputTextCache_.Lines().empty()) return;
    if (context_->MultiLine())
        FitLines(caret);
    else
        FitCharacters(caret);
    drawStart_ = std::clamp(drawStart_, 0, inputTextCache_.VisibleCount());
}

// Keeps the range where it is if it can, and otherwise scrolls by lines. In
// "one\ntwo\nthree\nfour\nfive" with room for three lines, a caret at 23, behind the range, makes
// "five" the last line and "three", at 8, the first. Moving the caret up into "two" makes that
// line the first, and the range becomes 4 to 18.
void UIInputFieldEngine::FitLines(int caret) {
    const Lines& lines = inputTextCache_.Lines();
    const float height = inputTextCache_.Extents().h;
    // The whole line, without the line feed at its end.
    const auto endOf = [&](std::size_t line) {
        if (line + 1 >= lines.size()) return inputTextCache_.VisibleCount();
        const int next = lines[line + 1].first;
        // A line that was only wrapped has no line feed to leave out, and ends where the next one
        // starts.
        return next > 0 && next <= Length() && text_[next - 1] == u'\n' ? next - 1 : next;
    };
    std::size_t start = DetermineCharacterLine(inputTextCache_, caret);
    float bottom = Bottom(lines[start]);
    if (caret > drawEnd_) {
        drawEnd_ = endOf(start);
    } else {
        if (caret >= drawStart_) start = DetermineCharacterLine(inputTextCache_, drawStart_);
        std::size_t end = start;
        bottom = Bottom(lines[start]);
        while (end + 1 < lines.size()) {
            bottom = Bottom(lines[end + 1]);
            if (lines[start].top - bottom > height) break;
            ++end;
        }
        drawEnd_ = endOf(end);
    }
    while (start > 0 && lines[start - 1].top - bottom <= height) --start;
    // The start has moved up over the lines that still fit, so no room stays empty after lines at
    // the end were deleted.
    drawStart_ = lines[start].first;
}

void UIInputFieldEngine::FitCharacters(int caret) {
    const auto& characters = inputTextCache_.Characters();
    const int count = inputTextCache_.VisibleCount();
    const float room = inputTextCache_.Extents().w;
    float width = 0;
    const auto next = [&](int i) { return width + characters[i].width; };
    drawEnd_ = std::min(drawEnd_, count);
    // The second case keeps the label full when the end of the text is deleted. With room for 14
    // letters and 19 left, the range 6 to 20 is first cut to 19 and then refilled leftwards, to 5
    // to 19.
    if (caret > drawEnd_ || (caret == drawEnd_ && drawStart_ > 0)) {
        drawStart_ = drawEnd_ = std::min(caret, count);
        for (; drawStart_ > 0 && next(drawStart_ - 1) <= room; --drawStart_) width = next(drawStart_ - 1);
    } else {
        // The start stays unless the caret is before it; the last loop then fills the room to the
        // right.
        drawStart_ = drawEnd_ = std::min(caret, drawStart_);
    }
    for (; drawEnd_ < count && next(drawEnd_) <= room; ++drawEnd_) width = next(drawEnd_);
}

// Uses the layout of the whole text, since the line above may not be shown. From the first line it
// goes to the start of the text.
int UIInputFieldEngine::LineUpCharacterPosition(int position) const {
    if (position >= inputTextCache_.CharacterCount()) return 0;
    const int line = DetermineCharacterLine(inputTextCache_, position);
    return line == 0 ? 0 : NearestInLine(inputTextCache_, line - 1, CursorX(inputTextCache_, position));
}

int UIInputFieldEngine::LineDownCharacterPosition(int position) const {
    if (position >= inputTextCache_.VisibleCount()) return Length();
    const int line = DetermineCharacterLine(inputTextCache_, position);
    return line + 1 >= int(inputTextCache_.Lines().size())
               ? Length()
               : NearestInLine(inputTextCache_, line + 1, CursorX(inputTextCache_, position));
}

// Restarts the blinking with its visible half, so the caret stays solid while the text is
// changing.
void UIInputFieldEngine::SetCaretVisible() {
    if (!allowInput_) return;
    caretVisible_ = true;
    blinkStartTime_ = Engine::Get().RealTime();
}

// The caret shows in the first half of a period: a rate of 2 gives 0.5 seconds, 0.25 of them
// visible. A rate of 0 keeps it on. A selection is not redrawn, as its highlight does not blink.
void UIInputFieldEngine::Blink() {
    const double period = caretBlinkRate_ > 0 ? 1 / double(caretBlinkRate_) : 0;
    const bool visible =
        period == 0 || std::fmod(Engine::Get().RealTime() - blinkStartTime_, period) < period / 2;
    if (std::exchange(caretVisible_, visible) != visible && !hasSelection()) MarkGeometryAsDirty();
}

// Refills the same labelLayout_ on each call, so a reference kept from an earlier call sees the
// new content.
const TextGenerator& UIInputFieldEngine::LabelLayout() {
    UIText& label = TextComponent();
    labelLayout_.Populate(label.text(), label.GetGenerationSettings(label.rectTransform().Size()));
    return labelLayout_;
}

void UIInputFieldEngine::OnFillVBO(VertexBuilder& mesh) {
    if (!allowInput_ || (Keyboard() && !hideMobileInput)) return;
    const Rect area = TextComponent().rectTransform().Area();   // letters are aligned to whole pixels, too
    const Vector2 pivot = UIText::GetTextAnchorPivot(TextComponent().alignment());
    const Vector2 point{area.x + area.w * pivot.x, area.y + area.h * pivot.y};
    const Vector2 offset = TextComponent().PixelAdjustPoint(point) - point;
    if (hasSelection())
        GenerateHighlight(mesh, offset);
    else
        GenerateCaret(mesh, offset);
}

void UIInputFieldEngine::GenerateCaret(VertexBuilder& mesh, const Vector2& offset) {
    const TextGenerator& layout = LabelLayout();
    if (!caretVisible_ || layout.Lines().empty()) return;
    const int index = std::max(0, FocusInternal() - drawStart_);
    const float unit = 1 / TextComponent().pixelsPerUnit();
    const Rect area = TextComponent().rectTransform().Area();
    const float x =
        std::min(index < layout.CharacterCount() ? CursorX(layout, index) * unit : 0, area.Right());
    const auto& line = layout.Lines()[DetermineCharacterLine(layout, index)];
    AddBox(mesh, {x, Bottom(line) * unit}, {x + caretWidth_, line.top * unit}, offset, caretColor());
    PlaceCandidates({x, Bottom(line) * unit});
}

void UIInputFieldEngine::PlaceCandidates(const Vector2& point) const {
    const Vector3 place = TextComponent().Owner().ToWorld().Point({point.x, point.y, 0});
    if (const Camera* const camera = UIRoot::Instance().Camera())
        Engine::Get().Input().PlaceCandidates(camera->WorldToScreen(place).XY());
}

// Draws one box per line. If "one\ntwo" is fully shown and selected, `end` is 6, the last selected
// index: the first box covers 0 to 3 with the line feed, the second 4 to 6.
void UIInputFieldEngine::GenerateHighlight(VertexBuilder& mesh, const Vector2& offset) {
    const TextGenerator& layout = LabelLayout();
    if (layout.Lines().empty()) return;
    // The braces choose the overload that returns copies; with two plain arguments minmax returns
    // references, which could outlive temporaries.
    const auto [first, last] = std::minmax({AnchorInternal(), FocusInternal()});
    const int end = std::min(last - drawStart_, layout.CharacterCount()) - 1;
    const float unit = 1 / TextComponent().pixelsPerUnit();
    const Rect area = TextComponent().rectTransform().Area();
    for (int from = std::max(0, first - drawStart_); from <= end;) {
        const int number = DetermineCharacterLine(layout, from);
        const int to = std::min(end, std::max(from, GetLineEndPosition(layout, number)));
        const auto& line = layout.Lines()[number];
        const float left = CursorX(layout, from) * unit;
        float right = (CursorX(layout, to) + layout.Characters()[to].width) * unit;
        if (right > area.Right() || right < area.x) right = area.Right();
        AddBox(mesh, {left, Bottom(line) * unit}, {right, line.top * unit}, offset, selectionColor_);
        PlaceCandidates({right, Bottom(line) * unit});
        from = to + 1;
    }
}

bool UIInputFieldEngine::MayDrag() const {
    return context_->Visiable() && context_->Interactable() && !KeyboardOpen();
}

std::optional<Vector2> UIInputFieldEngine::LocalPoint(const Vector2& screenPoint) const {
    return ScreenPointToLocal(TextComponent().rectTransform(), screenPoint, UIRoot::Instance().Camera());
}

bool UIInputFieldEngine::OnUITouchDown(const Gesture& gesture) {
    if (!MayDrag()) return false;
    // MayDrag has ruled out an open keyboard, so this one is closed: the touch activates the field
    // again instead of placing the caret.
    if (Keyboard()) {
        ActivateInputField();
        return true;
    }
    if (const auto point = LocalPoint(gesture.position))
        SetCaretPosition(GetCharacterIndexFromPosition(*point) + drawStart_);
    UpdateLabel();
    return true;
}

bool UIInputFieldEngine::OnUIDrag(const Gesture& gesture) {
    const auto point = MayDrag() ? LocalPoint(gesture.position) : std::nullopt;
    if (!point) return false;
    updateDrag_ = true;
    // The anchor is set once, where the finger went down and not where the drag was recognized;
    // later events move only the focus.
    if (const auto start = LocalPoint(gesture.start); start && gesture.phase == GesturePhase::Started)
        SetSelectionAnchorPosition(GetCharacterIndexFromPosition(*start) + drawStart_);
    SetSelectionFocusPosition(GetCharacterIndexFromPosition(*point) + drawStart_);
    MarkGeometryAsDirty();
    dragPositionOutOfBounds_ = !TextComponent().rectTransform().Area().Contains(*point);
    // The first point outside decides the direction of scrolling until the finger is back inside
    // or lifted.
    if (dragPositionOutOfBounds_ && !dragOut_) dragOut_ = point;
    return true;
}

bool UIInputFieldEngine::OnUITouchUp(const Gesture&) {
    updateDrag_ = false;
    return true;
}

// Scrolls step by step toward the side where the finger left the label.
void UIInputFieldEngine::ScrollWhileDragging() {
    // Timed by the clock and not by calls: at most 20 letters or 10 lines a second.
    constexpr double kHScrollSpeed = 0.05, kVScrollSpeed = 0.1;   // seconds per step
    if (!updateDrag_ || !dragPositionOutOfBounds_) return dragOut_.reset();
    const double now = Engine::Get().RealTime();
    if (!dragOut_ || now < nextScrollAt_) return;
    const Rect area = TextComponent().rectTransform().Area();
    if (context_->MultiLine()) {
        if (dragOut_->y > area.Top())
            MoveUp(true);
        else if (dragOut_->y < area.y)
            MoveDown(true);
    } else if (dragOut_->x < area.x) {
        MoveLeft(true, false);
    } else if (dragOut_->x > area.Right()) {
        MoveRight(true, false);
    }
    UpdateLabel();
    nextScrollAt_ = now + (context_->MultiLine() ? kVScrollSpeed : kHScrollSpeed);
}

// Returns an index in the part of the text that the label shows.
int UIInputFieldEngine::GetCharacterIndexFromPosition(const Vector2& point) {
    const TextGenerator& layout = LabelLayout();
    const Lines& lines = layout.Lines();
    if (lines.empty()) return 0;
    const float unit = 1 / TextComponent().pixelsPerUnit();
    std::size_t line = 0;
    if (context_->MultiLine()) {   // a point between two lines belongs to the nearer one
        const float y = point.y / unit;
        while (line < lines.size() && y <= Bottom(lines[line])) ++line;
        if (line == lines.size()) return layout.VisibleCount();
        // If the line above ends at -28 and this one starts at -32, the gap is 4 and the border is
        // at -30, so a point at -29 goes to the line above.
        const float gap = line > 0 ? Bottom(lines[line - 1]) - lines[line].top : 0;
        if (line > 0 && y > lines[line].top + gap / 2) --line;
    }
    const int end = std::min(GetLineEndPosition(layout, int(line)), layout.VisibleCount());
    for (int i = lines[line].first; i < end; ++i) {
        const float start = CursorX(layout, i) * unit, stop = start + layout.Characters()[i].width * unit;
        // The nearer edge wins: on a letter from 0 to 14, x = 5 gives its own index and x = 9 the
        // next one.
        if (point.x - start < stop - point.x) return i;
    }
    return end;
}
}   // namespace GameUI
