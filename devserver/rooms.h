#pragma once
#include "devserver/accounts.h"
#include <array>
#include <map>
#include <optional>
#include <random>

namespace GameMsg {
struct JsonMessage;
struct PushRoomPosInfoUpdate;
}   // namespace GameMsg
namespace DevServer {
struct World;

// How far a room is in which both camps ban heroes, and choose theirs in turns.
struct Draft {
    struct Ban {
        bool campA = false;
        int hero = 0;
        bool confirmed = false;
    };
    int turn = -1;
    std::int64_t since = 0;   // it is that turn, or somebody has asked for a swap
    std::vector<Ban> bans;
    int asks = -1, asked = -1;   // seats of two who may swap their heroes
};

// Where players gather, find opponents and choose their heroes.
struct Room {
    enum Status { Teaming, Matching, ChoosingHeroes, LastSeconds, InMatch, ConfirmingMatch = 6 };
    static constexpr int players = 10, judges = 2;   // seats: camp A, camp B, the judges
    struct Seat {
        Role player = 0;   // 0: nobody, or a computer player
        bool computer = false, locked = false, confirmed = false;
        Role catcher = 0;   // the master who has caught him as a mate
        int mate = 0;       // which computer player was caught; 0: none
        bool ready = false;
        int hero = 0, skin = 0, runePage = 0, talent = 0, pet = 0, way = 0;
        std::vector<int> offers;   // where heroes are drawn by lot; the last ones were paid for

        bool Free() const { return !player && !computer && !locked; }
    };

    std::int64_t id = 0;
    int type = 0, instance = 0, maxPlayerNum = 0;
    std::string password, voices;   // `voices`: the name of the room where its members talk
    Role master = 0;
    Status status = Teaming;
    std::int64_t until = 0;   // when it ends by itself; 0: it doesn't
    std::array<Seat, players + judges> seats;
    std::int64_t team = 0;      // a match has a room of its own; its players stay in that one, too
    bool fights = false;        // they are in the battle
    Role asks = 0, asked = 0;   // for his seat
    std::optional<Draft> draft;
    int match = -1;   // of the present tournament, whose teams meet here

    bool Gathers() const { return type == 5000 && status == Teaming; }   // for a tournament
    bool HasDraft() const { return type == 1000 || type == 1100 || type == 5100 || type == 5600; }

    int SeatOf(Role player) const;            // -1: he has none
    int SeatOf(std::string_view uid) const;   // also of a player of the computer, whose uid is below
    std::string UidOf(int seat) const;
    int FreeSeat() const;   // of the players; -1: there is none
    int Count() const;      // players, with those of the computer
};

// Players who have chosen their heroes go to a battle, and are back in their team after it.
class Rooms {
public:
    enum Action {   // of the message about a seat
        Entered,
        Left,
        Moved,
        Kicked,
        ComputerCame = 6,
        HeroChosen = 8,
        HeroConfirmed,
        MatchConfirmed,
        DataChosen,
        HeroGivenBack = 14,
        HeroBanned,
        HeroWished,
        HeroSwapped,
        MaySwap
    };

    static constexpr int battleEnded = 102, matchFailed = 109;   // why players are out of a match's room
    explicit Rooms(World& world) : world_(world) {}

    const std::map<std::int64_t, Room>& All() const { return rooms_; }
    Room* Find(std::int64_t id);
    Room* Of(Role player);                               // his team's; none: he is in no room
    std::vector<const Room*> AllOf(Role player) const;   // that of his match last

    std::int64_t Open(Room room);   // with its master on the first seat, if it has one
    void Enter(Room& room, int seat, Role player, Role catcher = 0);
    void PairUp(const Room& room);   // it becomes one of two
    // The last one closes the room.
    void Leave(Room& room, Role player, Action how = Left);
    void Match(Room& room);
    void CancelMatch(Room& room);
    void ChooseHeroes(Room& room);
    bool Choose(Room& room, int seat, int hero);   // false: he can't have that one
    bool Roll(Room& room, int seat);               // another hero to choose from; false: the player can't pay
    void BackToTeam(Room& room, bool fought = false);

    // The whole room; `again`: he had left the lobby, and is back.
    void SendTo(Role player, const Room& room, bool again = false) const;

    // In rooms with a draft, for who sits there. False: it isn't his turn, or he can't have that hero.
    bool Ban(Room& room, int seat, int hero, bool confirmed);
    void Wish(const Room& room, int seat, int hero, int operate, int winRate) const;
    bool AskForHero(Room& room, int seat, int other, int winRate);
    bool AnswerForHero(Room& room, int seat, bool agree);

    // The match, or a hero. The last one brings the next stage.
    void Confirm(Room& room, int seat);

    // To all members, or to all but one.
    void Tell(const Room& room, int id, const GameMsg::JsonMessage& message, Role but = 0) const;
    // Something has happened on a seat.
    void TellSeat(const Room& room, Action action, int seat, Role but = 0) const;
    void Describe(const Room& room, Action action, int seat, GameMsg::PushRoomPosInfoUpdate& news) const;

    void Close(const Room& room, int why);
    void SeatComputer(Room& room, int seat);
    void Update();   // stages end, and players whose connection has gone leave

private:
    void Offer(Room::Seat& seat, int count);
    void ChooseForComputer(Room& room, int seat);
    void ChooseForTheLate(Room& room);
    void BeginDraft(Room& room);
    bool NextTurn(Room& room);      // false: it was the last one
    void EndTurn(Room& room);       // once all are ready who act in it
    void UpdateDraft(Room& room);   // players of the computer act
    bool MayPick(const Room& room, int seat, int hero) const;
    bool MaySwapHeroes(const Room& room, int seat, int other) const;
    void TellSwaps(const Room& room) const;
    void TellBan(const Room& room, int seat, const Draft::Ban& ban) const;
    int AnyHero(const Room& room, bool first = false) const;   // whom nobody has; else the last
    void Next(Room& room);                                     // stage
    void OpenMatch(Room& team);
    void EndVoices(const Room& room, Role player) const;   // he doesn't talk there any more
    void CloseMatch(const Room& match, int why);
    void LetJudgesGo(std::int64_t room);   // when the battle is over

    World& world_;
    std::map<std::int64_t, Room> rooms_;
    std::int64_t last_ = 0;
    std::minstd_rand random_{std::random_device{}()};
};
}   // namespace DevServer
