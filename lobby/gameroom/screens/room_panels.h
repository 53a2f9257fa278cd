#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/gameroom/room.h"
#include "lobby/profile/name_bar.h"

namespace GameRoom {
// What the screens of rooms have in common: the map's name, the way on and back, invitations and the chat.
// They show the current room, and ask it by events.
class LobbyRoomBasePanel : public GameUI::UIPanelBusinessBase {
protected:
    template <class T> using Ctl = GameUI::Ctl<T>;
    using UIButton = GameUI::UIButton;
    using UIComponent = GameUI::UIComponent;
    using UIImage = GameUI::UIImage;
    using UIText = GameUI::UIText;

    void OnStart() override;
    void OnShow() override;
    virtual void SetViewModel() = 0;   // draws the room anew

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

// Two teams of five, and two observers. A player's head opens the menu of his seat, one at a time; for the
// master a free observer's seat has one, too.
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
    void CloseTipOf(std::initializer_list<int> seats);   // somebody comes or goes there
    void OnExitOthers(const RoomExitArgs& args) { CloseTipOf({args.pos}); }
    void OnKickOutOthers(const RoomKickArgs& args) { CloseTipOf({args.pos}); }
    void OnSwitchPos(const RoomSwitchPosArgs& args) { CloseTipOf({args.originPos, args.newPos}); }
    void OnSwapPosResp(const RoomSwapRespArgs& args);
    void OnObserverBtnClick() { ObserverSeats->SetActive(!ObserverSeats->Active()); }
    int tip_ = -1;   // the seat whose menu is open
};

// The player in the middle of his team.
class LobbyMatchRoomPanel final : public LobbyRoomBasePanel {
    class MatchRoomHoleListItemBusiness;
    Ctl<GameUI::UIList> HoleList{this, "HoleList"};
    std::vector<Ref<Summoner>> places_;   // none: a free one

    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void SetViewModel() override;
};

// Opponents are found: everybody has to accept before the time is over, and sees how many have.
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
