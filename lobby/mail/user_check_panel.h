#pragma once
#include "core/panels/panel.h"
#include "lobby/players/user_message.h"

// Asks the player what others want of him, one message after the other.
class UserCheckPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UIText> TitleText{this, "TitleText"}, ContentText{this, "ContentText"},
        ContentText1{this, "ContentText1"}, Content{this, "Content"};   // the last: in the other's words
    Ctl<GameUI::UIImage> ContentImage{this, "ContentImage"};
    Ctl<GameUI::UIButton> okBtn{this, "OkButton", GameUI::click<&UserCheckPanel::OnClickOKButton>};
    Ctl<GameUI::UIButton> cancelBtn{this, "CancelButton",
                                    GameUI::click<&UserCheckPanel::OnClickCancelButton>};

    Ctl<GameUI::UIButton> closeBtn{this, "CloseButton", GameUI::click<&UserCheckPanel::OnClickCloseButton>};

    void OnShow() override;
    void OnHide() override;
    void OnRefreshPanel(bool another);   // false: the last one is answered
    void OnClickOKButton();
    void OnClickCancelButton();
    void OnClickCloseButton();   // he will see later
    void Next(const Ref<IUserMessageData>& answered);
    void SetAnswerable(bool answerable);
    void OnReadable(int) { SetAnswerable(true); }
    Ref<IUserMessageData> curData_;
};
