/*
 * Declares the panel of the small question, whose two buttons and timeout all end in Finish with
 * true or false, so that the caller's okCallback is reached in one place.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"

namespace GameUI {
// A small question outside the queue of windows: Window::SmallConfirm.
class WindowSmallConfirmPanel final : public UIPanelBusinessBase {
    Ctl<UIText> contentText{this, "ContentText"};
    Ctl<UIText> okText{this, "OKText"};
    Ctl<UIText> cancelText{this, "CancelText"};
    Ctl<UIButton> okButton{this, "OkButton", click<&WindowSmallConfirmPanel::OnClickOK>};
    Ctl<UIButton> cancelButton{this, "CancelButton", click<&WindowSmallConfirmPanel::OnClickCancel>};

    void OnShow() override;
    void OnHide() override;
    void OnClickOK() { Finish(true); }
    void OnClickCancel() { Finish(false); }
    void OnTimeOut();   // called every second
    void ShowTime();
    void Finish(bool agreed);

    // Set by OnShow and emptied by Finish before the callback, so null means that the question has
    // been answered.
    Ref<WindowConfirmStruct> request_;
    int cutTime_ = 0;   // seconds left
    Ref<ITimer> timer_;
};
}   // namespace GameUI
