#pragma once
#include "battleserver/line_up.h"
#include "devserver/room.h"
#include <map>
#include <random>

namespace GameMsg {
struct JsonMessage;
struct PushRoomPosInfoUpdate;
}   // namespace GameMsg
namespace DevServer {
struct World;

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
        LooksChanged = 13,
        HeroGivenBack,
        HeroBanned,
        HeroWished,
        HeroSwapped,
        MaySwap
    };

    static constexpr int firstOffers = 2;   // heroes, where they are drawn by lot
    // Why players are out of a match's room.
    static constexpr int battleEnded = 102, teamTimedOut = 108, matchFailed = 109, battleFailed = 200,
                         notConfirmed = 211, othersMissing = 402;
    explicit Rooms(World& world) : world_(world) {}

    const std::map<std::int64_t, Room>& All() const { return rooms_; }
    Room* Find(std::int64_t id);
    Room* Of(Role player);                               // his team's; none: he is in no room
    std::vector<const Room*> AllOf(Role player) const;   // that of his match last

    std::int64_t Open(Room room);   // with its master, if it has one
    void Enter(Room& room, int seat, Role player, Role catcher = 0);
    void SwapSeats(Room& room, int one, int other);   // their players, if there are any
    void PairUp(const Room& room);                    // it becomes one of two
    // Why that mode isn't for him, as the buttons tell whoever opens such a room; Done: it is.
    int WhyNotFor(const Room& room, Role player) const;
    // The last one closes the room. From a battle that can't be left he doesn't go.
    void Leave(Room& room, Role player, Action how = Left);
    void Match(Room& room);
    void CancelMatch(Room& room);
    bool MustWait(Role player) const;   // for ranked matches, as he has let others down
    void ChooseHeroes(Room& room);
    int Choose(Room& room, int seat, int hero);   // a code: 0, or why he can't have that one
    int Roll(Room& room, int seat);               // for another hero to choose from: a code, too
    void BackToTeam(Room& room, bool fought = false);

    // The whole room; `again`: he had left the lobby, and is back.
    void SendTo(Role player, const Room& room, bool again = false) const;

    // These are for who sits in a room with a draft. False: it isn't his turn, or he can't have that hero.
    bool Ban(Room& room, int seat, int hero, bool confirmed);
    void Wish(const Room& room, int seat, int hero, int operate, int winRate) const;
    int AskForHero(Room& room, int seat, int other, int winRate);   // a code
    bool AnswerForHero(Room& room, int seat, bool agree);

    // The match, or a hero. The last one brings the next stage.
    void Confirm(Room& room, int seat);

    // Tells all members, or all but one.
    void Tell(const Room& room, int id, const GameMsg::JsonMessage& message, Role but = 0) const;
    // What somebody says: to his own side, once there are sides. All hear a judge.
    void TellFriends(const Room& room, int seat, int id, const GameMsg::JsonMessage& message) const;
    // Something has happened on a seat.
    void TellSeat(const Room& room, Action action, int seat, Role but = 0) const;
    void Describe(const Room& room, Action action, int seat, GameMsg::PushRoomPosInfoUpdate& news) const;
    void TellLooks(Role player) const;   // in all his rooms

    void Close(const Room& room, int why);
    void SeatComputer(Room& room, int seat);
    void Update();   // stages end, and players whose connection has gone leave

private:
    // ---- choice.cpp
    bool IsFree(const Room& room, int seat, int hero) const;
    bool MayTake(const Room& room, Role player, int hero) const;   // in drafts only his own
    bool MayHave(const Room& room, int seat, int hero) const;
    void Wear(Room::Seat& member, int hero) const;      // with the skin that he wears then
    Combat::Lot DrawHero(const Room& room, int seat);   // for a player of the computer
    std::string DrawName(const Room& room);
    void ChooseForComputers(Room& room, int camp);
    void ChooseForTheLate(Room& room);
    std::vector<int> NotOffered(const Room& room, int seat) const;   // heroes
    void Offer(Room& room, int seat, int count);

    // ---- draft.cpp
    void BeginDraft(Room& room);
    bool NextTurn(Room& room);      // false: it was the last one
    void EndTurn(Room& room);       // once all are ready who act in it
    void UpdateDraft(Room& room);   // players of the computer act
    bool MaySwapHeroes(const Room& room, int seat, int other) const;
    std::vector<int> SwapsFor(const Room& room, int seat) const;   // with whom he may swap
    void TellSwaps(const Room& room) const;
    void TellBan(const Room& room, int seat, const Draft::Ban& ban) const;

    void Next(Room& room);   // stage
    void Remove(Room& room, int seat, Action how);
    void PassOn(Room& room);                   // its master has gone
    void NoteLost(std::int64_t room);          // players whose connection has gone, for too long or not yet
    void JoinVoices(const Room& room) const;   // all talk where they should now
    void JoinVoices(const Room& room, int seat) const;
    void LeaveVoices(const Room& room) const;
    void LeaveVoices(const Room& room, int seat) const;
    void LetJudgesGo(std::int64_t room);   // when the battle is over

    // ---- matching.cpp: teams that look for the same kind of match meet in it
    using Sides = std::array<std::vector<const Room*>, 2>;
    void FindMatches();
    std::optional<Sides> Arrange(std::vector<const Room*> teams) const;   // none: there is no room for them
    bool SomebodyMayCome() const;
    void OpenMatch(const Sides& sides);
    void CloseMatch(const Room& match, int why, Role leaver = 0);   // its teams go on without it
    Room* MatchOf(std::int64_t team);

    World& world_;
    std::map<std::int64_t, Room> rooms_;
    std::int64_t last_ = 0;
    std::map<Role, std::int64_t> apart_;   // who has let a match down, and until when he plays without others
    Random random_{std::random_device{}()};
};
}   // namespace DevServer
