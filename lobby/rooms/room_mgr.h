#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include "lobby/rooms/room.h"
#include "protocol/mode_rules.h"

class ModuleOpenData;

namespace MobaRoom {
// All rooms that the client knows, and which of them is the current one: only that one shows its screens and
// changes its state.
class RoomMgr : public TSingleton<RoomMgr> {
public:
    const std::vector<Ref<Room>>& AllRoom() const { return rooms_; }   // newest last
    int RoomCount() const { return int(rooms_.size()); }
    int roomListCount = 0;   // number of open rooms on the server, from the last page it sent

    Ref<Room> GetRoom(std::int64_t id) const;   // null if there is none
    bool ExistRoom(std::int64_t id) const { return bool(GetRoom(id)); }
    bool AddRoom(const Ref<Room>& room);    // false if it is null, or replaces a room with the same id
    bool RemoveRoom(std::int64_t id);       // false if there is none
    void RemoveRoom(RoomStates state);      // all rooms in that state
    bool RemoveSaveRoom(std::int64_t id);   // without notifying the room or the screens

    // The current room, if there is one.
    Ref<Room> CurRoom() const { return GetRoom(curRoomId_); }
    std::int64_t curRoomId() const { return curRoomId_; }   // -1 if there is none
    bool IsCurRoom(std::int64_t id) const { return id == curRoomId_ && ExistRoom(id); }
    TSimpleNotifier<std::int64_t> CurRoomID_TNF{-1};   // the current room's id, for listeners
    bool SetCurRoom(std::int64_t id);                  // false if there is no such room
    bool SetLastIndexToCurRoom();                      // the newest room; false if there is none
    bool BackPreRoom();   // removes the current room, and makes the newest of the others current

    // The last removed current room: its type, who sat in it, and who had confirmed.
    const RoomInfo& PreRoomInfo() const { return *preRoomInfo_; }

    // After a reconnection the lobby sends the rooms it still has.
    void SaveCacheRoom(std::int64_t id) { cacheRoomIds_.push_back(id); }
    void ClearInvalidCacheRoom();   // drops the rooms that the lobby didn't send
    void ClearCacheRoom();          // the lobby has no rooms left; a training continues

    void Clear();           // drops all rooms, and the choices in the current one
    void ClearRoomInfo();   // forgets what the members of all rooms have chosen
    void Dispose() override { Clear(); }

    void CleanRoomFromType();          // no room counts as entered from a battle anymore
    bool HaveFromBattleRoom() const;   // one entered from a battle, and not left since
    bool HasSocialRoom() const;        // one entered from a battle, for two who met by chance

    // The player's seat, null if there is none; and all seats, with the player's in third place. Don't keep
    // the pointers.
    const SeatInfo* MySeatInfo() const;
    std::vector<const SeatInfo*> SortSeatInfo() const;

    bool IsMatching() const { return Is(RoomStates::Matching); }
    bool IsTeaming() const { return Is(RoomStates::Teaming); }
    bool IsTeaming(std::int64_t id) const { return IsCurRoom(id) && IsTeaming(); }   // if it is still current
    bool IsEnableHeroBattle() const { return Is({RoomType::MatchRank}); }
    bool IsCustom_5v5() const { return Is({RoomType::Custom5V5}); }
    bool IsCustom_Single() const { return Is({RoomType::CustomSingle}); }
    bool IsMatch_Single() const { return Is({RoomType::MatchSingle}); }
    bool IsMatch_Rank() const { return IsRanked(CurRoomType()); }
    bool IsMatch_5v5() const { return Is({RoomType::Match5V5}); }
    bool IsMatchAI_5v5() const { return Is({RoomType::MatchAI5V5}); }
    RoomType CurRoomType() const;   // NONE without a room
    bool Is(RoomStates state) const;
    bool Is(std::initializer_list<RoomType> types) const;   // one of these

    // Screens of rooms only open in the lobby. Elsewhere this returns false, and logs the caller.
    bool CanUpdateView(std::string_view caller) const;
    std::string GetRankRoomTime(const ModuleOpenData& rankOpenData) const;   // when ranked rooms are open
    bool CheckPunishStatuses() const;   // false if the player may not join matches; a window says why

    // Set before a room is created, to report it to the spectators' server under that number.
    bool CreateCSRoom = false;
    int CSRoomID = 0;

private:
    void SetCurRoomId(std::int64_t id);
    void CachePreRoomInfo(const Room& room);
    void CheckRoomInvalid() const;

    std::vector<Ref<Room>> rooms_;
    std::int64_t curRoomId_ = -1;
    Ref<RoomInfo> preRoomInfo_ = make<RoomInfo>(RoomType::Match5V5);
    std::vector<std::int64_t> cacheRoomIds_;
};
}   // namespace MobaRoom
