#pragma once
#include "base/interface_notifier_kinds.h"
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/rooms/screens/invitee_row.h"

inline constexpr PanelValue<Vector3> shareButtonPosition{"pos"};   // of LobbyShareRoomPanel

namespace GameUI {
// Beside a room's seats: players who can be invited, from friends, the legion and players nearby. In ranked
// rooms the panel is folded until it is needed.
class LobbyRoomInvitePanel final : public UIPanelBusinessBase {
    using This = LobbyRoomInvitePanel;
    Ctl<UIComponent> background{this, "Bg"};   // visible while the panel is unfolded
    Ctl<UIButton> arrowButton{this, "ArrowBtn", click<&This::OnClickHideListBtn>},
        hideListButton{this, "HideListBtn", click<&This::OnClickHideListBtn>},
        friendListButton{this, "FriendListBtn", click<&This::OnOpenFriendList>};
    Ctl<UIText> friendListText{this, "FriendListText"};
    Ctl<UITab> inviteTab{this, "Tab"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnFriendRefresh();
    void OnModelCtrListener();
    void OnOpenFriendList();
    void OnClickHideListBtn();
};

// The first tab: all friends. The master, and members with the master's permission, can invite those who are
// free.
class LobbyInviteFriendPanel final : public UIPanelBusinessBase {
public:
    class LobbyRoomFriendIndexUIListItemBusiness final : public PanelRow<LobbyInviteFriendPanel, InviteeRow>,
                                                         public ISummonerViewHandler {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnUpdate(float elapse) override;
        void OnClear() override;
        void OnDispose() override { OnClear(); }
        void OnRefreshSummonerView(Summoner* summoner) override;

    private:
        std::string StateText(const Summoner& summoner) const;
        void RefreshInviteBtnState();

        Ref<Summoner> friend_;
        Subscriptions watching_;
        float elapsed_ = 0;
    };

private:
    Ctl<UIList> friendList{this, "Content", rows<LobbyRoomFriendIndexUIListItemBusiness>};
    Ctl<UIText> friendTitleText{this, "TitleText"};
    Ctl<UIScrollRect> scroll{this, "Scroll"};

    void OnShow() override;
    void OnRefreshFriendView();
    void OnGetInvitePermission();
    void OnServerData();
    void OnGrayAllInviteBtn(bool matching);
    bool isMatching_ = false;   // looking for opponents: nobody can be invited
};

// The rules of a room's mode.
class LobbyRoomRuleCommonPanel final : public UIPanelBusinessBase {
    Ctl<UIText> titleText{this, "StoryTitle"}, contentText{this, "Connect"};
    Ctl<UIButton> backgroundButton{this, "CloseCreditButton", click<&LobbyRoomRuleCommonPanel::CloseUI>},
        closeButton{this, "BtnClose", click<&LobbyRoomRuleCommonPanel::CloseUI>};
    void OnShow() override;
};

// Tells others about the room: by a line in the public chat, or by a link. It opens beside the button.
class LobbyShareRoomPanel final : public UIPanelBusinessBase {
    using This = LobbyShareRoomPanel;
    Ctl<UIComponent> body{this, "Bg"};
    Ctl<UIButton> closeButton{this, "BtnClose", click<&This::CloseUI>},
        chatButton{this, "BtnChat", click<&This::OnBtnChat>},
        outButton{this, "BtnOut", click<&This::OnBtnOut>};
    void OnShow() override;
    void OnBtnChat();
    void OnBtnOut();
};
}   // namespace GameUI
