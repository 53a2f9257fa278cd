#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll_rect.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/name_bar.h"

namespace GameUI {
// A row with a player who can be invited into the current room: a friend, a member of the legion or of the
// battle team, or somebody who joined the game by an invitation code.
class InviteeRow : public UIListItemBusiness {
public:
    // Invites the player. The row's button is then disabled for some seconds.
    static void SendInvite(const std::string& uid, UIButton& button, UIListItemBusiness& row);

protected:
    struct Invitee {
        std::string uid;
        PlayerLook look;
        int ladderLevel = 0, ladderStatusFlag = 0;
        SummonerState state{};
        std::string stateText;
    };

    void Show(const Invitee& invitee);
    void ShowState(const std::string& text) { stateText->SetText(text); }
    Ctl<UIButton> inviteButton{this, "InviteButton", click<&InviteeRow::OnInvite>};

private:
    void OnInvite();
    void OnUserIconClick();
    Ctl<UINameBar> nameBar{this, "NameText"};
    Ctl<UIText> stateText{this, "StateText"}, noRankText{this, "HaveHintText"};
    Ctl<UIImage> userHeadImage{this, "ImageUserHead"}, headBoxImage{this, "HeadFrame"},
        rankSignImage{this, "RankSign"}, onlineBg{this, "OnlineImage"};
    Ctl<UIButton> iconButton{this, "icon", click<&InviteeRow::OnUserIconClick>};
    std::string uid_;
};
}   // namespace GameUI
