#pragma once
#include "base/system_time.h"
#include "devserver/rooms.h"
#include "devserver/teams.h"

namespace GameMsg {
struct MsgPvpBattleResult;
}
namespace DevServer {

// Tournaments of battle teams, one after the other. Each has eight teams, and the computer plays for those
// that are missing. A tournament begins three minutes after the first team has signed up, and opens a room
// for each match. Everything is stored in the database, so a restarted server continues the current
// tournament.
class Cups {
public:
    static constexpr int teamsPerCup = 8;

    struct Match {
        int step = 0;                         // 8, 4, then 2 for the third place and 1 for the first
        std::array<Teams::Team, 2> teams{};   // below 0: a computer team
        std::int64_t start = 0, room = 0;     // `room`: where the teams gather
        int winner = -1;                      // 0 or 1
        bool givenUp = false;                 // the other team didn't come, or left the battle
        std::array<int, 2> kills{};
        std::int64_t record = 0;   // the record of its battle; 0: none
        bool Has(Teams::Team team) const { return teams[0] == team || teams[1] == team; }
        // Whether that side has another match after this one: losers of a semifinal play for third place.
        bool HasNextMatch(int side) const { return step == 4 || (step == teamsPerCup && side == winner); }
        bool operator==(const Match&) const = default;
    };

    struct Cup {
        std::int64_t row = 1;   // in the database
        int id = 0;             // its kind; clients know the latest tournament of each kind
        // `next`: when it continues; 0: not known yet
        std::int64_t openedAt = 0, signUpEndsAt = 0, next = 0;
        std::vector<Teams::Team> signedUp;
        std::vector<Match> matches;
        bool rewarded = false;
        bool IsSignedUp(Teams::Team team) const { return std::ranges::count(signedUp, team) > 0; }
        bool HasOpenMatch() const;   // one that isn't decided yet
        bool IsOver() const { return matches.size() == teamsPerCup && !HasOpenMatch(); }
        int PlaceOf(Teams::Team team) const;         // 0: none yet
        const Match* Last(Teams::Team team) const;   // its latest match; null: none yet
        bool operator==(const Cup&) const = default;
    };

    explicit Cups(World& world);
    static bool IsComputerTeam(std::string_view shortName);   // whether a computer team has this short name

    const std::vector<Cup>& All() const { return cups_; }     // the current one is last
    const Cup* Find(int id) const;                            // the latest one of that kind
    bool SignUp(Teams::Team team, bool takesPart);            // false: too late, or no place left
    void SkipWaiting();                                       // for tests: whatever comes next happens now
    void Undo(const Cup& before) { cups_.back() = before; }   // undoes what wasn't stored
    // The next tournament may open only when the last one is over and its prizes are stored.
    bool OwesPrizes() const { return cups_.back().IsOver() && !cups_.back().rewarded; }
    void SendPrizes() const;
    void MarkRewarded() { cups_.back().rewarded = true; }

    // The match whose teams meet in this room; null for other rooms.
    Match* MatchIn(const Room& room);
    int SideOf(const Room& room, Role player) const;    // the side of the player's team; -1: it doesn't play
    int SeatFor(const Room& room, Role player) const;   // a free seat on that side, or as a referee; -1: none
    void Start(Room& room);                             // starts the match with the players who are present
    // The player has left their team, and has to leave the room where it gathers.
    void RemoveFromGathering(Role player);
    void CallAgain(Role player) const;   // calls players who missed the call to their match
    void End(const Room& room, const GameMsg::MsgPvpBattleResult* result);
    void Tell(Role player) const;   // current news for the player's team, if the player is in the lobby

    struct Described {
        std::string id, name, shortName;
        int medal = 0;
    };

    Described Describe(Teams::Team team) const;

    template <class Record> void Describe(Teams::Team team, Record& record) const {
        const Described description = Describe(team);
        if constexpr (requires { record.BattleTeamId; })
            record.BattleTeamId = description.id;
        else
            record.TeamId = description.id;
        if constexpr (requires { record.Name; }) {
            record.Name = description.name;
            record.NameAbbr = description.shortName;
            record.Medal = description.medal;
        }
    }

    // Write into records of messages where a match is played, and how it ended.
    template <class Info> void DescribeRoom(const Room& room, Info& info) const {
        info.RoomId = room.id;
        info.Roomsid = std::to_string(room.id);
        info.Password = room.password;
        info.Time = (SystemTime::Utc() + room.TimeLeft()) / 1000;
        info.State = room.status == Room::Teaming ? CpRoomState::InConstructTeam : CpRoomState::InSelectHero;
        info.RoomType = int(room.type);
    }

    // `side`: the side that receives the message.
    template <class Round> void DescribeRound(const Match& match, Round& round, int side = -1) const {
        round.CpType = 1;
        round.CpId = cups_.back().id;
        round.CpStep = match.step;
        if constexpr (requires { round.RiseCamp; }) {
            round.RiseCamp = Room::CampOf(match.winner);
            const std::int64_t remainingMs = cups_.back().next - SystemTime::Utc();
            round.NextTime = match.HasNextMatch(side) && remainingMs > 0 ? std::int32_t(remainingMs) : 0;
        }
        for (const int each : {0, 1}) {   // blue, then red
            auto& team = round.CpTeamsInfo.emplace_back();
            Describe(match.teams[each], team);
            if constexpr (requires { team.Camp; }) team.Camp = Room::CampOf(each);
            team.Score = each == match.winner;
        }
    }

    void Update();

private:
    void Open();
    void Resume();   // continues a tournament from before the restart
    void Store(const Cup& cup) const;
    void TellAll();
    void AddMatch(int step, Teams::Team one, Teams::Team other);
    void OpenRoom(Match& match);
    void Decide(Match& match, int winner, bool givenUp);
    void TellRoom(const Match& match, CpRoomNews news) const;
    void TellRound(const Match& match, const Room* room = nullptr) const;
    void TellMissedMatch(const Match& match) const;
    void SetTime(Room& room, const Match& match) const;
    bool IsComplete(const Room& room, const Match& match) const;
    static int FreeSeat(const Room& room, int side);
    void SeatSubstitutes(Room& room);
    void KickFromRoom(Room& room, Role player, int reason);

    World& world_;
    std::vector<Cup> cups_;
    Cup storedCup_;             // the current one
    bool hasChanges_ = false;   // since players were last told
    std::int64_t lastToldSecond_ = 0;
};
}   // namespace DevServer
