#pragma once
#include "base/system_time.h"
#include "devserver/accounts.h"
#include "protocol/limits.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/mode_rules.h"
#include <array>
#include <optional>
#include <set>

namespace DevServer {
using MobaRoom::RoomType;

// The state of a room in which both camps ban heroes, and choose theirs in turns.
struct Draft {
    struct Ban {
        bool isCampA = false;
        int hero = 0;
        bool confirmed = false;
    };

    int turn = -1;
    std::int64_t since = 0;   // when this turn began
    std::vector<Ban> bans;
};

// Where players gather, find opponents and choose their heroes.
struct Room {
    using Status = MobaRoom::RoomStatus;
    using enum MobaRoom::RoomStatus;
    // Seats: camp A, camp B, the referees and, while two teams gather, the substitutes of each.
    static constexpr int players = playerSeats, half = seatsPerCamp, judges = refereeSeats,
                         firstSubstitute = players + judges, benchSize = substitutesPerCamp;

    struct Seat {
        Role player = 0;   // 0: nobody, or a computer player
        bool isComputer = false, locked = false, confirmed = false;
        bool isStandIn = false;            // a computer player who stays for only one battle
        std::string name;                  // name of a computer player
        std::int64_t disconnectedAt = 0;   // when the player's connection broke; 0: connected
        Role catcher = 0;                  // the master who caught this player as a mate
        int mate = 0;                      // id of a computer player caught as a mate; 0: none
        bool ready = false;
        bool invites = false;   // allowed by the master to invite others
        int hero = 0, skin = 0, runePage = 0, talent = 0, pet = 0, way = 0;
        std::vector<int> offeredHeroes;   // random ones, if the mode has them; rolled ones are last
        Role asker = 0;                   // the player who asks for this seat or, in a draft, for this hero
        std::int64_t askedAt = 0;

        void ForgetHero() {
            confirmed = false;
            hero = skin = way = 0;
            offeredHeroes.clear();
            asker = 0;
        }

        bool Free() const { return !player && !isComputer && !locked; }
    };

    std::int64_t id = 0;
    RoomType type = RoomType::NONE;
    int instance = 0, maxPlayerNum = 0;
    std::string password, voiceChannel;   // `voiceChannel`: see VoiceChannelOf
    Role master = 0;
    bool judgeSeatsOpen = false;   // from the beginning
    bool allowWatch = false;       // players who find no free seat can become referees, even uninvited
    Status status = Teaming;
    std::int64_t since = SystemTime::Steady();   // when this status began
    std::int64_t until = 0;   // when the status ends by itself; 0: not before the room closes
    std::array<Seat, firstSubstitute + 2 * benchSize> seats;
    std::set<std::pair<Role, std::string>>
        voices;                        // players and their voice channels, as the relay knows them
    std::vector<std::int64_t> teams;   // a match has its own room; its players also stay in these
    int points = 0;                    // ladder points of a team that is looking for a match
    bool isInBattle = false;
    bool wereAllHeroesFree = false;   // when the choice of heroes began: they remain so until it ends
    int battleBeganAt = 0;            // seconds since 1970
    std::optional<Draft> draft;
    // A mate was caught here. From then on, clients show only the master and one mate.
    bool isForTwo = false;
    int match = -1;             // the current tournament's match whose teams meet here; -1: none
    bool openedByCup = false;   // the tournament also starts the battle

    // ---- Its kind; protocol/mode_rules.h has what follows from its type alone
    bool IsGathering() const { return IsCup(type) && status == Teaming; }
    bool IsMatch() const { return !teams.empty(); }
    // Whether its members look for a match together. Elsewhere they play against each other.
    bool IsTeam() const { return !IsCustom(type) && !IsTournament(type) && !IsMatch(); }
    bool IsTeamOfOne() const { return IsTeam() && (maxPlayerNum == 1 || IsDuel(type)); }
    int SideSize() const { return IsDuel(type) ? 1 : half; }   // players on each side of its battle
    bool HasSides() const;   // each side has its own chat; in duels both players share one
    // Whether a member mustn't know yet what another one takes to the battle: opponents, except in drafts.
    bool IsSecret(int seat, int viewer) const;
    bool HasSeat(int seat) const;
    int PlayerSeatCount() const;
    static int SideOf(int seat);   // 0 or 1; 2: the referees'
    // Converts a side to the camp used in messages and battles, and back: the first side, blue, is camp 1.
    static constexpr int CampOf(int side) { return 1 - side; }
    // Seats as numbered by the client: substitutes come after their side.
    int ToClientSeat(int seat) const;
    int FromClientSeat(int place) const;   // -1: none

    AnswerCode::Code WhyClosed() const;   // why others can't join; Done: they can

    void Begin(Status status, std::int64_t milliseconds = 0);   // 0: without a time limit
    int TimeLeft() const;

    // ---- Its members
    int SeatOf(Role player) const;            // -1: none
    int SeatOf(std::string_view uid) const;   // also for computer players, by their uid from UidOf
    std::string UidOf(int seat) const;
    std::string VoiceChannelOf(int seat) const;   // once there are sides, each has its own
    int FreeSeat() const;                         // for a player; -1: none
    int SeatForNext(bool isInvited) const;        // for the next one to join; -1: none
    int Count() const;                            // players, including computer players
    int People(int side = -1) const;              // human players on one side, or on both

    // Asks another player to swap seats or heroes. Returns false while one of the two has an open request.
    static constexpr std::int64_t answerTimeoutMs = 10'000;
    bool Ask(int seat, int other);
};
}   // namespace DevServer
