#pragma once
#include "devserver/accounts.h"
#include <array>
#include <map>
#include <random>

namespace GameMsg {
struct JsonMessage;
}
namespace DevServer {
struct World;

// Where players gather, find opponents and choose their heroes.
struct Room {
    enum Status { Teaming, Matching, ChoosingHeroes, LastSeconds, InMatch, ConfirmingMatch = 6 };
    static constexpr int players = 10, judges = 2;   // seats: camp A, camp B, the judges
    struct Seat {
        Role player = 0;   // 0: nobody, or a computer player
        bool computer = false, locked = false, confirmed = false;
        int hero = 0, skin = 0, runePage = 0, talent = 0, pet = 0, way = 0;
        std::vector<int> offers;   // where heroes are drawn by lot; the last ones were paid for

        bool Free() const { return !player && !computer && !locked; }
    };

    std::int64_t id = 0;
    int type = 0, instance = 0, maxPlayerNum = 0;
    std::string password;
    Role master = 0;
    Status status = Teaming;
    std::int64_t until = 0;   // when it ends by itself; 0: it doesn't
    std::array<Seat, players + judges> seats;
    std::int64_t team = 0;      // a match has a room of its own; its players stay in that one, too
    bool fights = false;        // they are in the battle
    Role asks = 0, asked = 0;   // for his seat

    int SeatOf(Role player) const;   // -1: he has none
    int FreeSeat() const;            // of the players; -1: there is none
    int Count() const;               // players, with those of the computer
};

// Players who have chosen their heroes go to a battle, and are back in their team after it.
class Rooms {
public:
    enum Action {   // of the message about a seat
        Entered,
        Left,
        Moved,
        Kicked,
        HeroChosen = 8,
        HeroConfirmed,
        MatchConfirmed,
        DataChosen,
        HeroGivenBack = 14
    };

    explicit Rooms(World& world) : world_(world) {}

    const std::map<std::int64_t, Room>& All() const { return rooms_; }
    Room* Find(std::int64_t id);
    Room* Of(Role player);   // his team's; none: he is in no room

    void Open(Room room);   // with its master on the first seat
    void Enter(Room& room, int seat, Role player);
    // The last one closes the room.
    void Leave(Room& room, Role player, Action how = Left);
    void Match(Room& room);
    void CancelMatch(Room& room);
    void ChooseHeroes(Room& room);
    bool Choose(Room& room, int seat, int hero);   // false: he can't have that one
    bool Roll(Room& room, int seat);               // another hero to choose from; false: the player can't pay
    void BackToTeam(Room& room);
    // The match, or a hero. The last one brings the next stage.
    void Confirm(Room& room, int seat);

    // To all members, or to all but one.
    void Tell(const Room& room, int id, const GameMsg::JsonMessage& message, Role but = 0) const;
    // Something has happened on a seat.
    void TellSeat(const Room& room, Action action, int seat, Role but = 0) const;

    void Update();   // stages end, and players whose connection has gone leave

private:
    void SendTo(Role player, const Room& room) const;
    void Offer(Room::Seat& seat, int count);
    void ChooseForTheLate(Room& room);
    void Next(Room& room);   // stage
    void OpenMatch(Room& team);
    void CloseMatch(const Room& match, int why);

    World& world_;
    std::map<std::int64_t, Room> rooms_;
    std::int64_t last_ = 0;
    std::minstd_rand random_{std::random_device{}()};
};
}   // namespace DevServer
