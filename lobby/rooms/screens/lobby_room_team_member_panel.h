#pragma once
#include "lobby/rooms/screens/invitee_row.h"
#include "lobby/share/friend_invites.h"
#include "lobby/teams/team_model.h"

namespace GameUI {
// The members of the player's battle team, who can be invited into a tournament's room.
class LobbyRoomTeamMemberPanel final : public UIPanelBusinessBase {
    using This = LobbyRoomTeamMemberPanel;

public:
    class LobbyFriendSlotIndexListItemBusiness final : public PanelRow<LobbyRoomTeamMemberPanel, InviteeRow> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
    };

private:
    Ctl<UIList> contentList{this, "Content", rows<LobbyFriendSlotIndexListItemBusiness>};
    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIScrollRect> scroll{this, "Scroll"};

    void OnShow() override;
    void OnHide() override { contentList->SetCount(0); }
    void ShowMembers();
    void OnTeamMemberStates();
    std::vector<TeamMemberMsg> members_;
};

// Players to invite who are connected to the player by an invitation code, entered by either side.
class LobbyFriendInvitePanel final : public UIPanelBusinessBase {
    class ContentUIListItemBusiness final : public PanelRow<LobbyFriendInvitePanel, InviteeRow> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
    };

    Ctl<UIList> contentList{this, "Content", rows<ContentUIListItemBusiness>};
    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIScrollRect> scroll{this, "Scroll"};
    Ctl<UIComponent> noPlayerTip{this, "NoPlayerTip"};

    void OnStart() override;
    void OnShow() override;
    void OnRefreshView();
    std::vector<Ref<FriendInviteData>> friends_;
};
}   // namespace GameUI
