#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/gameroom/room.h"
#include "lobby/profile/name_bar.h"

namespace GameRoom {
// Base of the room screens: the map's name, buttons to start and to leave, invitations and the chat. They
// show the current room, and send it requests as events.
class LobbyRoomBasePanel : public GameUI::UIPanelBusinessBase {
protected:
    template <class T> using Ctl = GameUI::Ctl<T>;
    using UIButton = GameUI::UIButton;
    using UIComponent = GameUI::UIComponent;
    using UIImage = GameUI::UIImage;
    using UIText = GameUI::UIText;

    void OnStart() override;
    void OnShow() override;
    virtual void SetViewModel() = 0;   // redraws the room

private:
    void OnStartButtonClick();
    void OnBackBtnClick();
    void OnCancelMatchBtnClick();
    void OnCloseSpeedyBtnClick();

    Ctl<UIText> TextMapName{this, "TextMapName"};
    Ctl<UIButton> StartButton{this, "StartButton", GameUI::click<&LobbyRoomBasePanel::OnStartButtonClick>},
        BackBtn{this, "BackBtn", GameUI::click<&LobbyRoomBasePanel::OnBackBtnClick>},
        CancelMatchBtn{this, "CancelMatchBtn", GameUI::click<&LobbyRoomBasePanel::OnCancelMatchBtnClick>},
        CloseSpeedyBtn{this, "CloseSpeedyBtn", GameUI::click<&LobbyRoomBasePanel::OnCloseSpeedyBtnClick>};
    Weak<UIUniverse> speedyChat_;
};

// Two teams of five, and two observers. A tap on a player's portrait opens the seat's menu, one at a time;
// the master can also open one for a free observer's seat.
class LobbyCustomRoomPanel final : public LobbyRoomBasePanel {
    class SeatRow;
    template <int first> class TeamRow;
    class ObserverRow;
    Ctl<GameUI::UIList> BlueList{this, "BlueList"}, RedList{this, "RedList"},
        ObserverList{this, "ObserverList"};
    Ctl<UIComponent> ObserverSeats{this, "ObserverSeats"};
    Ctl<UIButton> ObserverBtn{this, "ObserverBtn", GameUI::click<&LobbyCustomRoomPanel::OnObserverBtnClick>},
        CloseTipBtn{this, "CloseTipBtn", GameUI::click<&LobbyCustomRoomPanel::CloseTip>};
    Ctl<UIText> ObserverSeatText{this, "ObserverSeatText"};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void SetViewModel() override;
    void OpenTip(int pos);   // or closes it
    void CloseTip() { OpenTip(-1); }
    void CloseTipOf(std::initializer_list<int> seats);   // when somebody enters or leaves there
    void OnExitOthers(const RoomExitArgs& args) { CloseTipOf({args.pos}); }
    void OnKickOutOthers(const RoomKickArgs& args) { CloseTipOf({args.pos}); }
    void OnSwitchPos(const RoomSwitchPosArgs& args) { CloseTipOf({args.originPos, args.newPos}); }
    void OnSwapPosResp(const RoomSwapRespArgs& args);
    void OnObserverBtnClick() { ObserverSeats->SetActive(!ObserverSeats->Active()); }
    int tip_ = -1;   // the seat whose menu is open
};

// The player's team, with the player in the middle.
class LobbyMatchRoomPanel final : public LobbyRoomBasePanel {
    class MatchRoomHoleListItemBusiness;
    Ctl<GameUI::UIList> HoleList{this, "HoleList"};
    std::vector<Ref<Summoner>> places_;   // null if free

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void SetViewModel() override;
};

// Shown when opponents have been found: everybody has to accept in time, and sees how many have.
class LobbyConfirmMatchPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyConfirmMatchPanel;
    struct ConfirmListUIListItemBusiness final : GameUI::UIListItemBusiness {
        explicit ConfirmListUIListItemBusiness(LobbyConfirmMatchPanel& panel) : panel(panel) {}
        void OnRefresh() override;
        Ctl<GameUI::UIImage> ActiveImg{this, "ActiveImg"}, GrayImg{this, "GrayImg"};
        LobbyConfirmMatchPanel& panel;
    };
    Ctl<GameUI::UIButton> ConfirmBtn{this, "ConfirmBtn", GameUI::click<&This::OnConfirmBtnClick>};
    Ctl<GameUI::UIText> ConfirmText{this, "ConfirmText"}, ConfirmNumText{this, "ConfirmNumText"},
        TimeText{this, "TimeText"};
    Ctl<GameUI::UIList> ConfirmList{this, "ConfirmList", GameUI::rows<ConfirmListUIListItemBusiness>};
    Ctl<GameUI::UIFxImage> FxLoop{this, "FxLoop"}, FxStart{this, "FxStart"}, FxEnd{this, "FxEnd"},
        FxLoopTurn{this, "FxLoopTurn"};

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    static int GetTotalCount();
    void OnRefreshConfirmBtnState();
    void OnRoomVmConfirmMatch();
    void OnConfirmBtnClick();
    void OnFxTime(int);
    void DeactivateAllFx();
    void SetProgressShow(float left);
    int confirmCount_ = 0;
};
}   // namespace GameRoom
