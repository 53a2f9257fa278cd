/*
 * Moves a text leftwards every frame, counts a pass each time it runs beyond endPos_, and reports
 * completion once enough passes are counted.
 */
#include "lobby/main/broadcasts/horse_lamp.h"
#include "engine/engine.h"

using namespace GameUI;

FIELDS(HorseLamp, FIELD_AS("speed", speed_), FIELD_AS("openPos", openPos_), FIELD_AS("EndPos", endPos_))

void HorseLamp::SetDesTxt(UIComponent& panel) {
    desPanel_ = &panel;
    pos_ = openPos_;
    panel.UiRect().SetPositionUi(openPos_);
}

void HorseLamp::SetCount(int count, bool isOpen, const Vector2& from, int passes) {
    count_ = count;
    isOpen_ = isOpen;
    pos_ = from == Vector2() ? openPos_ : from;
    index_ = passes;
}

void HorseLamp::ClearData() {
    pos_ = openPos_;
    if (desPanel_) desPanel_->UiRect().SetPositionUi({30, 0});
}

void HorseLamp::OnUpdate(float elapse) {
    UIComponent::OnUpdate(elapse);
    if (!isOpen_ || !desPanel_) return;
    // With openPos=600, EndPos=-600 and the default speed, a pass takes 1200 / 50 = 24 seconds.
    pos_.x -= speed_ * Engine::Get().DeltaTime();
    desPanel_->UiRect().SetPositionUi(pos_);
    if (pos_.x < endPos_.x) {
        ClearData();
        ++index_;
        if (callback) callback(index_);
    }
    if (index_ < count_ || !completeCallback) return;
    ClearData();
    // Reset before completeCallback, which may call SetCount for the next run; resetting
    // afterwards would stop that run.
    index_ = 0;
    isOpen_ = false;
    completeCallback();
}
