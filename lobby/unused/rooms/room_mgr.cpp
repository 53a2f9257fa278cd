/*
 * Keeps the rooms in the order they were added, with one of them as the current room. Rooms are
 * found by the id in their RoomInfo, and adding one drops an earlier room with the same id. When
 * the current room is removed, the newest one left becomes current.
 */
#include "lobby/unused/rooms/room_mgr.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameRoom {
static auto HasId(std::int64_t id) {
    return [=](const Ref<Room>& room) { return room->RoomInfo->Id == id; };
}

Ref<Room> RoomMgr::GetRoom(std::int64_t roomId) const {
    const auto room = std::ranges::find_if(rooms_, HasId(roomId));
    return room == rooms_.end() ? nullptr : *room;
}

bool RoomMgr::AddRoom(const Ref<Room>& room) {
    if (!room) return false;
    const bool isNew = std::erase_if(rooms_, HasId(room->RoomInfo->Id)) == 0;
    rooms_.push_back(room);
    return isNew;
}

bool RoomMgr::RemoveRoom(std::int64_t roomId) {
    const Ref<Room> room = GetRoom(roomId);
    if (!room) return false;
    // Erased before the fallback below, so that BackLastRoom can't choose this room again.
    std::erase(rooms_, room);
    room->Dispose();
    if (room == curRoom_ && !BackLastRoom()) curRoom_ = nullptr;
    return true;
}

void RoomMgr::RemoveRoom(RoomStates state) {
    // Walks a copy, since RemoveRoom takes entries out of rooms_.
    for (const Ref<Room>& room : std::vector(rooms_))
        if (room->RoomInfo->State == state) RemoveRoom(room->RoomInfo->Id);
}

bool RoomMgr::SetCurRoom(std::int64_t roomId) {
    const Ref<Room> room = GetRoom(roomId);
    if (!room) return false;
    curRoom_ = room;
    room->EnableView(true);
    return true;
}

bool RoomMgr::BackLastRoom() { return !rooms_.empty() && SetCurRoom(rooms_.back()->RoomInfo->Id); }

void RoomMgr::Clear() {
    for (const Ref<Room>& room : std::exchange(rooms_, {})) room->Clear();
    curRoom_ = nullptr;
}
}   // namespace GameRoom
