#pragma once
#include "core/panels/panel.h"
#include "lobby/players/user_message.h"

namespace GameUI {
// Shows requests from other players, one after another.
class UserCheckPanel final : public UIPanelBusinessBase {
    Ctl<UIText> titleText{this, "TitleText"}, contentText{this, "ContentText"},
        contentText1{this, "ContentText1"}, content{this, "Content"};   // content: in the sender's words
    Ctl<UIImage> contentImage{this, "ContentImage"};
    Ctl<UIButton> okButton{this, "OkButton", click<&UserCheckPanel::OnClickOKButton>};
    Ctl<UIButton> cancelButton{this, "CancelButton", click<&UserCheckPanel::OnClickCancelButton>};

    Ctl<UIButton> closeButton{this, "CloseButton", click<&UserCheckPanel::OnClickCloseButton>};

    void OnShow() override;
    void OnHide() override;
    void OnRefreshPanel(bool hasNew);   // false: the last one has been answered
    void OnClickOKButton();
    void OnClickCancelButton();
    void OnClickCloseButton();   // postpones the answer
    void Next(const Ref<IUserMessageData>& answered);
    void SetAnswerable(bool answerable);
    void OnReadable() { SetAnswerable(true); }
    Ref<IUserMessageData> curData_;
};
}   // namespace GameUI
