/*
 * Holds the known rooms in the order they were added, and the id of the current one. CurRoom looks
 * that id up in the list each time, so a room object can be replaced under the same id without
 * touching the id, and an id of -1 means no room. RemoveRoom is the full way out for the current
 * room, with the snapshot, the Invalid state and the notifications, while RemoveSaveRoom only
 * takes a room off the list. Switching goes through SetCurRoom, which hides the old room before it
 * shows the new one.
 */
#include "lobby/rooms/room_mgr.h"
#include "core/app/module_open_data.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "engine/text/localization.h"
#include "lobby/items/prop_status.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "protocol/messages/player_states.h"

namespace MobaRoom {
namespace {
// Captures the id by value, because the returned predicate outlives this call.
auto HasId(std::int64_t id) {
    return [=](const Ref<Room>& room) { return room->InstanceID() == id; };
}

const std::string& LocalUid() { return UserInfoManager::Instance().UID.Value(); }
}   // namespace

Ref<Room> RoomMgr::GetRoom(std::int64_t id) const {
    const auto found = std::find_if(rooms_.begin(), rooms_.end(), HasId(id));
    return found == rooms_.end() ? nullptr : *found;
}

bool RoomMgr::AddRoom(const Ref<Room>& room) {
    if (!room) return false;
    // A room with the same id is a newer copy of a known one. What only the client knows is
    // carried over here, before RemoveSaveRoom takes the old object off the list.
    if (const Ref<Room> last = GetRoom(room->InstanceID())) {
        room->previousState = last->RoomInfo->States;
        room->fromType = last->fromType;
        if (room->previousState == RoomStates::Matching)   // the search goes on
            room->RoomInfo->StartMatchTime = last->RoomInfo->StartMatchTime;
    }
    // RemoveRoom would be wrong here: for the current room it would reset curRoomId_ and mark the
    // room Invalid. This way the id stays, and CurRoom finds the new object, which also becomes
    // the newest in the list.
    const bool isNew = !RemoveSaveRoom(room->InstanceID());
    rooms_.push_back(room);
    return isNew;
}

bool RoomMgr::RemoveSaveRoom(std::int64_t id) {
    const auto found = std::find_if(rooms_.begin(), rooms_.end(), HasId(id));
    if (found == rooms_.end()) return false;
    const Ref<Room> removed = *found;   // its destructor may access the rooms
    rooms_.erase(found);
    return true;
}

bool RoomMgr::RemoveRoom(std::int64_t id) {
    const Ref<Room> room = GetRoom(id);
    if (!room) return false;
    // Only the current room needs these steps. The snapshot is taken before the state changes, and
    // the room becomes Invalid while it is still current and listed. The local Ref keeps it alive
    // until the end.
    if (id == curRoomId_) {
        CachePreRoomInfo(*room);
        room->SetRoomStates(RoomStates::Invalid);
        SetCurRoomId(-1);
        Raise(RefloatMateEventDefine::ExitRoomClearRTData);
    }
    RemoveSaveRoom(id);
    return true;
}

void RoomMgr::RemoveRoom(RoomStates state) {
    // Goes through a copy, because RemoveRoom erases from rooms_ and would invalidate the
    // iterators.
    for (const Ref<Room>& room : std::vector(rooms_))
        if (room->RoomInfo->States == state) RemoveRoom(room->InstanceID());
}

// Sets the field before the notifier, so that a listener that asks for CurRoom already gets the
// new room.
void RoomMgr::SetCurRoomId(std::int64_t id) {
    curRoomId_ = id;
    CurRoomID_TNF.SetValue(id);
}

bool RoomMgr::SetCurRoom(std::int64_t id) {
    const Ref<Room> room = GetRoom(id);
    if (!room) return false;
    // Choosing the current room again counts as success, but doesn't enable its view a second
    // time.
    if (id == curRoomId_) return true;
    if (const Ref<Room> last = CurRoom()) {
        // An Invalid room must stay so, or HaveFromBattleRoom would count it again. Any other room
        // falls back to Idle, while it is still the current one.
        if (last->RoomInfo->States != RoomStates::Invalid) last->SetRoomStates(RoomStates::Idle);
        last->EnableView(false);
    }
    SetCurRoomId(id);
    room->EnableView(true);
    // Has to follow SetCurRoomId, since it examines whichever room is current.
    CheckRoomInvalid();
    return true;
}

bool RoomMgr::SetLastIndexToCurRoom() {
    // AddRoom appends, so the last element is the newest room.
    if (!rooms_.empty()) return SetCurRoom(rooms_.back()->InstanceID());
    SetCurRoomId(-1);
    return false;
}

bool RoomMgr::BackPreRoom() {
    // Without a current room the id is -1, nothing is found and nothing changes. Otherwise
    // RemoveRoom has reset the id, and the next room is enabled in full. The result is true even
    // if no other room is left.
    if (!RemoveRoom(curRoomId_)) return false;
    SetLastIndexToCurRoom();
    return true;
}

void RoomMgr::CachePreRoomInfo(const Room& room) {
    const RoomInfo& info = *room.RoomInfo;
    // Builds a separate object, so later changes to the removed room don't reach the snapshot.
    // Only the uids and confirmations are copied, and just for the seats that both objects have:
    // with 10 and 6 seats, the first 6.
    preRoomInfo_ = make<RoomInfo>(info.Type);
    for (std::size_t pos = 0; pos < std::min(info.SeatsInfo.size(), preRoomInfo_->SeatsInfo.size()); ++pos) {
        preRoomInfo_->SeatsInfo[pos].Confirm = info.SeatsInfo[pos].Confirm;
        preRoomInfo_->SeatsInfo[pos].SetSummonerUid(info.SeatsInfo[pos].SummonerUid());
    }
}

// If the player was removed from this room while in another one, they are told now.
void RoomMgr::CheckRoomInvalid() const {
    const Ref<Room> room = CurRoom();
    if (!room) return;
    const RoomInfo& info = *room->RoomInfo;
    // The reason was stored in the room's data when the player was removed. Any other reason
    // raises no event.
    if (info.InvalidReason == InvalidReason::BeExit)
        room->RaiseEvent(RoomEventDefine::ROOM_BE_EXIT,
                         RoomExitArgs{info.Id, ExitReason(info.InvalidCode), info.Type, info.MaxPlayerNum});
    else if (info.InvalidReason == InvalidReason::BeKicked)
        room->RaiseEvent(RoomEventDefine::ROOM_EXIT_BE_KICKOUT,
                         RoomPosArgs{.roomId = info.Id, .reason = info.InvalidCode});
}

void RoomMgr::ClearInvalidCacheRoom() {
    // Takes the saved ids and empties the list for the next reconnection. With rooms 5, 7 and 9
    // and only 7 saved, 5 and 9 are dropped; with none saved, all of them are.
    const std::vector<std::int64_t> idsToKeep = std::exchange(cacheRoomIds_, {});
    for (const Ref<Room>& room : std::vector(rooms_))
        if (std::find(idsToKeep.begin(), idsToKeep.end(), room->InstanceID()) == idsToKeep.end())
            RemoveSaveRoom(room->InstanceID());
    curRoomId_ = -1;   // SetLastIndexToCurRoom follows, and notifies the listeners
}

void RoomMgr::ClearCacheRoom() {
    // One such room is enough to keep the whole list.
    if (std::any_of(rooms_.begin(), rooms_.end(), [](const auto& room) { return room->IsLocalBSRoom(); }))
        return;
    // A referee still watches the battle after its end, and needs to know who played.
    const Ref<Room> room = CurRoom();
    // The room stays listed and current with its seats, and is only marked Invalid, so
    // HaveFromBattleRoom no longer counts it.
    if (room && room->RoomInfo->IsPlayerReferee() && UserInfoManager::Instance().IsInBattle())
        room->RoomInfo->States = RoomStates::Invalid;
    else
        Clear();
}

void RoomMgr::Clear() {
    if (const Ref<Room> room = CurRoom()) {
        // Dropping the room from the list may not destroy it, as a Ref elsewhere can keep it
        // alive, so its choices are cleared in the object itself.
        room->RoomInfo->ClearConfirm();
        room->RoomInfo->StartMatchTime = 0;
    }
    // The rooms move to a local variable and are released when the function ends. By then the list
    // is empty and the id is -1, so a destructor that asks the manager finds no room.
    const auto removed = std::exchange(rooms_, {});
    SetCurRoomId(-1);
}

void RoomMgr::ClearRoomInfo() {
    // Works on a copy, so the loop stays valid even if clearing a room changes the list.
    for (const Ref<Room>& room : std::vector(rooms_)) room->Clear();
}

void RoomMgr::CleanRoomFromType() {
    for (const Ref<Room>& room : rooms_) room->fromType = FromType::Lobby;
}

bool RoomMgr::HaveFromBattleRoom() const {
    return std::any_of(rooms_.begin(), rooms_.end(), [](const auto& room) {
        return room->fromType == FromType::Battle && room->RoomInfo->States != RoomStates::Invalid;
    });
}

bool RoomMgr::HasSocialRoom() const {
    return std::any_of(rooms_.begin(), rooms_.end(), [](const auto& room) {
        return room->fromType == FromType::Battle && room->RoomInfo->RoomTarget == RoomTarget::Soclial;
    });
}

const SeatInfo* RoomMgr::MySeatInfo() const {
    const Ref<Room> room = CurRoom();
    return room ? room->RoomInfo->GetSeatInfo(LocalUid()) : nullptr;
}

std::vector<const SeatInfo*> RoomMgr::SortSeatInfo() const {
    const Ref<Room> room = CurRoom();
    if (!room) return {};
    std::vector<const SeatInfo*> seats;
    const SeatInfo* ownSeat = nullptr;
    for (const SeatInfo& seat : room->RoomInfo->SeatsInfo)
        if (seat.SummonerUid() == LocalUid())
            ownSeat = &seat;
        else
            seats.push_back(&seat);
    // With five seats the four others come first and the player's goes in at index 2, the third
    // place. With two seats there is one other, min(2, 1) gives 1, and the player's comes last.
    seats.insert(seats.begin() + std::min<std::ptrdiff_t>(2, seats.size()), ownSeat);
    return seats;
}

RoomType RoomMgr::CurRoomType() const {
    const Ref<Room> room = CurRoom();
    return room ? room->RoomInfo->Type : RoomType::NONE;
}

// False without a current room, whatever the state asked for; the same holds for the types below.
bool RoomMgr::Is(RoomStates state) const {
    const Ref<Room> room = CurRoom();
    return room && room->RoomInfo->States == state;
}

bool RoomMgr::Is(std::initializer_list<RoomType> types) const {
    const Ref<Room> room = CurRoom();
    return room && std::find(types.begin(), types.end(), room->RoomInfo->Type) != types.end();
}

bool RoomMgr::CanUpdateView(std::string_view caller) const {
    // Having no focused scene counts as being outside the lobby.
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    if (scene && scene->sceneType() == SceneType::Lobby) return true;

    GameLogging::Info("{0}: the room will be shown once the player is in the lobby", caller);
    return false;
}

std::string RoomMgr::GetRankRoomTime(const ModuleOpenData& rankOpenData) const {
    const EModuleLimitType limit = rankOpenData.LimitType();
    // Only the first period of the day is shown, as its begin and end joined by a dash. The same
    // period reads as closing time for DateClose and as opening time for Date. Without a period,
    // these two give an empty text.
    if (const auto part = rankOpenData.GetDayPart(0)) {
        const std::string time = LobbyTimerFormat::SetClockFormatHM(part->begin) + '-' +
                                 LobbyTimerFormat::SetClockFormatHM(part->end);
        if (limit == EModuleLimitType::DateClose) return LocalText("RankRoom.CloseTime", time);
        if (limit == EModuleLimitType::Date) return LocalText("RankRoom.OpenTime", time);
    }
    return limit == EModuleLimitType::Close ? LocalText("RankRoom.Close") : "";
}

bool RoomMgr::CheckPunishStatuses() const {
    using Type = PropStatusType;
    // Checks the punishments in ascending order and stops at the first that still has times left,
    // so at most one window opens. A missing status, or one with no times left, doesn't count.
    for (int punishment = Type::FirstPunishment; punishment <= Type::LastPunishment; ++punishment) {
        const Ref<PropStatus> status = PropStatusManager::Instance().GetPropStatusByType(punishment);
        if (!status || status->SurplusTimes() < 1) continue;
        GameUI::Window::Alert(std::to_string(punishment), {.statusType = punishment});
        return false;
    }
    return true;
}
}   // namespace MobaRoom
