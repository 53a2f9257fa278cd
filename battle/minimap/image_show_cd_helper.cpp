/*
 * Runs a cooldown shown as an image that drains from full to empty. An event of the matching kind
 * starts it, each update takes off the frame time and sets the fill to the share that is left, and
 * the end brings back the button that the start hid.
 */
#include "battle/minimap/image_show_cd_helper.h"
#include "battle/minimap/events.h"
#include "core/events/ui_event_manager.h"
#include "engine/engine.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(ImageExArgs::ImageEvent) {
    static constexpr EnumText texts[] = {{"None", 0}, {"TalkCD", 1}};
    return texts;
}
FIELDS_ON(ImageShowCDHelper, UIComponent, FIELD_AS("cdImg", cdImg_), FIELD_AS("button", button_),
          FIELD_AS("disableAfterSelected", disableAfterSelected_), FIELD_AS("eventName", eventName_))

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
    // Avoids 0 / 0 in OnUpdate: a timer of 0 gives a cdTime_ of 1, and the next update ends the
    // cooldown with a fill of 0 / 1.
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
    // Also runs in the update that ends the cooldown, so the image is left empty.
    if (cdImg_) cdImg_->SetFillAmount(timer_ / cdTime_);
}
}   // namespace GameUI
