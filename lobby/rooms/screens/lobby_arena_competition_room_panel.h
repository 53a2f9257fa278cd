#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/touch/ui_gesture.h"
#include "lobby/profile/name_bar.h"
#include "lobby/rooms/room_mgr.h"

namespace GameUI {
// The room where two battle teams meet before a tournament match, which starts by itself. The player sees the
// seats of their own team; its captain and vice captain arrange them by dragging members.
class LobbyArenaCompetitionRoomPanel final : public UIPanelBusinessBase {
    using This = LobbyArenaCompetitionRoomPanel;

public:
    class LobbyArenaCompetitionRoomIndexListItemBusiness final
        : public PanelRow<LobbyArenaCompetitionRoomPanel> {
        using This = LobbyArenaCompetitionRoomIndexListItemBusiness;
        Ctl<UIComponent> hasBar{this, "HasBar"}, emptyBar{this, "EmptyBar"}, dragBar{this, "DragBar"};
        Ctl<UIImage> headIcon{this, "HeadIcon"}, headFrame{this, "HeadFrame"},
            captainFlag{this, "CaptainFlag"}, viceCaptainFlag{this, "ViceCaptainFlag"};
        Ctl<UINameBar> nameBar{this, "NameBar"};
        Ctl<UIText> levelText{this, "LevelText"}, emptyText{this, "EmptyText"};
        Ctl<UIButton> switchButton{this, "SwitchBtn", click<&This::OnSwitchBtnClick>};
        Ctl<UIGesture> gesture{this, "Gesture"};

    public:
        using PanelRow::PanelRow;

        void OnInit() override;
        void OnRefresh() override;

    private:
        int RealPos() const;   // the seat's number in the room
        void OnSwitchBtnClick();
        void OnTouchDown() { panel.Press(RealPos()); }
        void OnTouchDrag(const Gesture& finger) { panel.Drag(RealPos(), finger); }
        void OnTouchDragIn() { panel.Enter(RealPos()); }
        void OnTouchUp() { panel.Drop(); }
    };

private:
    Ctl<UIText> titleText{this, "TitleText"}, blueNameText{this, "BlueName"}, redNameText{this, "RedName"},
        countdownText{this, "Countdown"};
    Ctl<UIImage> blueFlag{this, "BlueFlag"}, redFlag{this, "RedFlag"}, headIcon{this, "HeadIcon"},
        headFrame{this, "HeadFrame"};
    Ctl<UIButton> blueTeamButton{this, "BlueTeamBtn", click<&This::OnBlueTeamBtnInteraction>},
        redTeamButton{this, "RedTeamBtn", click<&This::OnRedTeamBtnInteraction>},
        closeSpeedyButton{this, "CloseSpeedyBtn", click<&This::OnCloseSpeedyBtnClick>};
    Ctl<UIFxImage> countDownEffect{this, "CountDownFx"};
    Ctl<UIList> competitionSeatList{this, "CompetitionSeats",
                                    rows<LobbyArenaCompetitionRoomIndexListItemBusiness>};
    Ctl<UIComponent> dragItem{this, "DragItem"}, dragArea{this, "DragArea"};   // the dragged member; its area
    Ctl<UIComponent> ownBlue{this, "OwnBlue"}, ownRed{this, "OwnRed"};         // mark the player's team

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    static Ref<MobaRoom::Room> CurRoom() { return MobaRoom::RoomMgr::Instance().CurRoom(); }
    static bool IsRed();     // the player's team is
    static int LeftTime();   // seconds until the match starts; below 0 if not known
    void RefreshView();
    void SetTeamInfo(const MobaRoom::CpRoomInfo& tournament);
    static void QueryTeam(const MobaRoom::CpRoomTeamInfo* team);
    void OnBlueTeamBtnInteraction();
    void OnRedTeamBtnInteraction();
    void OnClickExitRoom();
    void OnCloseSpeedyBtnClick();
    void OnRefreshSpeedyView() { closeSpeedyButton->SetActive(!closeSpeedyButton->Active()); }

    // Dragging; seats have their numbers in the room.
    void Press(int seat);
    void Drag(int seat, const Gesture& finger);
    void Enter(int seat);
    void Drop();
    void StopDragging();
    int pressedSeat_ = -1, over_ = -1;
    bool dragging_ = false;

    int lastTime_ = 0;   // the second in which the countdown's effect played last
};
}   // namespace GameUI
