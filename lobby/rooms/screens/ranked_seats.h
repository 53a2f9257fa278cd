#pragma once
#include "base/fatal_define.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include "lobby/profile/name_bar.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/screens/seat_menu.h"

namespace GameUI {
// A seat in a ranked team: the player, their rank, and a menu for the other members. A tap on a free seat
// invites friends. Three layouts use it, each with its own names; controls that a layout lacks aren't shown.
class RankedSeat : public UIContentItem {
public:
    void Refresh() override;
    void Reset() override { menu_->Close(); }
    void OnUpdate(float elapse) override;

protected:
    struct Names {
        const char *head, *icon, *score, *state, *master;
        const char *sign = "", *rank = "", *freeze = "", *reputation = "", *empty = "";
        bool centersPlayer = true;   // the player sits in the middle, whatever their seat in the room
        bool progress = true;        // shows the next level's score for other players, too
        bool asksOnce = true;        // see SeatMenu
        // The error code for a level that is missing in the table.
        int faultCode = FatalDefine::LobbyArenaRankRoomSlotIndexNullException;
    };

    explicit RankedSeat(const Names& names);

    void OnInit() override;
    void OnHide() override { menu_->OnHide(); }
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

    bool IsOwnSeat() const { return summoner_ && summoner_->IsPlayer(); }
    MobaRoom::SeatInfo* Seat() const;
    void ShowEmpty();
    void ShowState();
    void RefreshRankInfo();
    void RefreshOwnState();
    void OnShowOperation(int index);
    void OnHeadBtnClick();
    void OnInvite();

    Ref<Summoner> summoner_;
    Ref<SeatMenu> menu_;
    float elapsed_ = 0;
    Subscriptions listening_;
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
