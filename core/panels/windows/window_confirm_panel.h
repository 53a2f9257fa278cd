#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"

namespace GameUI {
// Shows the alerts and questions of the whole client: Window::Alert, Window::Confirm. The queue opens it with
// one of them; it closes by a button, or when its time is over.
class WindowConfirmPanel final : public UIPanelBusinessBase {
    Ctl<UIText> title{this, "TitleText"};
    Ctl<UIText> content{this, "ContentText"};
    Ctl<UIText> okText{this, "OKText"};
    Ctl<UIText> cancelText{this, "CancelText"};
    Ctl<UIText> alertText{this, "AlertText"};
    Ctl<UIButton> ok{this, "OkButton", click<&WindowConfirmPanel::OnClickOK>};
    Ctl<UIButton> cancel{this, "CancelButton", click<&WindowConfirmPanel::OnClickCancel>};
    Ctl<UIButton> alert{this, "AlertButton", click<&WindowConfirmPanel::OnClickOK>};
    Ctl<UIButton> close{this, "CloseButton", click<&WindowConfirmPanel::OnClickClose>};
    Ctl<UIButton> box{this, "Box", click<&WindowConfirmPanel::OnClickBoxClose>};   // all around the window

public:
    void HideAlertPanel();   // if it is an alert that may be closed so

private:
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void OnClickOK();
    void OnClickCancel();
    void OnClickClose();
    void OnClickBoxClose();
    void OnTimeOut();   // each second
    void ShowTime();
    void Finish(void (*answer)(const WindowConfirmStruct& asked));
    void Hide();

    Ref<WindowConfirmStruct> request_;
    std::string formatContent_;   // with a place for the time that a status of the player has left
    int cutTime_ = 0;             // seconds left
    Ref<ITimer> timer_;
    bool userOperation_ = false;   // it was answered, by the player or by the end of its time
};
}   // namespace GameUI
