#pragma once
#include "battleserver/line_up.h"
#include "devserver/room.h"
#include "protocol/message_id.h"
#include "protocol/messages/ban_pick_steps.h"
#include <map>
#include <random>

namespace GameMsg {
struct JsonMessage;
struct PushRoomPosInfoUpdate;
}   // namespace GameMsg
namespace DevServer {
struct World;

// All rooms. Players who have chosen their heroes go to a battle, and return to their team afterwards.
class Rooms {
public:
    using Action = MobaRoom::RoomAction;
    using Reason = MobaRoom::ExitReason;          // why players are removed from a room
    static constexpr int initialOfferCount = 2;   // where heroes are random
    explicit Rooms(World& world) : world_(world) {}

    const std::map<std::int64_t, Room>& All() const { return rooms_; }
    Room* Find(std::int64_t id);
    Room* TeamRoomOf(Role player);                         // null: none
    std::vector<const Room*> RoomsOf(Role player) const;   // the room of the player's match is last

    std::int64_t Open(Room room);   // with its master, if it has one
    void Enter(Room& room, int seat, Role player, Role catcher = 0);
    void SwapSeats(Room& room, int one, int other);   // moves their players, if there are any
    void PairUp(const Room& room);                    // makes it a room for two: a mate has joined
    // Why the mode isn't open to the player, as the buttons for opening such a room say; Done: it is.
    AnswerCode::Code WhyNotAllowed(const Room& room, Role player) const;
    // The last member closes the room. Players can't leave it during its battle, but referees can.
    void Leave(Room& room, Role player, Action action = Action::Exit);
    void ReturnToTeam(Room& room, bool afterBattle = false);

    // Sends the complete room; `again`: the player is back after a lost connection.
    void SendTo(Role player, const Room& room, bool again = false) const;

    // Confirms the match or a hero. The last confirmation starts the next stage.
    void Confirm(Room& room, int seat);

    // Sends a message to all members apart from `except`.
    void Tell(const Room& room, const GameMsg::LobbyPush& push, Role except = 0) const;
    // Sends what a member says: only to their own side once there are sides. Everybody hears the referees.
    void TellSide(const Room& room, int seat, const GameMsg::LobbyPush& push) const;
    // Something has happened on a seat.
    void TellSeat(const Room& room, Action action, int seat, Role except = 0) const;
    void Describe(const Room& room, Action action, int seat, GameMsg::PushRoomPosInfoUpdate& push) const;
    void TellLooks(Role player) const;   // in all rooms of the player

    void Close(const Room& room, Reason reason);
    // Stores the results of battles that have ended, and lets their players return. Call it outside of
    // transactions, as a full disk is only noticed when the outermost one ends.
    void EndBattles();
    void Update();   // ends stages, and removes players whose connection is lost

    // ---- matching.cpp
    void Match(Room& room);
    void CancelMatch(Room& room);
    bool MustWait(Role player) const;   // for ranked matches, after letting others down

    // ---- choice.cpp
    void ChooseHeroes(Room& room);
    AnswerCode::Code Choose(Room& room, int seat, int hero);
    AnswerCode::Code Roll(Room& room, int seat);   // offers another random hero
    void SeatComputer(Room& room, int seat);

    // ---- draft.cpp: for members of a room with a draft. Ban returns false if it isn't the member's turn or
    // the hero isn't available, AnswerForHero if nobody asks for the hero any more.
    bool Ban(Room& room, int seat, int hero, bool confirmed);
    void TellWish(const Room& room, int seat, int hero, LobbyBPDefine::BPWantBanPick operate,
                  int winRate) const;
    AnswerCode::Code AskForHero(Room& room, int seat, int other, int winRate);
    bool AnswerForHero(Room& room, int seat, bool agree);

private:
    // A seat as that player may see it.
    template <class Message>
    void DescribeFor(Role player, const Room& room, int seat, Message& message) const;
    void Next(Room& room);   // starts the next stage
    void Remove(Room& room, int seat, Action action);
    void ReplaceMaster(Room& room);     // the master has left; another member takes over
    void DropLost(std::int64_t room);   // notes lost connections, and removes players who don't return
    // Says who may hear whom, after each change of seats or of the room's status.
    void UpdateVoices(Room& room);
    // `id`: PushRoomJoinVoice or PushRoomLeaveVoice.
    void TellVoiceChannel(const Room& room, int id, Role player, const std::string& channel) const;
    void ReturnFromBattle(std::int64_t room);
    void ReleaseJudges(std::int64_t room);   // called when the battle is over

    // ---- choice.cpp
    bool IsFree(const Room& room, int seat, int hero) const;
    bool MayTake(const Room& room, Role player, int hero) const;   // in drafts, only the player's own heroes
    bool MayChoose(const Room& room, int seat, int hero) const;
    void SetHeroAndSkin(Room::Seat& member, int hero) const;   // with the skin that the player uses for it
    Combat::DrawnHero DrawHero(const Room& room, int seat);    // for a computer player
    std::string DrawName(const Room& room);
    void ChooseForComputers(Room& room, int camp);
    void ChooseForLatePlayers(Room& room);
    // The heroes that a member can choose from where they are random: each roll replaces the one before.
    static std::vector<int> ShownHeroes(const Room::Seat& member);
    std::vector<int> HeroesToOffer(const Room& room, int seat) const;
    void Offer(Room& room, int seat, int count);

    // ---- draft.cpp
    void BeginDraft(Room& room);
    bool NextTurn(Room& room);      // false: this was the last one
    void EndTurn(Room& room);       // once everybody whose turn it is has finished
    void UpdateDraft(Room& room);   // lets computer players act
    bool MaySwapHeroes(const Room& room, int seat, int other) const;
    std::vector<int> SwapsFor(const Room& room, int seat) const;   // seats that may swap heroes with it
    void TellSwaps(const Room& room) const;
    void TellBan(const Room& room, int seat, const Draft::Ban& ban) const;

    // ---- matching.cpp: teams that look for the same kind of match meet in it
    using Sides = std::array<std::vector<const Room*>, 2>;
    void FindMatches();
    std::optional<Sides> Arrange(std::vector<const Room*> teams) const;   // none if they don't fit together
    bool CanAnyoneJoin() const;
    void OpenMatch(const Sides& sides);
    void CloseMatch(const Room& room, Reason reason, Role leaver = 0);   // its teams stay together
    Room* MatchOf(std::int64_t team);

    World& world_;
    std::map<std::int64_t, Room> rooms_;
    std::int64_t lastId_ = 0;

    struct LetDown {
        std::int64_t until;
        bool again;   // the player had just done so before
    };

    std::map<Role, LetDown> letDowns_;   // by players who have let a match down
    Random random_{std::random_device{}()};
};
}   // namespace DevServer
