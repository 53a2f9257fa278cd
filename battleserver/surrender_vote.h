#pragma once
#include "battleserver/unit.h"
#include "protocol/messages/battle_results.h"
#include <functional>

namespace Combat {

// Lets the players of one side vote on whether to give up the battle. Players are named by their heroes, and
// times are frames of the battle.
class SurrenderVote {
public:
    static constexpr int firstVoteFrame = 5 * minute;

    using Message = GameMsg::MsgCapitulateAction;
    // Sends a message to the players of one side; -1: to everybody.
    using Tell = std::function<void(const Message& message, int camp)>;

    struct Voter {
        Id hero;
        bool isComputer;
    };

    using Voters = std::vector<Voter>;   // everybody who can vote now: people only while they are connected

    SurrenderVote(int camp, Tell tell) : camp_(camp), tell_(std::move(tell)) {}

    int FramesToWait(int now) const { return std::max(next_ - now, 0); }   // until the next vote may start
    void Start(Id starter, int now, const Voters& voters);
    bool IsOpen() const { return endFrame_ > 0; }
    void AddVote(Id hero, bool agrees);   // ignored if no vote is open, or the player has already voted
    // Lets one computer player vote like the majority of the people, once all of them have voted. In the last
    // seconds, whoever hasn't voted counts as refusing.
    void LetComputerVote(int now, const Voters& voters);
    // Ends the vote if everybody has voted or the time is up. Returns true if the side gives up.
    bool Count(int now, const Voters& voters);
    Ref<Message> StateFor(Id hero, int now, const Voters& voters) const;   // for a player who reconnects

private:
    Ref<Message> Describe(Message::CapitulateActionType action, int now, const Voters& voters) const;

    const int camp_;
    const Tell tell_;
    int endFrame_ = 0;   // 0: not open
    int next_ = firstVoteFrame;
    Id starter_ = 0;
    std::map<Id, bool> votes_;   // true: agrees
};
}   // namespace Combat
