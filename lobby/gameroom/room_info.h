#pragma once
#include "lobby/players/summoner.h"
#include <array>
#include <set>

// The second set of rooms. Nothing starts it yet: its businesses are in no universe, so that RoomMgr stays
// empty. Its names are those of MobaRoom, of which it is a successor.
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
const char* NameOf(RoomStates state);   // as it is written in logs
enum class Camp : int { CampA, CampB, Observer };
enum class SwapStates : int { Normal, Request, Response };

struct SeatInfo {
    explicit SeatInfo(int index);

    int Index;
    GameRoom::Camp Camp;
    bool ConfirmSelect = false, ConfirmMatch = false;   // the hero, the match
    bool IsReady = false;
    bool IsLock;               // nobody can sit there
    std::string SummonerUid;   // who does; empty: nobody
    struct Swapping {
        SwapStates SwapState{};
        std::int64_t SwapTime = 0;   // since when, by the lobby's clock
        int SwapInterval = 0;
        std::string SwapUid;   // with whom
    } Swap;

    bool HasSummoner() const { return !SummonerUid.empty(); }
    Ref<::Summoner> Summoner() const;   // none, too, when the client doesn't know him
    void Clear();                       // he has left
    void MoveTo(SeatInfo& seat);        // with all that he has said, to a free one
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
    bool IsCatch = false;   // mates are caught for it
    std::vector<SeatInfo> SeatsInfo;

    // How long the present state goes on, in seconds, and since when, by the client's clock.
    std::int64_t StateStartTime = 0;
    int StateLifeTime() const { return stateLifeTime_; }
    void SetStateLifeTime(int seconds);
    void SetStateLifeTimeMs(int milliseconds) {   // to the nearest second
        SetStateLifeTime(int(std::lrint(float(milliseconds) / 1000)));
    }
    float LeftTime() const;   // below 0: it is over

    SeatInfo* GetSeatInfo(int index);   // none, with a report: there is no such seat
    SeatInfo* GetSeatInfo(const std::string& uid);
    int SummonerSeatIndex(const std::string& uid) const;   // or -1
    int PlayerSeatIndex() const;
    bool IsMaster(const std::string& uid) const { return !uid.empty() && uid == MasterUid; }
    bool IsPlayerMaster() const;
    bool IsPlayerReferee() const;
    bool IsInRoom(const std::string& uid) const;
    bool HasAnother() const;
    int SummonerCount() const { return int(LsSummonersUid().size()); }
    std::vector<std::string> LsSummonersUid() const;
    std::vector<Ref<Summoner>> LsSummoners() const;   // whom the client knows
    std::vector<Ref<Summoner>> LsPlayerCampSummoners() const;
    int ConfirmSelectCount() const;
    int ConfirmMatchCount() const;
    int SelfCampConfirmCount() const { return CampConfirmCount(true); }
    int EnemyCampConfirmCount() const { return CampConfirmCount(false); }
    bool GetSeatInfoReadyState(const std::string& uid) const;
    bool SetSeatInfoReady(const std::string& uid, bool ready);   // false: he has no seat
    void ResetDefaultSeatInfoReady();   // the master and computer players are ready, all others aren't
    void ClearSummonerCatcher(const std::string& catcherUid);

    void Clear();

private:
    const SeatInfo* PlayerSeat() const;
    int CampConfirmCount(bool own) const;
    int stateLifeTime_ = 0;
};

// Who may invite others.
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
