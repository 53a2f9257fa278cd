/*
 * Finds out which size the components of a control ask for, and fits rectangles to it. Enabled
 * fitters are in a list shared by this code, next to a flag that says whether sizes may be
 * outdated. Enabling a fitter or calling MarkLayoutForRebuild sets the flag; Rebuild then runs the
 * fitters, which measure through LayoutUtility.
 */
#include "core/ui/layout_element.h"
#include "engine/engine.h"

namespace GameUI {
namespace {
// The highest priority wins, and among equals the largest size: 80 at priority 0 against 50 and 60
// at priority 1 gives 60. A negative answer doesn't raise the priority, so lower ones still count.
// If nobody answers, the result is 0.
float LargestSize(const RectObject& rect, float (ILayoutElement::*size)()) {
    float largest = 0;
    int highest = std::numeric_limits<int>::min();
    for (const Ref<Component>& c : rect.Components()) {
        auto* element = dynamic_cast<ILayoutElement*>(c.get());
        if (!element || !c->ActiveAndEnabled() || element->layoutPriority() < highest) continue;
        const float wantedSize = (element->*size)();
        if (wantedSize < 0) continue;   // it needs no particular size
        largest = element->layoutPriority() > highest ? wantedSize : std::max(largest, wantedSize);
        highest = element->layoutPriority();
    }
    return largest;
}
}   // namespace

float LayoutUtility::GetMinSize(const RectObject& rect, int axis) {
    return LargestSize(rect, axis == 0 ? &ILayoutElement::minWidth : &ILayoutElement::minHeight);
}

float LayoutUtility::GetPreferredSize(const RectObject& rect, int axis) {
    // The minimum is a lower limit: a preferred width of 30 with a minimum of 40 gives 40.
    return std::max(GetMinSize(rect, axis), LargestSize(rect, axis == 0 ? &ILayoutElement::preferredWidth
                                                                        : &ILayoutElement::preferredHeight));
}

namespace {
std::vector<ContentSizeFitter*> fitters;
bool needsRebuild = false;
}   // namespace

std::span<const EnumText> EnumTexts(ContentSizeFitter::FitMode) {
    static constexpr EnumText texts[] = {{"Unconstrained", 0}, {"MinSize", 1}, {"PreferredSize", 2}};
    return texts;
}
FIELDS(ContentSizeFitter, FIELD(horizontalFit), FIELD(verticalFit), FIELD(content), FIELD(margin),
       FIELD(least), FIELD(most))

void ContentSizeFitter::WhenEnabled() {
    fitters.push_back(this);
    needsRebuild = true;
}

// The list holds plain pointers, so a fitter must leave it before it is destroyed.
void ContentSizeFitter::WhenDisabled() { std::erase(fitters, this); }

void ContentSizeFitter::Fit() {
    RectObject& rect = OwnerRect();
    // The content is measured, but the fitter's own rectangle is resized; without content it
    // measures itself.
    const RectObject& inner = content ? content->OwnerRect() : rect;
    const auto fit = [&](int axis, FitMode mode, float around, float min, float max) {
        if (mode == FitMode::Unconstrained) return;
        const float wantedSize = mode == FitMode::MinSize ? LayoutUtility::GetMinSize(inner, axis)
                                                          : LayoutUtility::GetPreferredSize(inner, axis);
        // A wanted size of 87.2 with a margin of 10 gives 88 + 10 = 98, and a maximum of 90 cuts
        // it to 90. If the maximum is below the minimum, the minimum applies.
        rect.SetSize(axis, std::clamp(std::ceil(wantedSize) + around, min, std::max(min, max)));
    };
    // First, because the height of a text depends on its width.
    fit(0, horizontalFit, margin.x, least.x, most.x);
    fit(1, verticalFit, margin.y, least.y, most.y);
}

void LayoutRebuilder::MarkLayoutForRebuild() { needsRebuild = true; }

void LayoutRebuilder::Rebuild() {
    constexpr int maxLevels = 8;   // each fitter may change the one around it
    // The flag is cleared before each round, so a Fit that causes another request leads to one
    // more round. If the last round sets it again, it stays set for the next Rebuild.
    for (int round = 0; round < maxLevels && std::exchange(needsRebuild, false); ++round)
        for (std::size_t i = 0; i < fitters.size(); ++i) {
            const Ref<ContentSizeFitter> fitter = fitters[i];
            Guard(*fitter, [&] { fitter->Fit(); });
        }
}
}   // namespace GameUI
