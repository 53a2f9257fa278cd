#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"

namespace GameUI {
// Shows all alerts and questions of the client: Window::Alert, Window::Confirm. The queue opens it with one
// of them; it closes by a button, or when its time is over.
class WindowConfirmPanel final : public UIPanelBusinessBase {
    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIText> contentText{this, "ContentText"};
    Ctl<UIText> okText{this, "OKText"};
    Ctl<UIText> cancelText{this, "CancelText"};
    Ctl<UIText> alertText{this, "AlertText"};
    Ctl<UIButton> okButton{this, "OkButton", click<&WindowConfirmPanel::OnClickOK>};
    Ctl<UIButton> cancelButton{this, "CancelButton", click<&WindowConfirmPanel::OnClickCancel>};
    Ctl<UIButton> alertButton{this, "AlertButton", click<&WindowConfirmPanel::OnClickOK>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&WindowConfirmPanel::OnClickClose>};
    // The area around the window.
    Ctl<UIButton> boxButton{this, "Box", click<&WindowConfirmPanel::OnClickBoxClose>};

public:
    void HideAlertPanel();   // only if it is an alert that can be interrupted

private:
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void OnClickOK();
    void OnClickCancel();
    void OnClickClose();
    void OnClickBoxClose();
    void OnTimeOut();   // called every second
    void ShowTime();
    void Finish(void (*answer)(const WindowConfirmStruct& request));
    void Hide();

    Ref<WindowConfirmStruct> request_;
    std::string formatContent_;   // has a placeholder for the remaining time of one of the player's statuses
    int cutTime_ = 0;             // seconds left
    Ref<ITimer> timer_;
    bool isAnswered_ = false;   // answered by the player, or by a timeout
};
}   // namespace GameUI
