#pragma once
#include "lobby/rooms/screens/seat_list_room_panel.h"

namespace GameUI {
// A custom room for a duel: two players, and two seats to watch from.
class LobbyArena1v1CustomRoomPanel final : public SeatListRoomPanel {
public:
    LobbyArena1v1CustomRoomPanel() : SeatListRoomPanel({"Title.CustomRoom", {}}) {}

private:
    struct LobbyArena1v1CustomSeatIndex final : SeatRow {
        explicit LobbyArena1v1CustomSeatIndex(LobbyArena1v1CustomRoomPanel& panel) : SeatRow(panel, "Tip") {}
        int Pos() const override { return Index() * 5; }   // one seat on each side
    };

public:
    // A seat to watch from. The master can lock a free one.
    class LobbyArena1v1CustomObserverIndex final : public SeatRow {
        using This = LobbyArena1v1CustomObserverIndex;
        Ctl<UIComponent> emptyTip{this, "EmptyTip"};
        Ctl<UIButton> unlockButton{this, "UnlockBtn", click<&This::OnUnlockBtnClick>},
            lockButton{this, "LockBtn", click<&This::OnLockBtnClick>},
            playerSwitchButton{this, "PlayerSwitchBtn", click<&This::OnPlayerSwitchBtnClick>};

    public:
        explicit LobbyArena1v1CustomObserverIndex(LobbyArena1v1CustomRoomPanel& panel)
            : SeatRow(panel, "HasTip") {}

    private:
        int Pos() const override { return 10 + Index(); }
        void OnRefresh() override;
        void OnFreeSeat() override;
        void OnLockBtnClick();
        void OnUnlockBtnClick();
        void Open(bool open);
        void OnPlayerSwitchBtnClick();
    };

private:
    Ctl<UIList> seat1V1List{this, "Seat1v1List", rows<LobbyArena1v1CustomSeatIndex>},
        observer1V1List{this, "Observer1v1List", rows<LobbyArena1v1CustomObserverIndex>};

    void RefreshView() override;
    bool HasTip(const MobaRoom::SeatInfo& seat) const override;
    std::string MapName() const override;
};
}   // namespace GameUI
