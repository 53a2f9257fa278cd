#pragma once
#include "base/fields.h"
#include "lobby/players/camp.h"
#include "lobby/players/summoner.h"
#include "protocol/messages/room_types.h"
#include <optional>

namespace MobaRoom {
// The name of a state for logs.
inline std::string NameOf(RoomStates state) { return PrintField(shapeOf<RoomStates>, &state); }
inline std::string NameOf(RoomType type) { return PrintField(shapeOf<RoomType>, &type); }

// A seat in a room, for a player or for a referee, who only watches.
class SeatInfo {
public:
    SeatInfo(int pos, int campSize);

    int PosIndex;
    MobaRoom::Camp Camp;
    int Rate = 0;   // how far the player has loaded the battle, in percent
    bool Confirm = false, Readystate = false;
    bool IsLock;   // nobody can sit there

    struct Swapping {
        SwapStates SwapState{};
        std::int64_t SwapTime = 0;   // when it was requested, by the lobby's clock
        int SwapInterval = 0;        // time to answer, in milliseconds
        std::string SwapUid;         // the other player
    } Swap;
    void StartSwap(SwapStates state, int interval, const std::string& uid);
    void SwapCancel() { Swap = {}; }

    // Who sits here; empty if the seat is free. A player who sits down joins the seat's camp.
    const std::string& SummonerUid() const { return summonerUid_; }
    void SetSummonerUid(const std::string& uid);
    Ref<::Summoner> Summoner() const;   // null also if the client doesn't know the player

private:
    std::string summonerUid_;
};

// A countdown that starts when it is set.
class RunningTime {
public:
    RunningTime() = default;
    explicit RunningTime(std::int64_t milliseconds);
    int LeftTime() const;   // in seconds

private:
    std::int64_t length_ = 0, start_ = 0;
};

// A team in a tournament's room.
struct CpRoomTeamInfo {
    std::string TeamId, Name, NameAbbr;
    int Medal = 0, Score = 0;
};

struct CpRoomInfo {
    int CpType = 0, CpId = 0, CpStep = 0;
    bool CpUseRune = false;
    std::vector<CpRoomTeamInfo> Teams;   // blue, then red

    RunningTime CpRoomTime;   // time until the battle starts by itself

    // The teams by their sides; null unless both are known.
    const CpRoomTeamInfo* BlueTeam() const { return Teams.size() == 2 ? &Teams[0] : nullptr; }
    const CpRoomTeamInfo* RedTeam() const { return Teams.size() == 2 ? &Teams[1] : nullptr; }
};

struct FireRoomInfo {
    std::vector<int> BanHeroes;
};

// Everything known about a room and its members.
class RoomInfo : public Object {
public:
    explicit RoomInfo(RoomType type);   // with that type's seats, all empty

    RoomType Type;
    RoomStates States{};
    std::vector<SeatInfo> SeatsInfo;   // camp A, camp B, the referees

    std::int64_t Id = 0;
    std::string RoomsId;   // another id by which the server knows the room
    std::string Password, MasterName;
    int InstanceType = 0;   // the map: a MapId
    int Section = 0;
    int MaxPlayerNum = 0;   // size of a ranked team, else 0
    int LocalBs = 0;        // 1: the battle runs on a player's device
    MobaRoom::RoomTarget RoomTarget{};
    std::int64_t StartMatchTime = 0;           // by the client's clock
    int Number = 0, MaxNumber = 0;             // number of players; for the list of rooms
    bool IsLocked = false;                     // needs a password; for the list of rooms
    MobaRoom::InvalidReason InvalidReason{};   // why the player lost this room while in another one
    int InvalidCode = 0;                       // an ExitReason, or the reason for a kick
    std::optional<CpRoomInfo> CpInfo;          // in tournaments
    std::optional<FireRoomInfo> FireInfo;      // in fire matches

    bool AllowsRunes() const { return !CpInfo || CpInfo->CpUseRune; }

    const std::string& MasterUid() const { return masterUid_; }
    void SetMasterUid(const std::string& uid);   // also sets the name if it is empty

    // Length of the current stage, in seconds since it was set.
    int LifeTime() const { return lifeTime_; }
    void SetLifeTime(int seconds);
    void SetLifeTimeMs(int milliseconds);   // to the nearest second
    int SurplusLeftTime() const;
    // When the lifetime was set, by the lobby's clock.
    std::int64_t CreateRoomTimes() const { return createRoomTime_; }

    int PlayerSeatIndex() const;                           // -1 if the player has none
    int SummonerSeatIndex(const std::string& uid) const;   // -1 if the player has none
    bool IsPlayerReferee() const;
    SeatInfo* GetSeatInfo(const std::string& uid);
    SeatInfo* SeatAt(int pos) { return pos >= 0 && pos < int(SeatsInfo.size()) ? &SeatsInfo[pos] : nullptr; }

    bool SetSeatInfoReadyState(const std::string& uid, bool ready);   // false if the player has no seat
    bool GetSeatInfoReadyState(const std::string& uid);
    void ResetDefaultSeatInfoReady();   // the master and computer players are ready, all others aren't
    int GetSeatInfoRate(const std::string& uid);
    void SetSeatInfoRate(const std::string& uid, int rate);

    int ConfirmCount() const;
    int EnemyCampConfirmCount() const;
    void ClearEnter();     // clears all confirmations
    void ClearConfirm();   // also clears all choices
    void ClearSummonerCatcher(const std::string& catcherUid);

    std::vector<std::string> SummonersUid() const;
    int SummonerCount() const { return int(SummonersUid().size()); }
    std::vector<Ref<Summoner>> Summoners() const;   // only those the client knows
    bool HasAnother() const;
    bool IsInRoom(const std::string& uid) const;

private:
    std::string masterUid_;
    int lifeTime_ = 0;
    std::int64_t startTimes_ = 0, createRoomTime_ = 0;
};
}   // namespace MobaRoom
