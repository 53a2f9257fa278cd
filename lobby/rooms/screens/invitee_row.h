#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll_rect.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/name_bar.h"

namespace GameUI {
// Somebody who can be asked into the current room: a friend, a member of the player's team, whom he brought
// into the game.
class InviteeRow : public UIListItemBusiness {
public:
    // The button of that row rests for some seconds: then he can be asked again.
    static void Ask(const std::string& uid, UIButton& button, UIListItemBusiness& row);

protected:
    struct Invitee {
        std::string uid, name, headPath, headBoxPath;   // of a picture without path the old one stays
        int vip = 0, headgear = 0, ladderLevel = 0, ladderStatusFlag = 0;
        SummonerState state{};
        std::string stateText;
    };
    void Show(const Invitee& invitee);
    void ShowState(const std::string& text) { stateText->SetText(text); }
    Ctl<UIButton> inviteButton{this, "InviteButton", click<&InviteeRow::OnInvite>};

private:
    void OnInvite();
    void OnUserIconClick();
    Ctl<UINameBar> nameText{this, "NameText"};
    Ctl<UIText> stateText{this, "StateText"}, txtNoRank{this, "HaveHintText"};
    Ctl<UIImage> imageUserHead{this, "ImageUserHead"}, headBoxImage{this, "HeadFrame"},
        imageRankSign{this, "RankSign"}, onlineBg{this, "OnlineImage"};
    Ctl<UIButton> icon{this, "icon", click<&InviteeRow::OnUserIconClick>};
    std::string uid_;
};
}   // namespace GameUI
