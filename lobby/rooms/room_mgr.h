#pragma once
#include "base/notifier.h"
#include "base/singleton.h"
#include "lobby/rooms/room.h"

class ModuleOpenData;

namespace MobaRoom {
// All rooms that the client knows, and which of them is the current one: the one whose screens are shown and
// whose state changes.
class RoomMgr : public TSingleton<RoomMgr> {
public:
    const std::vector<Ref<Room>>& AllRoom() const { return rooms_; }   // the latest last
    int RoomCount() const { return int(rooms_.size()); }
    int roomListCount = 0;   // how many open rooms the server has; of the last page that it sent

    Ref<Room> GetRoom(std::int64_t id) const;   // or none
    bool ExistRoom(std::int64_t id) const { return bool(GetRoom(id)); }
    bool AddRoom(const Ref<Room>& room);   // false: it takes the place of another one with its id, or is none
    bool RemoveRoom(std::int64_t id);      // false: there is none
    void RemoveRoom(RoomStates state);     // all that are recorded in it
    bool RemoveSaveRoom(std::int64_t id);   // without a word to the room or the screens

    // The current room, if there is one.
    Ref<Room> CurRoom() const { return GetRoom(curRoomId_); }
    std::int64_t curRoomId() const { return curRoomId_; }   // or -1
    bool IsCurRoom(std::int64_t id) const { return id == curRoomId_ && ExistRoom(id); }
    TSimpleNotifier<std::int64_t> CurRoomID_TNF{-1};   // the current room's id, for who listens
    bool SetCurRoom(std::int64_t id);                  // false: there is no such room
    bool SetLastIndexToCurRoom();                      // false: there is none at all
    bool BackPreRoom();   // removes it, and the latest of the others takes its place

    // Who sat in the last current room that was removed, who had confirmed, and its type.
    const RoomInfo& PreRoomInfo() const { return *preRoomInfo_; }

    // After a reconnection the lobby sends again the rooms that it still has.
    void SaveCacheRoom(std::int64_t id) { cacheRoomIds_.push_back(id); }
    void ClearInvalidCacheRoom();   // drops the others
    void ClearCacheRoom();          // it has none; a training goes on

    void Clear();           // all rooms, and what was chosen in the current one
    void ClearRoomInfo();   // what the members of all rooms have chosen
    void Dispose() override { Clear(); }

    void CleanRoomFromType();   // no room counts as entered from a battle any more
    bool HaveFromBattleRoom() const;
    bool HaveSocialRoom() const;   // one of these, of two who found each other by chance

    // The player's seat, or none; and all others with his as the third. For use at once.
    const SeatInfo* MySeatInfo() const;
    std::vector<const SeatInfo*> SortSeatInfo() const;

    bool IsMatching() const { return Is(RoomStates::Matching); }
    bool IsTeaming() const { return Is(RoomStates::Teaming); }
    bool IsTeaming(std::int64_t id) const { return IsCurRoom(id) && IsTeaming(); }   // still in that one
    bool IsEnableHeroBattle() const { return Is({RoomType::MatchRank}); }
    bool IsCustom_5v5() const { return Is({RoomType::Custom5V5}); }
    bool IsCustom_Single() const { return Is({RoomType::CustomSingle}); }
    bool IsMatch_Single() const { return Is({RoomType::MatchSingle}); }
    bool IsMatch_Rank() const { return Is({RoomType::MatchRank, RoomType::T5V5_RANK_BP}); }
    bool IsMatch_5v5() const { return Is({RoomType::Match5V5}); }
    bool IsMatchAI_5v5() const { return Is({RoomType::MatchAI5V5}); }
    bool Is(RoomStates state) const;
    bool Is(std::initializer_list<RoomType> types) const;   // one of these

    // Screens of rooms only open in the lobby. Elsewhere this reports `caller`, who wanted to open one.
    bool CanUpdateView(std::string_view caller) const;
    std::string GetRankRoomTime(const ModuleOpenData& rankOpenData) const;   // when ranked rooms are open
    bool CheckPunishStatuses() const;   // false: the player may not match, and reads why

    // Set before a room is created: it is then told to the spectators' server, under that number.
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
