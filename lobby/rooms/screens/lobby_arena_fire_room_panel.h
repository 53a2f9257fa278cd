/*
 * Presents a fire match team as a list of five seat rows on top of the shared seat list panel. The
 * panel owns the list and the rule button, while each row adapts the common SeatRow behaviour
 * through its overrides and adds a permission button of its own.
 */
#pragma once
#include "lobby/rooms/screens/seat_list_room_panel.h"

namespace GameUI {
// A team of five before a fire match.
class LobbyArenaFireRoomPanel final : public SeatListRoomPanel {
public:
    LobbyArenaFireRoomPanel() : SeatListRoomPanel({"Title.FireMatch5V5Room", {}}) {}

    class LobbyArenaFireRoomIndexListItemBusiness final : public SeatRow {
        using This = LobbyArenaFireRoomIndexListItemBusiness;
        Ctl<UIButton> permissionButton{this, "PermissionBtn", click<&This::OnPermissionBtnClick>};

    public:
        explicit LobbyArenaFireRoomIndexListItemBusiness(LobbyArenaFireRoomPanel& panel)
            : SeatRow(panel, "Tip") {}

    private:
        void OnRefresh() override;
        bool IsCovered() const override;
        void OnFreeSeat() override;
        void OnPermissionBtnClick();
    };

private:
    Ctl<UIList> fireRoomSeatList{this, "FireRoomSeats", rows<LobbyArenaFireRoomIndexListItemBusiness>};
    Ctl<UIButton> ruleButton{this, "BtnRule", click<&LobbyArenaFireRoomPanel::OnClickRule>};

    void OnInit(UIPanel& panel) override;
    // The count doesn't depend on how many players are present, so a row must also cope with a
    // free seat.
    void RefreshView() override { fireRoomSeatList->SetCount(5); }
};
}   // namespace GameUI
