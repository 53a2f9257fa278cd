#pragma once
#include "lobby/players/summoner.h"
#include <array>
#include <cmath>
#include <set>

// Not used yet: players gather in the rooms of lobby/rooms/.

// This second set of rooms is meant to replace the first, MobaRoom, whose names it uses. Its businesses
// aren't part of any universe, so RoomMgr stays empty.
namespace GameRoom {
enum class RoomType : int {
    None,
    Custom5V5,
    CustomSingle,
    Match5V5,
    MatchAI5V5,
    MatchSingle,
    Training,
    RankSingle,
    RankDouble,
    Rank5V5,
    BPRank,
    BPRankCustom
};

enum class RoomStates : int {
    Idle,
    Teaming,
    Matching,
    ConfirmMatch,
    SelectHeroSelect,
    SelectHeroReady,
    EnterBS,
    Invalid
};

const char* NameOf(RoomStates state);   // for logs
enum class Camp : int { CampA, CampB, Observer };
enum class SwapStates : int { Normal, Request, Response };

struct SeatInfo {
    explicit SeatInfo(int index);

    int Index;
    GameRoom::Camp Camp;
    bool ConfirmSelect = false, ConfirmMatch = false;   // of the hero; of the match
    bool IsReady = false;
    bool IsLock;               // nobody can sit there
    std::string SummonerUid;   // the player in the seat; empty if free

    struct Swapping {
        SwapStates SwapState{};
        std::int64_t SwapTime = 0;   // since when, by the lobby's clock
        int SwapInterval = 0;
        std::string SwapUid;   // the other player
    } Swap;

    bool HasSummoner() const { return !SummonerUid.empty(); }
    Ref<::Summoner> Summoner() const;   // also null if the client doesn't know the player
    void Clear();                       // when the player has left
    void MoveTo(SeatInfo& seat);        // moves the player, with all confirmations, to a free seat
    static void SwapSeatInfo(SeatInfo& one, SeatInfo& other);
};

class RoomInfo : public Object {
public:
    static constexpr int seats = 12, campSeats = 5;   // two camps, and the last two for observers
    RoomInfo();

    std::int64_t Id = 0;
    int LocalBs = 0, InstanceType = 0;
    std::string Password, MasterUid;
    RoomType Type{};
    RoomStates State{};
    bool IsCatch = false;   // for mates met by chance
    std::vector<SeatInfo> SeatsInfo;

    // How many seconds the current state lasts, and when it began, by the client's clock.
    std::int64_t StateStartTime = 0;
    int StateLifeTime() const { return stateLifeTime_; }
    void SetStateLifeTime(int seconds);

    void SetStateLifeTimeMs(int milliseconds) {   // rounded to the nearest second
        SetStateLifeTime(int(std::lrint(float(milliseconds) / 1000)));
    }

    float LeftTime() const;   // below 0 when it is over

    SeatInfo* GetSeatInfo(int index);   // null and reported if there is no such seat
    SeatInfo* GetSeatInfo(const std::string& uid);
    int SummonerSeatIndex(const std::string& uid) const;   // -1 if not seated
    int PlayerSeatIndex() const;
    bool IsMaster(const std::string& uid) const { return !uid.empty() && uid == MasterUid; }
    bool IsPlayerMaster() const;
    bool IsPlayerReferee() const;
    bool IsInRoom(const std::string& uid) const;
    bool HasAnother() const;
    int SummonerCount() const { return int(LsSummonersUid().size()); }
    std::vector<std::string> LsSummonersUid() const;
    std::vector<Ref<Summoner>> LsSummoners() const;   // only those known to the client
    std::vector<Ref<Summoner>> LsPlayerCampSummoners() const;
    int ConfirmSelectCount() const;
    int ConfirmMatchCount() const;
    int SelfCampConfirmCount() const { return CampConfirmCount(true); }
    int EnemyCampConfirmCount() const { return CampConfirmCount(false); }
    bool GetSeatInfoReadyState(const std::string& uid) const;
    bool SetSeatInfoReady(const std::string& uid, bool ready);   // false if the player has no seat
    void ResetDefaultSeatInfoReady();   // the master and computer players are ready, all others aren't
    void ClearSummonerCatcher(const std::string& catcherUid);

    void Clear();

private:
    const SeatInfo* PlayerSeat() const;
    int CampConfirmCount(bool isOwn) const;
    int stateLifeTime_ = 0;
};

// Records who may invite others.
class RoomRelationship {
public:
    void SetInvitePermission(const std::string& uid, bool permissions);
    bool CanInvite(const std::string& uid) const;
    const std::vector<std::string>& GetInviteList() const { return uids_; }
    void ClearInvitePermissions() { uids_.clear(); }

private:
    std::vector<std::string> uids_;
};
}   // namespace GameRoom
