#include "core/ui/effects/ui_value_widgets.h"
#include "core/events/ui_event_manager.h"
#include "core/ui/events.h"
#include "engine/engine.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(ImageExArgs::ImageEvent) {
    static constexpr EnumText texts[] = {{"None", 0}, {"TalkCD", 1}};
    return texts;
}
FIELDS_ON(ImageShowCDHelper, UIComponent, FIELD_AS("cdImg", cdImg_), FIELD_AS("button", button_),
          FIELD_AS("disableAfterSelected", disableAfterSelected_), FIELD_AS("eventName", eventName_))
FIELDS_ON(UICustomSlider, UIComponent, FIELD_AS("mask", mask_), FIELD_AS("barImg", barImg_))
FIELDS_ON(DynamicSlider, UIComponent, FIELD_AS("template", template_), FIELD_AS("length", size_.x))

void ImageShowCDHelper::OnInit() {
    UIComponent::OnInit();
    if (cdImg_) cdImg_->SetFillAmount(0);
    isOnCD_ = false;
    UIEventManager::Instance().AddEventListener(BattleEvent::BATTLE_IMAGEEX_FILLAMOUNT,
                                                bind<&ImageShowCDHelper::OnEvent>(this));
}

void ImageShowCDHelper::OnDispose() {
    UIComponent::OnDispose();
    UIEventManager::Instance().RemoveEventListener(BattleEvent::BATTLE_IMAGEEX_FILLAMOUNT,
                                                   bind<&ImageShowCDHelper::OnEvent>(this));
}

void ImageShowCDHelper::OnEvent(const ImageExArgs& args) {
    if (args.eventType != eventName_) return;
    isOnCD_ = true;
    timer_ = args.timer;
    cdTime_ = timer_ == 0 ? 1 : timer_;
    ShowButton(false);
}

void ImageShowCDHelper::ShowButton(bool show) {
    if (button_ && disableAfterSelected_) button_->SetActive(show);
}

void ImageShowCDHelper::OnUpdate(float elapse) {
    UIComponent::OnUpdate(elapse);
    if (!isOnCD_) return;
    timer_ -= Engine::Get().DeltaTime();
    if (timer_ <= 0) {
        timer_ = 0;
        isOnCD_ = false;
        ShowButton(true);
    }
    if (cdImg_) cdImg_->SetFillAmount(timer_ / cdTime_);
}

void UICustomSlider::OnInit() {
    UIComponent::OnInit();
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
    while (int(markers_.size()) < count && AddMarker()) {
    }
    const int shown = std::min(count, int(markers_.size()));
    for (std::size_t i = 0; i < markers_.size(); ++i) {
        const Marker marker = markers_[i];
        marker.item->SetActive(int(i) < shown);
        if (int(i) >= shown) continue;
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
    for (const Marker& marker : std::exchange(markers_, {})) marker.item->Owner().Destroy();
    count_ = 0;
}
}   // namespace GameUI
