/*
 * Turns the links that the processor found into vertex ranges, colors, hit boxes and reactions to
 * the pointer. MakeLinks refills links_ once the letters are in the mesh, and the other methods
 * address that list by index, with -1 for no link. Raycast keeps linkUnderCursor_ current and the
 * touch handlers rely on it, so it has to run before them. A change of state only sets a target
 * color, which OnUpdate approaches on a copy of the mesh.
 */
#include "base/regex.h"
#include "core/app/ports.h"
#include "core/ui/text/ui_hyper_text.h"
#include "engine/engine.h"

namespace GameUI {
// The argument counts vertices, four to a character, and they are the last ones in the mesh. A
// link over characters 3 to 7 takes vertices 12 up to, but not including, 32 after base. If there
// are fewer, its range is cut short, down to an empty one.
void UIHyperText::MakeLinks(const VertexBuilder& mesh, std::size_t letters) {
    links_.clear();
    showsInteractable_ = IsInteractable();
    const std::size_t base = mesh.Count() - letters;
    for (const auto& link : processor_.Links())
        links_.push_back({.info = {int(links_.size()), link.name, link.className},
                          .style = link.style,
                          .vertices = {base + std::min(std::size_t(link.first) * 4, letters),
                                       base + std::min(std::size_t(link.last + 1) * 4, letters)},
                          .tint = TintOf(*link.style, showsInteractable_ ? LinkSelectionState::Normal
                                                                         : LinkSelectionState::Disabled)});
    UpdateLinkHitboxRects(mesh.vertices);
}

// A link has a box for each line that it is on.
void UIHyperText::UpdateLinkHitboxRects(const std::vector<Vertex>& vertices) {
    const Vector4& padding =
        overrideLinkHitboxPadding_ || !styles_ ? linkHitboxPadding_ : styles_->linkHitboxPadding;
    // Boxes are appended, so the links must be fresh, as they are when MakeLinks has cleared the
    // list.
    for (Link& link : links_) {
        Vector2 min, max;
        float last = 0;   // where the previous letter begins
        bool open = false;
        const auto close = [&] {
            // Padding is left, bottom, right, top: a line from 10 to 30 across and 0 to 20 up,
            // padded by 1, 2, 3, 4, gets a box at 9, -2 that is 24 wide and 26 high.
            if (open && max.x > min.x)
                link.hitboxes.push_back({min.x - padding.x, min.y - padding.y,
                                         max.x - min.x + padding.x + padding.z,
                                         max.y - min.y + padding.y + padding.w});
            open = false;
        };
        for (std::size_t i = link.vertices.first; i + 4 <= link.vertices.end; i += 4) {
            const Vector2 upperLeft = vertices[i].position.XY(), lowerRight = vertices[i + 2].position.XY();
            if (upperLeft == lowerRight) continue;   // markup, or a blank
            // Within a line the letters begin further and further right, so one that does not has
            // started a new line.
            if (open && upperLeft.x <= last) close();
            last = upperLeft.x;
            if (!open) {
                min = {upperLeft.x, lowerRight.y};
                max = {lowerRight.x, upperLeft.y};
            }
            open = true;
            min = {std::min(min.x, upperLeft.x), std::min(min.y, lowerRight.y)};
            max = {std::max(max.x, lowerRight.x), std::max(max.y, upperLeft.y)};
        }
        close();
    }
}

void UIHyperText::Tint(std::vector<Vertex>& vertices) const {
    for (const Link& link : links_)
        for (std::size_t i = link.vertices.first; i < link.vertices.end; ++i) {
            const Color original(vertices[i].color);
            Color c = link.style->tintMode == LinkTintMode::Multiplicative ? link.tint * original
                      : link.style->tintMode == LinkTintMode::Constant     ? link.tint
                                                                           : link.tint + original;
            // White under a multiplicative red tint with alpha 0.5 becomes red at 0.5. RGB then
            // restores the alpha of 1, while Alpha keeps the white and takes only the 0.5.
            if (link.style->tweenMode == LinkTweenMode::RGB) c.a = original.a;
            if (link.style->tweenMode == LinkTweenMode::Alpha) c = {original.r, original.g, original.b, c.a};
            vertices[i].color = c;
        }
}

void UIHyperText::OnUpdate(float elapse) {
    UIText::OnUpdate(elapse);
    // A canvas group may have changed since the last frame, so the state is compared again.
    if (!links_.empty()) ShowInteractable();
    bool changed = false;
    for (Link& link : links_) {
        if (!link.changing) continue;
        link.passed += Engine::Get().RealDeltaTime();
        // With a fade of 0.1 seconds and frames of 0.04 the parts are 0.4, 0.8 and 1.2, and the
        // third ends it. Without a duration the first update does.
        const float part = link.style->fadeDuration > 0 ? link.passed / link.style->fadeDuration : 1;
        link.tint = Lerp(link.from, link.to, part);
        link.changing = part < 1;
        changed = true;
    }
    if (!changed || verticesDirty_) return;
    // One mesh serves all hyper texts and is overwritten at each use. Copying glyphs_ first keeps
    // one frame's tint from being applied on top of the last.
    static const Ref<Mesh> tinted = make<Mesh>();
    tinted->CopyFrom(*glyphs_);
    Tint(tinted->vertices);
    canvasRenderer()->SetMesh(*tinted);
}

Color UIHyperText::TintOf(const HyperLinkStyle& style, LinkSelectionState state) {
    // The order has to match the values of LinkSelectionState, which are used as the index.
    const Color colors[] = {style.normal, style.highlighted, style.pressed, style.disabled};
    return colors[std::size_t(state)] * style.multiplier;
}

void UIHyperText::DoLinkStateTransition(int index, LinkSelectionState state) {
    Link* const link = At(index);
    if (!link || !Visiable()) return;
    const Color to = TintOf(*link->style, state);
    // The fade starts from the present tint, so one that is interrupted goes on from where it was,
    // without a jump.
    link->changing = link->tint != to;
    link->from = link->tint;
    link->to = to;
    link->passed = 0;
}

void UIHyperText::SetInteractable(bool interactable) {
    if (std::exchange(interactable_, interactable) == interactable) return;
    ShowInteractable();
    if (hotArea_) hotArea_->SetInteractable(interactable);
}

bool UIHyperText::IsInteractable() const { return interactable_ && CanvasGroup::AllowsInteraction(Owner()); }

void UIHyperText::ShowInteractable() {
    const bool isInteractable = IsInteractable();
    // Fades start only when the state differs from the one shown; otherwise the call in each
    // update would restart them.
    if (std::exchange(showsInteractable_, isInteractable) == isInteractable) return;
    for (const Link& link : links_)
        DoLinkStateTransition(link.info.Index,
                              isInteractable ? LinkSelectionState::Normal : LinkSelectionState::Disabled);
}

std::vector<LinkInfo> UIHyperText::GetLinks() {
    // Called for its effect, as the result is dropped. The links come from the processor and not
    // from links_, so no mesh is needed.
    GeneratorInput();
    std::vector<LinkInfo> links;
    for (const auto& link : processor_.Links())
        links.push_back({int(links.size()), link.name, link.className});
    return links;
}

std::vector<Rect> UIHyperText::GetLinkHitboxes(int index) {
    // The boxes are made together with the mesh, so that has to exist first.
    EnsureGeometry();
    const Link* const link = At(index);
    return link ? link->hitboxes : std::vector<Rect>();
}

int UIHyperText::LinkAt(const Vector2& screenPoint, const Camera* camera) const {
    if (const auto point = ScreenPointToLocal(rectTransform(), screenPoint, camera))
        for (const Link& link : links_)
            if (std::ranges::any_of(link.hitboxes, [&](const Rect& box) { return box.Contains(*point); }))
                return link.info.Index;
    return -1;
}

bool UIHyperText::Raycast(const Vector2& screenPoint, const Camera* camera) {
    if (!IsInteractable()) {
        // Both links are forgotten without an exit or a release, so later touches find nothing to
        // act on.
        linkUnderCursor_ = linkOnPointerDown_ = -1;
        return true;
    }
    const int link = LinkAt(screenPoint, camera), previous = linkUnderCursor_;
    linkUnderCursor_ = link;
    if (link == previous) return link >= 0;
    // Sliding off the pressed link releases it but leaves linkOnPointerDown_ set, so that coming
    // back with the finger still down presses it again below.
    if (link < 0 && previous == linkOnPointerDown_) Release(previous);
    Exit(previous);
    Enter(link);
    if (link >= 0 && link == linkOnPointerDown_) Press(link);
    return link >= 0;
}

bool UIHyperText::OnUITouchDown(const Gesture&) {
    if (!Visiable()) return true;
    linkOnPointerDown_ = linkUnderCursor_;
    Press(linkUnderCursor_);
    return true;
}

bool UIHyperText::OnUITouchUp(const Gesture&) {
    if (!Visiable()) return true;
    const int link = linkUnderCursor_;
    // After a click linkOnPointerDown_ is already -1, so a tap on a link raises no release. This
    // must come before the reset, because Release picks its color by linkUnderCursor_.
    if (link == linkOnPointerDown_) Release(link);
    linkUnderCursor_ = linkOnPointerDown_ = -1;
    Exit(link);
    return true;
}

bool UIHyperText::OnUIClick(const Gesture&) {
    if (!Visiable()) return true;
    const int link = std::exchange(linkOnPointerDown_, -1);
    if (!At(link) || link != linkUnderCursor_) return true;
    // Copied before the listeners run, since they may replace the links and the name is still
    // needed afterwards.
    const LinkInfo info = At(link)->info;
    Raise(ClickedLink, link);
    if (openURLPatterns_) OpenIfLinkIsUrl(info);
    return true;
}

void UIHyperText::Raise(HyperlinkEvent& event, int link) {
    if (!At(link)) return;
    const LinkInfo info = At(link)->info;   // listeners may change the text
    event(*this, info);
}

void UIHyperText::Enter(int link) {
    DoLinkStateTransition(link, LinkSelectionState::Highlighted);
    Raise(EnteredLink, link);
}

void UIHyperText::Exit(int link) {
    DoLinkStateTransition(link, LinkSelectionState::Normal);
    Raise(ExitedLink, link);
}

void UIHyperText::Press(int link) {
    DoLinkStateTransition(link, LinkSelectionState::Pressed);
    Raise(PressedLink, link);
}

void UIHyperText::Release(int link) {
    DoLinkStateTransition(link, link == linkUnderCursor_ ? LinkSelectionState::Highlighted
                                                         : LinkSelectionState::Normal);
    Raise(ReleasedLink, link);
}

void UIHyperText::OpenIfLinkIsUrl(const LinkInfo& link) const {
    // The scheme is optional, but the host must be in lower case and end in a dot and two to six
    // letters or dots. A question mark anywhere rules the name out.
    static const Regex address(R"(^(https?://)?[\da-z.-]+\.[a-z.]{2,6}[/\w .-]*$)");
    if (!address.IsMatch(link.Name)) return;
    Ports::AnySDK::OpenURL(link.Name.starts_with("http") ? link.Name : "http://" + link.Name);
}
}   // namespace GameUI
