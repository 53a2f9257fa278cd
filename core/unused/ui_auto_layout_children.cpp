/*
 * Lays out the child controls of its object. OnInit and later changes of the children rebuild
 * elements_ and mark the layout dirty; EveryFrameLate then refreshes it once, however many changes
 * the frame brought.
 */
#include "core/unused/ui_auto_layout_children.h"

namespace GameUI {
FIELDS(UIAutoLayoutChildren, FIELD_AS("layout", layout_))

void UIAutoLayoutChildren::OnInit(UIComponent& host) {
    UIToolComponent::OnInit(host);
    UpdateElement();
}

void UIAutoLayoutChildren::OnDispose() {
    UIToolComponent::OnDispose();
    ClearElement();
}

void UIAutoLayoutChildren::WhenChildrenChanged() {
    // Children can change before the control is known; OnInit collects them later.
    if (GetUiComponent()) UpdateElement();
}

void UIAutoLayoutChildren::ClearElement() {
    for (const Weak<UIComponent>& element : elements_)
        if (element) element->SetLayoutGroup({});
    elements_.clear();
}

void UIAutoLayoutChildren::UpdateElement() {
    // Controls that have left the object lose their link to this layout here.
    ClearElement();
    for (std::size_t i = 0; i < Owner().ChildCount(); ++i)
        if (auto* const element = Owner().Child(i).Get<UIComponent>()) {
            element->SetLayoutGroup(this);
            elements_.emplace_back(element);
        }
    SetDirty();
}

void UIAutoLayoutChildren::RefreshLayout() {
    // refreshing_ keeps a refresh that the layout itself causes from recursing.
    if (!layout_ || refreshing_) return;
    UILayoutMono::Elements list;
    for (const Weak<UIComponent>& element : elements_)
        if (element && element->EnableLayout()) list.emplace_back(element.get());
    refreshing_ = true;
    layout_->RefreshLayout(list);
    refreshing_ = false;
}

void UIAutoLayoutChildren::EveryFrameLate() {
    if (!dirty_) return;
    RefreshLayout();
    dirty_ = false;
}
}   // namespace GameUI
