#pragma once
#include "core/panels/panel.h"
#include "lobby/players/user_message.h"

// Shows requests from other players, one after another.
class UserCheckPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UIText> TitleText{this, "TitleText"}, ContentText{this, "ContentText"},
        ContentText1{this, "ContentText1"}, Content{this, "Content"};   // Content: in the sender's words
    Ctl<GameUI::UIImage> ContentImage{this, "ContentImage"};
    Ctl<GameUI::UIButton> okBtn{this, "OkButton", GameUI::click<&UserCheckPanel::OnClickOKButton>};
    Ctl<GameUI::UIButton> cancelBtn{this, "CancelButton",
                                    GameUI::click<&UserCheckPanel::OnClickCancelButton>};

    Ctl<GameUI::UIButton> closeBtn{this, "CloseButton", GameUI::click<&UserCheckPanel::OnClickCloseButton>};

    void OnShow() override;
    void OnHide() override;
    void OnRefreshPanel(bool another);   // false: the last one has been answered
    void OnClickOKButton();
    void OnClickCancelButton();
    void OnClickCloseButton();   // postpones the answer
    void Next(const Ref<IUserMessageData>& answered);
    void SetAnswerable(bool answerable);
    void OnReadable(int) { SetAnswerable(true); }
    Ref<IUserMessageData> curData_;
};
