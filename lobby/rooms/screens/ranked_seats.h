#pragma once
#include "base/fatal_define.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/rooms/screens/lobby_tenant_custom_room_slot_index.h"

namespace GameMsg {
struct FriendRequestMakeFriendResponse;
}   // namespace GameMsg

namespace GameUI {
// A seat in a ranked team: the player, their rank, and a menu for the other members. A tap on a free seat
// invites friends. Three layouts use it, each with its own names; controls that a layout lacks aren't shown.
class RankedSeat : public UIContentItem {
public:
    void Refresh() override;
    void Reset() override;
    void OnUpdate(float elapse) override;

protected:
    struct Names {
        const char *head, *icon, *score, *state, *master;
        const char *sign = "", *rank = "", *freeze = "", *reputation = "", *empty = "";
        bool centersPlayer = true;   // the player sits in the middle, whatever their seat in the room
        bool progress = true;        // shows the next level's score for other players, too
        bool asksOnce = true;        // the friend request button stays gray after a tap
        // The error code for a level that is missing in the table.
        int faultCode = FatalDefine::LobbyArenaRankRoomSlotIndexNullException;
    };

    explicit RankedSeat(const Names& names);

    void OnInit() override;
    void OnShow() override;
    void OnHide() override { whileShown_.Clear(); }
    void OnDispose() override;

private:
    using This = RankedSeat;
    const Names names_;

    struct Face : SeatPart {
        explicit Face(const Names& names);
        Ctl<UIImage> head, icon, master, namebg{this, "namebg"}, sign;
        Ctl<UINameBar> name{this, "Name"};
        Ctl<UIText> scoreText, stateText, rankText, freezeText, reputationText;
        Ctl<UIButton> emptyButton, headButton{this, "HeadBtn", optional};
    } face_;

    struct : SeatPart {
        Ctl<UIButton> closeButton{this, "ButtonClose"}, kickButton{this, "ButtonKick"},
            addFriendButton{this, "ButtonAddFriend"}, permissionsButton{this, "ButtonQuanxian"};
        Ctl<UIComponent> sendAddFriend{this, "SendAddFriend", optional};
    } operate_;

    bool IsOwnSeat() const { return summoner_ && summoner_->IsPlayer(); }
    MobaRoom::SeatInfo* Seat() const;
    void ShowEmpty();
    void ShowState();
    void RefreshRankInfo();
    void RefreshOwnState();
    void CheckButtons();
    void OpenMenu(bool open);
    void OnShowOperation(int index);
    void OnHeadBtnClick();
    void OnInvite();
    void OnKick();
    void OnAddFriend();
    void OnPermission();
    void OnMatching(bool matching);
    void OnFriendAsked(const GameMsg::FriendRequestMakeFriendResponse& answer);
    void OnFriendRefresh();

    Ref<Summoner> summoner_;
    bool isMatching_ = false, hasRequestedFriend_ = false;
    float elapsed_ = 0;
    Subscriptions whileShown_, whileAlive_;
};

// A seat in a team of two.
class LobbyArenaRankRoomSlotIndex final : public RankedSeat {
public:
    LobbyArenaRankRoomSlotIndex();
};

// The seats in a team of five: the player's own, and those beside it.
class LobbyFiveRankMasterSlotIndex final : public RankedSeat {
public:
    LobbyFiveRankMasterSlotIndex();
};

class LobbyFiveRankMemberSlotIndex final : public RankedSeat {
public:
    LobbyFiveRankMemberSlotIndex();
};
}   // namespace GameUI
