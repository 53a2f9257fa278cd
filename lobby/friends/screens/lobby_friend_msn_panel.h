/*
 * Declares the tab of friend requests and the row for one of them. The buttons in a row answer a
 * single request through a common path, and the button of the panel refuses all.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
// Friend requests to the player: a tab beside the letters, and one in the player's circle.
class LobbyFriendMSNPanel final : public UIPanelBusinessBase {
    class LobbyFriendMSNUIListItemBusiness final : public UIListItemBusiness {
        using This = LobbyFriendMSNUIListItemBusiness;
        Ctl<UIText> titleText{this, "TitleText"}, infoText{this, "Info"};
        Ctl<UIButton> noOkButton{this, "NoOkBtn", click<&This::RefuseMakeFriend>};
        Ctl<UIButton> okButton{this, "OkBtn", click<&This::AcceptMakeFriend>};

        void OnRefresh() override;
        void AcceptMakeFriend();
        void RefuseMakeFriend();
        // Takes the function that sends the answer. Its result decides whether the request is
        // dropped, so it must be true only if the answer was sent.
        void Answer(bool (*answer)(const std::string& uid));
    };

    Ctl<UIList> gridList{this, "Grid", rows<LobbyFriendMSNUIListItemBusiness>};
    // Shown when there are no requests; the other two are shown when there are some.
    Ctl<UIComponent> notEmail{this, "NotEmail"}, emailListContent{this, "EmailListContent"},
        emailBoxInfoBg{this, "EmailBoxInfoBG"};
    Ctl<UIButton> deleteEmailButton{this, "ButtonDelEmail",
                                    click<&LobbyFriendMSNPanel::SendCleanUpFriendList>};

    void OnShow() override;
    void Refresh();
    void SendCleanUpFriendList();
    void OnAllRefused();
};
}   // namespace GameUI
