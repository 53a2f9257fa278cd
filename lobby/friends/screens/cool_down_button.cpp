/*
 * Greys a button and counts the seconds down in its caption, then restores both; a set timer_
 * marks a running count, so another start changes nothing.
 */
#include "lobby/friends/screens/cool_down_button.h"
#include "core/ui/ui_tools.h"

namespace GameUI {
void CoolDownButton::Start() {
    if (timer_) return;
    left_ = seconds_;
    caption_->SetText(std::to_string(left_));
    UITools::SetButtonGray(button_.get(), true);
    timer_ = panel_.Core()->Timer().AddTimer(1000, bind<&CoolDownButton::Tick>(this), true);
}

void CoolDownButton::Tick() {
    // From 3 the caption shows 3, 2, 1; the third tick ends it.
    if (--left_ > 0) return caption_->SetText(std::to_string(left_));
    End();
}

void CoolDownButton::End() {
    caption_->SetText(LocalText(key_));
    UITools::SetButtonGray(button_.get(), false);
    if (timer_) panel_.Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
}
}   // namespace GameUI
