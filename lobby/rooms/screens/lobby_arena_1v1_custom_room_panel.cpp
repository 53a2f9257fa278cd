/*
 * Runs the screen of a duel room with two lists of two rows. A row's index is turned into a seat
 * position: the players have 0 and 5, the observers 10 and 11. Clicks on observer seats become
 * requests to move or lock, and the rows change when the seats are refreshed.
 */
#include "lobby/rooms/screens/lobby_arena_1v1_custom_room_panel.h"
#include "core/panels/windows/window.h"
#include "lobby/rooms/events.h"

namespace GameUI {
using namespace MobaRoom;

void LobbyArena1v1CustomRoomPanel::RefreshView() {
    for (const auto* const list : {&seat1V1List, &observer1V1List}) (*list)->SetCount(2);
}

bool LobbyArena1v1CustomRoomPanel::HasTip(const SeatInfo& seat) const {
    // A free referee's seat offers the master something to do, namely locking it, so it has a tip
    // beyond the cases of the base class.
    const bool canLock = seat.Camp == Camp::Referee && !seat.Summoner() && IsMaster();
    return canLock || SeatListRoomPanel::HasTip(seat);
}

std::string LobbyArena1v1CustomRoomPanel::MapName() const {
    const Ref<Room> room = CurRoom();
    const int map = room ? room->RoomInfo->InstanceType : 0;
    const char* const key = map == MapId::Duel        ? "Custom1v1_Mode_Normal"
                            : map == MapId::DuelArena ? "Custom1v1_Mode_Arena"
                                                      : nullptr;
    // On other maps, or without a room, the terrain's name stands alone.
    return key ? LocalText("Text.List", GetTerrainName(), LocalText(key)) : GetTerrainName();
}

void LobbyArena1v1CustomRoomPanel::LobbyArena1v1CustomObserverIndex::OnRefresh() {
    SeatRow::OnRefresh();
    const SeatInfo* const seat = Seat();
    emptyTip->SetActive(!summoner_ && IsOpen());
    unlockButton->SetActive(!summoner_ && seat && seat->IsLock);
}

void LobbyArena1v1CustomRoomPanel::LobbyArena1v1CustomObserverIndex::OnFreeSeat() {
    // The master can move or lock, so he gets the tip to choose from. For others moving is the one
    // option and happens at once.
    if (SeatActions::PlayerIsMaster())
        panel_.OpenTip(Pos());
    else
        SeatActions::MoveTo(Pos());
}

void LobbyArena1v1CustomRoomPanel::LobbyArena1v1CustomObserverIndex::OnPlayerSwitchBtnClick() {
    SeatActions::MoveTo(Pos());
    panel_.OpenTip(-1);
}

void LobbyArena1v1CustomRoomPanel::LobbyArena1v1CustomObserverIndex::OnLockBtnClick() { Open(false); }
void LobbyArena1v1CustomRoomPanel::LobbyArena1v1CustomObserverIndex::OnUnlockBtnClick() { Open(true); }

void LobbyArena1v1CustomRoomPanel::LobbyArena1v1CustomObserverIndex::Open(bool open) {
    if (!SeatActions::PlayerIsMaster()) return Window::Hint("Tip.RefereeSeatLock");
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        room->RaiseEvent(RoomEventDefine::ROOM_REQ_LOCK_SEAT, RoomLockSeatArgs{.pos = Pos(), .open = open});
    // No seat has position -1, so this leaves no tip open.
    panel_.OpenTip(-1);
}
}   // namespace GameUI
