#pragma once
#include "base/system_time.h"
#include "devserver/accounts.h"
#include "net/messages/room_types.h"
#include <array>
#include <optional>

namespace DevServer {
using MobaRoom::RoomType;

// How far a room is in which both camps ban heroes, and choose theirs in turns.
struct Draft {
    struct Ban {
        bool campA = false;
        int hero = 0;
        bool confirmed = false;
    };
    int turn = -1;
    std::int64_t since = 0;   // it is that turn
    std::vector<Ban> bans;
};

// Where players gather, find opponents and choose their heroes.
struct Room {
    enum Status { Teaming, Matching, ChoosingHeroes, LastSeconds, InMatch, ConfirmingMatch = 6 };
    // Seats: those of camp A, of camp B, the judges', and while two teams gather, those of either's
    // substitutes.
    static constexpr int players = 10, half = players / 2, judges = 2, substitutes = players + judges,
                         bench = 4;
    struct Seat {
        Role player = 0;   // 0: nobody, or a computer player
        bool computer = false, locked = false, confirmed = false;
        bool standsIn = false;     // the computer is only there for one battle
        std::string name;          // that it has then
        std::int64_t lostAt = 0;   // when his connection broke; 0: he is there
        Role catcher = 0;          // the master who has caught him as a mate
        int mate = 0;              // which computer player was caught; 0: none
        bool ready = false;
        bool invites = false;   // the master lets him
        int hero = 0, skin = 0, runePage = 0, talent = 0, pet = 0, way = 0;
        std::vector<int> offers;   // where heroes are drawn by lot; the last ones were rolled for
        Role asker = 0;            // who would like his seat, or in a draft his hero
        std::int64_t askedAt = 0;

        void ForgetHero() {
            confirmed = false;
            hero = skin = way = 0;
            offers.clear();
            asker = 0;
        }
        bool Free() const { return !player && !computer && !locked; }
    };

    std::int64_t id = 0;
    RoomType type = RoomType::NONE;
    int instance = 0, maxPlayerNum = 0;
    std::string password, voices;   // `voices`: see VoicesOf
    Role master = 0;
    bool openJudges = false;   // their seats are, from the beginning
    bool allowWatch = false;   // who finds no player's seat free gets a judge's, also uninvited
    Status status = Teaming;
    std::int64_t since = SystemTime::Steady();   // it has been so
    std::int64_t until = 0;                      // when that ends by itself; 0: no sooner than a room closes
    std::array<Seat, substitutes + 2 * bench> seats;
    std::vector<std::int64_t> teams;   // a match has a room of its own; its players stay in these, too
    int points = 0;                    // on the ladder, of a team that looks for a match
    bool fights = false;               // they are in the battle
    int fightsSince = 0;               // in seconds since 1970
    std::optional<Draft> draft;
    int match = -1;         // of the present tournament, whose teams meet here
    bool decides = false;   // that match: the tournament has opened the room, and starts the battle

    // ---- What kind it is
    template <RoomType... types> bool IsOneOf() const { return ((type == types) || ...); }
    bool IsOfCup() const { return type == RoomType::Competition; }
    bool Gathers() const { return IsOfCup() && status == Teaming; }
    bool HasDraft() const {
        using enum RoomType;
        return IsOneOf<T5V5_RANK_BP, T5V5_RANK_BP_CUSTOM, CompetitionBp, CpCustomBp>();
    }
    bool HasOneLane() const { return IsOneOf<RoomType::CustomSingle, RoomType::MatchSingle>(); }
    bool IsDuel() const { return IsOneOf<RoomType::Match1V1, RoomType::Custom1V1>(); }
    bool IsRanked() const { return IsOneOf<RoomType::MatchRank, RoomType::T5V5_RANK_BP>(); }
    bool IsCustom() const;   // whoever comes is a friend or an opponent; else all look for a match together
    // Who looks for one alone.
    bool IsSolo() const { return maxPlayerNum == 1 || type == RoomType::Match1V1; }
    bool IsMatch() const { return !teams.empty(); }
    bool HasSides() const;   // each talks for itself; the two of a duel talk with one another
    bool HasSeat(int seat) const;
    int Places() const;            // for players
    static int SideOf(int seat);   // 0 or 1; 2: the judges'
    // As messages and battles number the sides, and back: the first one, which is blue, is camp 1.
    static constexpr int CampOf(int side) { return 1 - side; }
    // As the client counts them: substitutes come after their side.
    int PlaceOf(int seat) const;
    int SeatAt(int place) const;   // -1: there is none

    int WhyClosed() const;   // to whoever would like to come in; Done: it isn't

    void Begin(Status status, std::int64_t milliseconds = 0);   // 0: until somebody ends it
    int TimeLeft() const;

    // ---- Who is there
    int SeatOf(Role player) const;            // -1: he has none
    int SeatOf(std::string_view uid) const;   // also of a player of the computer, whose uid is below
    std::string UidOf(int seat) const;
    std::string VoicesOf(int seat) const;   // the name of the room where he talks
    int FreeSeat() const;                   // of the players; -1: there is none
    int SeatForNext(bool invited) const;    // who comes in; -1: he can't
    int Count() const;                      // players, with those of the computer
    int People(int side = -1) const;        // of one or both

    // A player asks another one for his seat, or his hero. False: one of them waits for an answer, or owes
    // one.
    static constexpr std::int64_t toAnswer = 10'000;   // milliseconds
    bool Ask(int seat, int other);
};
}   // namespace DevServer
