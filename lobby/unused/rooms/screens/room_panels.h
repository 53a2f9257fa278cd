#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/profile/name_bar.h"
#include "lobby/unused/rooms/room.h"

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

    Ctl<UIText> mapNameText{this, "TextMapName"};
    Ctl<UIButton> startButton{this, "StartButton", click<&LobbyRoomBasePanel::OnStartButtonClick>},
        backButton{this, "BackBtn", click<&LobbyRoomBasePanel::OnBackBtnClick>},
        cancelMatchButton{this, "CancelMatchBtn", click<&LobbyRoomBasePanel::OnCancelMatchBtnClick>},
        closeSpeedyButton{this, "CloseSpeedyBtn", click<&LobbyRoomBasePanel::OnCloseSpeedyBtnClick>};
    Weak<UIUniverse> speedyChat_;
};

// Two teams of five, and two observers. A tap on a player's portrait opens the seat's menu, one at a time;
// the master can also open one for a free observer's seat.
class LobbyCustomRoomPanel final : public LobbyRoomBasePanel {
    class SeatRow;
    template <int first> class TeamRow;
    class ObserverRow;
    Ctl<UIList> blueList{this, "BlueList"}, redList{this, "RedList"}, observerList{this, "ObserverList"};
    Ctl<UIComponent> observerSeatArea{this, "ObserverSeats"};
    Ctl<UIButton> observerButton{this, "ObserverBtn", click<&LobbyCustomRoomPanel::OnObserverBtnClick>},
        closeTipButton{this, "CloseTipBtn", click<&LobbyCustomRoomPanel::CloseTip>};
    Ctl<UIText> observerSeatText{this, "ObserverSeatText"};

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
    void OnObserverBtnClick() { observerSeatArea->SetActive(!observerSeatArea->Active()); }
    int tip_ = -1;   // the seat whose menu is open
};

// The player's team, with the player in the middle.
class LobbyMatchRoomPanel final : public LobbyRoomBasePanel {
    class MatchRoomHoleListItemBusiness;
    Ctl<UIList> holeList{this, "HoleList"};
    std::vector<Ref<Summoner>> places_;   // null if free

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void SetViewModel() override;
};

// Shown when opponents have been found: everybody has to accept in time, and sees how many have.
class LobbyConfirmMatchPanel final : public UIPanelBusinessBase {
    using This = LobbyConfirmMatchPanel;

    struct ConfirmListUIListItemBusiness final : PanelRow<LobbyConfirmMatchPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        Ctl<UIImage> activeImage{this, "ActiveImg"}, grayImage{this, "GrayImg"};
    };

    Ctl<UIButton> confirmButton{this, "ConfirmBtn", click<&This::OnConfirmBtnClick>};
    Ctl<UIText> confirmText{this, "ConfirmText"}, confirmNumText{this, "ConfirmNumText"},
        timeText{this, "TimeText"};
    Ctl<UIList> confirmList{this, "ConfirmList", rows<ConfirmListUIListItemBusiness>};
    Ctl<UIFxImage> loopEffect{this, "FxLoop"}, startEffect{this, "FxStart"}, endEffect{this, "FxEnd"},
        loopTurnEffect{this, "FxLoopTurn"};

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
