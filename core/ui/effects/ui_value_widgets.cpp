/*
 * Shows values by width and position: one widget resizes a mask and moves a marker to its end, the
 * other spreads copies of a template along a length. SetCount creates missing markers through
 * AddMarker, hides surplus ones for later use and refreshes the rest. BusinessBinder must be set
 * before that, or no marker is created.
 */
#include "core/ui/effects/ui_value_widgets.h"

namespace GameUI {
FIELDS_ON(UICustomSlider, UIComponent, FIELD_AS("mask", mask_), FIELD_AS("barImg", barImg_))
FIELDS_ON(DynamicSlider, UIComponent, FIELD_AS("template", template_), FIELD_AS("length", size_.x))

void UICustomSlider::OnInit() {
    UIComponent::OnInit();
    // SetDegree overwrites the mask's size, so the full one is kept here.
    if (mask_) orgSize_ = mask_->UiRect().Size();
    if (barImg_) barImg_->SetActive(false);
}

void UICustomSlider::SetDegree(float degree) {
    degree_ = degree;
    const float width = orgSize_.x * degree;
    if (mask_) mask_->UiRect().SetSize({width, orgSize_.y});
    if (!barImg_) return;
    barImg_->SetActive(degree > 0);
    UIRect marker = barImg_->UiRect();
    marker.SetPositionUi({width, marker.PositionUi().y});
}

void DynamicSlider::OnInit() {
    UIComponent::OnInit();
    if (template_) template_->SetActive(false);
}

bool DynamicSlider::AddMarker() {
    const Ref<DynamicSliderBusiness> business = BusinessBinder && template_ ? BusinessBinder() : nullptr;
    if (!business) return false;
    const Ref<UIComponent> component = CloneUiComponent(&template_->Owner());
    const Ref<UIListItem> item = dynamic_cast<UIListItem*>(component.get());
    AddChild(item.get(), "");
    business->OnInit(*item);
    markers_.push_back({item, business});
    return true;
}

void DynamicSlider::SetCount(int count) {
    if (count < 0) return;
    count_ = count;
    // Ends early if a marker can't be created; count_ may then exceed the number of markers, which
    // RefreshAt allows for.
    while (int(markers_.size()) < count && AddMarker()) {
    }
    const int shown = std::min(count, int(markers_.size()));
    for (std::size_t i = 0; i < markers_.size(); ++i) {
        // The copy keeps item and business alive if a callback changes markers_.
        const Marker marker = markers_[i];
        marker.item->SetActive(int(i) < shown);
        if (int(i) >= shown) continue;
        // Three markers on a length of 300 stand at 0, 150 and 300.
        const float part = shown > 1 ? float(i) / float(shown - 1) : 0;   // a single one is at the start
        marker.item->UiRect().SetPositionUi({part * size_.x, 0});
        marker.business->OnRefresh(int(i));
    }
}

void DynamicSlider::RefreshAt(int index) {
    if (index >= 0 && index < std::min(count_, int(markers_.size())))
        Ref(markers_[index].business)->OnRefresh(index);
}

void DynamicSlider::RefreshAll() {
    for (int i = 0; i < count_; ++i) RefreshAt(i);
}

void DynamicSlider::OnDispose() {
    UIComponent::OnDispose();
    // The list is emptied first, so whatever Destroy sets off finds no markers.
    for (const Marker& marker : std::exchange(markers_, {})) marker.item->Owner().Destroy();
    count_ = 0;
}
}   // namespace GameUI
