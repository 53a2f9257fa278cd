#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include "lobby/profile/name_bar.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/screens/seat_menu.h"

namespace GameUI {
// Argument of LOBBY_TEAM_CLOSE_STATETEXT: a seat's menu opens or closes, and covers the texts to its right.
struct ParamInfo {
    bool IsOpen = false;
    float PosX = 0;
};

// A seat on a room's screen: who sits there, and what a tap on the player or on the free seat does. Items
// have the same numbers as the room's seats; 10 and 11 are the referees'.
class LobbyTenantCustomRoomSlotIndex final : public UIContentItem {
    using This = LobbyTenantCustomRoomSlotIndex;

public:
    void Refresh() override;
    void Reset() override { menu_->Close(); }
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;
    void OnHide() override { menu_->OnHide(); }
    void OnDispose() override;

private:
    struct : SeatPart {
        Ctl<UIImage> lockImage{this, "LockImage"};
        Ctl<UIButton> seatButton{this, "SeatButton"};
    } nullReferee_;

    struct : SeatPart {
        Ctl<UIImage> seatImage{this, "SeatImage"};
        Ctl<UIButton> seatButton{this, "SeatButton"};
    } nullHero_;

    struct : SeatPart {
        Ctl<UIButton> iconButton{this, "IconButton"}, swapButton{this, "SwapButton"};
        Ctl<UIImage> iconButtonBgImage{this, "IconButtonbg"}, checkmark{this, "Checkmark"},
            masterSign{this, "MasterSign"}, headImage{this, "ImageHead"}, headBoxImage{this, "HeadBoxImage"};
        Ctl<UINameBar> nameBar{this, "UINameBar"};
        Ctl<UIText> swapTimeText{this, "SwapTime"}, swapStateText{this, "SwapState"};
        Ctl<UIComponent> swap{this, "Swap"};
    } hero_;

    struct : SeatPart {   // the master's actions on a free referee's seat
        Ctl<UIButton> closeButton{this, "ButtonClose"}, seatButton{this, "ButtonSeat"},
            lockButton{this, "ButtonLock"};
    } referee_;
    Ref<SeatMenu> menu_;
    Ref<UIText> stateText_;   // how long the player may not join matches

    static Ref<MobaRoom::Room> CurRoom();
    MobaRoom::SeatInfo* Seat() const;   // null without a room
    bool IsOwnSeat() const { return summoner_ && summoner_->IsPlayer(); }
    int PlayerSeatIndex() const;   // -1 if the player has none

    void RefreshPosition();
    void ShowCampPictures();
    void ClearHero();
    void ShowSummoner();
    void RefreshSeatSwap();
    void RefreshSwapInterval();
    void ShowPunishment();
    void UpdateStateTime();
    void OnCloseStateText(const ParamInfo& param);

    void OnClickOpenOperateAreaPanel();
    void OnReceiveClickFriendHeadBox(const std::string& uid);
    void OnMenuToggled(bool open);

    static bool RefusesWhileMatching();
    bool RefusesReferee() const;
    void ReqChangePos();
    void ReqLockSeat(bool open);
    void OnClickSlot();
    void OnClickSwapButton();
    void OnClickRefereeSlot();
    void OnClickSeatReferee();
    void OnClickLockReferee();
    void OnCloseRefereeArea() { referee_.frame->SetActive(false); }

    Ref<Summoner> summoner_;   // who sits there
    Ref<ITimer> updateStateTime_;
    bool hasMask_ = false;   // another seat's menu covers the text
    bool isSwapping_ = false, hasCampPictures_ = false;
    Vector2 initSwapSize_{1, 1};
    Subscriptions listening_;
};
}   // namespace GameUI
