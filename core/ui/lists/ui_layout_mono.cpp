/*
 * Filters out the elements that take no part in a layout, lets the derived class place the rest,
 * and can fit the object's own rectangle to the totals that class reports. Derived classes store
 * those totals with SetLayoutInputForAxis before the fitting in RefreshContentSize runs. The
 * helper collects child controls and runs such a layout from its update, once a flag says that
 * something has changed.
 */
#include "core/ui/lists/ui_layout_mono.h"
#include "base/game_logging.h"

namespace GameUI {
FIELDS(UILayoutMono, FIELD_AS("horizontalFit", horizontalFit_), FIELD_AS("verticalFit", verticalFit_))

void UILayoutMono::RefreshLayout(const Elements& list, int startIndex, int count) {
    cells_.clear();
    for (const auto& element : list) {
        // Counts the elements kept so far. Of A, B, C, D with B left out, a range of one element
        // from 2 moves to 1, which is still C; a range of three from 0 shrinks to two, A and C.
        const int index = ElementCount();
        if (element && element->EnableLayout())
            cells_.push_back(element);
        else if (index < startIndex)
            --startIndex;
        else if (index < startIndex + count)
            --count;
    }
    startIndex = std::max(std::min(startIndex, ElementCount() - 1), 0);
    if (count < 0 || startIndex + count > ElementCount()) count = ElementCount() - startIndex;
    Place(startIndex, count);
}

void UILayoutMono::Place(int startIndex, int count) {
    // A derived class may resize this very rectangle while placing; the flag keeps WhenResized
    // from starting a second pass inside the first.
    placing_ = true;
    RefreshLayoutInner(startIndex, count);
    placing_ = false;
}

void UILayoutMono::WhenResized() {
    if (!placing_ && ElementCount() > 0) Place(0, ElementCount());
}

void UILayoutMono::SetLayoutInputForAxis(float totalMin, float totalPreferred, float totalFlexible,
                                         int axis) {
    const auto along = axis == 0 ? &Vector2::x : &Vector2::y;
    totalMin_.*along = totalMin;
    totalPreferred_.*along = totalPreferred;
    totalFlexible_.*along = totalFlexible;
}

void UILayoutMono::RefreshContentSize() {
    HandleSelfFittingAlongAxis(0);
    HandleSelfFittingAlongAxis(1);
}

void UILayoutMono::HandleSelfFittingAlongAxis(int axis) {
    const FitMode fit = axis == 0 ? horizontalFit_ : verticalFit_;
    // An unconstrained axis keeps the size it has.
    if (fit == FitMode::Unconstrained) return;
    RectObject& rect = OwnerRect();
    rect.SetSize(axis, fit == FitMode::MinSize ? LayoutUtility::GetMinSize(rect, axis)
                                               : LayoutUtility::GetPreferredSize(rect, axis));
}

void UILayoutMonoHelper::OnInit() {
    UIComponent::OnInit();
    uiLayoutMono_ = Owner().Get<UILayoutMono>();
    if (!uiLayoutMono_) GameLogging::Error("{0} has no layout for its content", GetPath(Owner()));
}

void UILayoutMonoHelper::OnShow() {
    UIComponent::OnShow();
    refresh_ = true;
}

void UILayoutMonoHelper::OnDispose() {
    // An empty group ends the link to this helper that RefreshLayout gave the children.
    OnLayoutGroup({});
    UIComponent::OnDispose();
    elems_.clear();
}

void UILayoutMonoHelper::OnLayoutGroup(const ListenerRef<IUILayoutGroup>& group) {
    for (const Ref<UIComponent>& child : Children())
        if (child) child->SetLayoutGroup(group);
}

void UILayoutMonoHelper::OnUpdate(float elapse) {
    UIComponent::OnUpdate(elapse);
    if (!refresh_) return;
    RefreshLayout();
    refresh_ = false;   // placing the elements has set it again
}

void UILayoutMonoHelper::RefreshLayout() {
    if (!uiLayoutMono_) return GameLogging::Error("{0} has no layout for its content", GetPath(Owner()));
    // Repeated on every pass, so that children added since the last one get the group too.
    OnLayoutGroup(this);
    elems_.clear();
    for (const Ref<UIComponent>& child : Children())
        if (child && child->EnableLayout()) elems_.emplace_back(child.get());
    uiLayoutMono_->RefreshLayout(elems_);
}
}   // namespace GameUI
