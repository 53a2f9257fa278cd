#pragma once
#include "base/interface_notifier_kinds.h"
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/lists/ui_tab.h"
#include "lobby/rooms/screens/invitee_row.h"

namespace GameUI {
// Beside a room's seats: whom the player can ask to come, from among friends, the legion and those near by.
// In ranked rooms it is folded away until somebody wants it.
class LobbyRoomInvitePanel final : public UIPanelBusinessBase {
    using This = LobbyRoomInvitePanel;
    Ctl<UIComponent> background{this, "Bg"};   // open while it is seen
    Ctl<UIButton> arrowBtn{this, "ArrowBtn", click<&This::OnClickHideListBtn>},
        hideListBtn{this, "HideListBtn", click<&This::OnClickHideListBtn>},
        friendListBtn{this, "FriendListBtn", click<&This::OnOpenFriendList>};
    Ctl<UIText> friendListText{this, "FriendListText"};
    Ctl<UITab> inviteTab{this, "Tab"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnFriendRefresh();
    void OnModelCtrListener();
    void OnOpenFriendList();
    void OnClickHideListBtn();
};

// The first of its pages: all friends. Who is free can be asked by the room's master, and by whom he allows
// it.
class LobbyInviteFriendPanel final : public UIPanelBusinessBase {
public:
    class LobbyRoomFriendIndexUIListItemBusiness final : public InviteeRow, public ISummonerViewHandler {
    public:
        explicit LobbyRoomFriendIndexUIListItemBusiness(LobbyInviteFriendPanel& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnUpdate(float elapse) override;
        void OnClear() override;
        void OnDispose() override { OnClear(); }
        void OnRefreshSummonerView(Summoner* known) override;

    private:
        std::string StateOf(const Summoner& known) const;
        void RefreshInviteBtnState();

        LobbyInviteFriendPanel& panel_;
        Ref<Summoner> friend_;
        Subscriptions watching_;
        float elapsed_ = 0;
    };

private:
    Ctl<UIList> friendView{this, "Content", rows<LobbyRoomFriendIndexUIListItemBusiness>};
    Ctl<UIText> friendTitleText{this, "TitleText"};
    Ctl<UIScrollRect> scroll{this, "Scroll"};

    void OnShow() override;
    void OnRefreshFriendView();
    void OnGetInvitePermission();
    void OnServerData();
    void OnGrayAllInviteBtn(bool matching);
    bool startMatch_ = false;   // opponents are being looked for: nobody can be asked
};

// A text with rules: its intent "RuleIndex" says which.
class LobbyRoomRuleCommonPanel final : public UIPanelBusinessBase {
    Ctl<UIText> title{this, "StoryTitle"}, content{this, "Connect"};
    Ctl<UIButton> background{this, "CloseCreditButton", click<&LobbyRoomRuleCommonPanel::CloseUI>},
        close{this, "BtnClose", click<&LobbyRoomRuleCommonPanel::CloseUI>};
    void OnShow() override;
};

// How others learn of the room: by a line in the public chat, or by a link.
class LobbyShareRoomPanel final : public UIPanelBusinessBase {
    using This = LobbyShareRoomPanel;
    Ctl<UIComponent> body{this, "Bg"};
    Ctl<UIButton> close{this, "BtnClose", click<&This::CloseUI>},
        chat{this, "BtnChat", click<&This::OnBtnChat>}, out{this, "BtnOut", click<&This::OnBtnOut>};
    void OnShow() override;
    void OnBtnChat();
    void OnBtnOut();
};
}   // namespace GameUI
