#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/gameroom/room.h"
#include "lobby/profile/name_bar.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameUI {
// Base of the room screens: the map's name, buttons to start and to leave, invitations and the chat. They
// show the current room, and send it requests as events.
class LobbyRoomBasePanel : public UIPanelBusinessBase {
protected:
    void OnStart() override;
    void OnShow() override;
    virtual void SetViewModel() = 0;   // redraws the room

private:
    void OnStartButtonClick();
    void OnBackBtnClick();
    void OnCancelMatchBtnClick();
    void OnCloseSpeedyBtnClick();

    Ctl<UIText> TextMapName{this, "TextMapName"};
    Ctl<UIButton> StartButton{this, "StartButton", click<&LobbyRoomBasePanel::OnStartButtonClick>},
        BackBtn{this, "BackBtn", click<&LobbyRoomBasePanel::OnBackBtnClick>},
        CancelMatchBtn{this, "CancelMatchBtn", click<&LobbyRoomBasePanel::OnCancelMatchBtnClick>},
        CloseSpeedyBtn{this, "CloseSpeedyBtn", click<&LobbyRoomBasePanel::OnCloseSpeedyBtnClick>};
    Weak<UIUniverse> speedyChat_;
};

// Two teams of five, and two observers. A tap on a player's portrait opens the seat's menu, one at a time;
// the master can also open one for a free observer's seat.
class LobbyCustomRoomPanel final : public LobbyRoomBasePanel {
    class SeatRow;
    template <int first> class TeamRow;
    class ObserverRow;
    Ctl<UIList> BlueList{this, "BlueList"}, RedList{this, "RedList"}, ObserverList{this, "ObserverList"};
    Ctl<UIComponent> ObserverSeats{this, "ObserverSeats"};
    Ctl<UIButton> ObserverBtn{this, "ObserverBtn", click<&LobbyCustomRoomPanel::OnObserverBtnClick>},
        CloseTipBtn{this, "CloseTipBtn", click<&LobbyCustomRoomPanel::CloseTip>};
    Ctl<UIText> ObserverSeatText{this, "ObserverSeatText"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void SetViewModel() override;
    void OpenTip(int pos);   // or closes it
    void CloseTip() { OpenTip(-1); }
    void CloseTipOf(std::initializer_list<int> seats);   // when somebody enters or leaves there
    void OnExitOthers(const GameRoom::RoomExitArgs& args) { CloseTipOf({args.pos}); }
    void OnKickOutOthers(const GameRoom::RoomKickArgs& args) { CloseTipOf({args.pos}); }
    void OnSwitchPos(const GameRoom::RoomSwitchPosArgs& args) { CloseTipOf({args.originPos, args.newPos}); }
    void OnSwapPosResp(const GameRoom::RoomSwapRespArgs& args);
    void OnObserverBtnClick() { ObserverSeats->SetActive(!ObserverSeats->Active()); }
    int tip_ = -1;   // the seat whose menu is open
};

// The player's team, with the player in the middle.
class LobbyMatchRoomPanel final : public LobbyRoomBasePanel {
    class MatchRoomHoleListItemBusiness;
    Ctl<UIList> HoleList{this, "HoleList"};
    std::vector<Ref<Summoner>> places_;   // null if free

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void SetViewModel() override;
};

// Shown when opponents have been found: everybody has to accept in time, and sees how many have.
class LobbyConfirmMatchPanel final : public UIPanelBusinessBase {
    using This = LobbyConfirmMatchPanel;
    struct ConfirmListUIListItemBusiness final : UIListItemBusiness {
        explicit ConfirmListUIListItemBusiness(LobbyConfirmMatchPanel& panel) : panel(panel) {}
        void OnRefresh() override;
        Ctl<UIImage> ActiveImg{this, "ActiveImg"}, GrayImg{this, "GrayImg"};
        LobbyConfirmMatchPanel& panel;
    };
    Ctl<UIButton> ConfirmBtn{this, "ConfirmBtn", click<&This::OnConfirmBtnClick>};
    Ctl<UIText> ConfirmText{this, "ConfirmText"}, ConfirmNumText{this, "ConfirmNumText"},
        TimeText{this, "TimeText"};
    Ctl<UIList> ConfirmList{this, "ConfirmList", rows<ConfirmListUIListItemBusiness>};
    Ctl<UIFxImage> FxLoop{this, "FxLoop"}, FxStart{this, "FxStart"}, FxEnd{this, "FxEnd"},
        FxLoopTurn{this, "FxLoopTurn"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    static int GetTotalCount();
    void OnRefreshConfirmBtnState();
    void OnRoomVmConfirmMatch();
    void OnConfirmBtnClick();
    void OnFxTime();
    void DeactivateAllFx();
    void SetProgressShow(float left);
    int confirmCount_ = 0;
};
}   // namespace GameUI
