#pragma once
#include "core/ui/lists/ui_list.h"
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"
#include "lobby/rooms/screens/seat_actions.h"

namespace GameUI {
// A room whose seats are rows in lists. A tap on a player's portrait opens their menu, one at a time.
class SeatListRoomPanel : public LobbyArenaBaseRoomPanel {
public:
    void OpenTip(int pos);   // the menu of that seat; -1: none
    int OpenedTip() const { return tip_; }

protected:
    using LobbyArenaBaseRoomPanel::LobbyArenaBaseRoomPanel;
    Ctl<UIButton> closeAllTipButton{this, "CloseAllTipBtn", click<&SeatListRoomPanel::CloseAllTips>};

    void OnShow() override;
    void OnHide() override;
    void RefreshSeats() final;
    virtual void RefreshView() = 0;                              // the lists
    virtual bool HasTip(const MobaRoom::SeatInfo& seat) const;   // whether the seat has a menu
    virtual std::string MapName() const { return GetTerrainName(); }

private:
    void CloseAllTips() { OpenTip(-1); }
    int tip_ = -1;
};

// A row in the list of seats: a player, or a free seat that a tap takes.
class SeatRow : public UIListItemBusiness {
public:
    void OnRefresh() override;
    void OnUpdate(float elapse) override;

protected:
    SeatRow(SeatListRoomPanel& panel, const char* tip);
    virtual int Pos() const { return Index(); }        // number of the seat in the room
    virtual bool IsCovered() const { return false; }   // by another seat's menu
    virtual void OnFreeSeat() { SeatActions::MoveTo(Pos()); }
    MobaRoom::SeatInfo* Seat() const;
    bool IsOpen() const { return panel_.OpenedTip() == Pos(); }
    SeatListRoomPanel& panel_;
    Ref<Summoner> summoner_;

private:
    void OnHeadBtnClick() { panel_.OpenTip(IsOpen() ? -1 : Pos()); }
    void OnKickOutBtnClick();
    void OnAddFriendBtnClick();
    void ShowState();

    Ctl<UIComponent> hasBar{this, "HasBar"}, emptyBar{this, "EmptyBar"}, tip;
    Ctl<UIImage> headIcon{this, "HeadIcon"}, headFrame{this, "HeadFrame"}, masterFlag{this, "MasterFlag"};
    Ctl<UINameBar> nameBar{this, "NameBar"};
    Ctl<UIText> stateText{this, "StateText", optional};
    Ctl<UIButton> headButton{this, "HeadBtn", click<&SeatRow::OnHeadBtnClick>},
        kickOutButton{this, "KickOutBtn", click<&SeatRow::OnKickOutBtnClick>},
        addFriendButton{this, "AddFriendBtn", click<&SeatRow::OnAddFriendBtnClick>},
        switchButton{this, "SwitchBtn", click<&SeatRow::OnFreeSeat>};
    float elapsed_ = 0;
};
}   // namespace GameUI
