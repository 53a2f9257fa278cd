#pragma once
#include "battleserver/unit.h"
#include "native/guests.h"
#include "protocol/messages/battle_msg_proto.h"
#include <functional>
#include <set>

namespace GameMsg {
struct MsgAction;
struct MsgSpeak;
struct MsgTalk;
struct MsgTalkAction;
}   // namespace GameMsg

namespace Combat {

// Passes on what players say to each other during a battle. Players are named by their heroes, and `now`
// counts milliseconds.
class BattleChat {
public:
    // Sends a message to the player with this hero, if they are connected.
    using Send = std::function<void(Id hero, const GameMsg::BattlePush& message)>;

    explicit BattleChat(Send send) : send_(std::move(send)) {}
    void AddPlayer(Id hero, const std::string& name, int camp) { members_[hero] = {name, camp}; }

    // Lines and phrases that are too long are dropped, and so is what a player says or signals too quickly.
    void OnTalk(Id hero, const GameMsg::MsgTalk& message, std::int64_t now);
    void OnSpeak(Id hero, const GameMsg::MsgSpeak& message, std::int64_t now);
    void OnSignal(Id hero, const GameMsg::MsgAction& signal, std::int64_t now);   // on the map
    void OnMute(Id hero, const GameMsg::MsgTalkAction& message);
    void TellMutes(Id hero);   // tells a player who reconnects whom they have muted

private:
    struct Member {
        std::string name;
        int camp = 0;
        RateLimiter lines, signals;
        std::set<Id> muted;   // whom the player doesn't want to hear
    };

    bool MayTalk(Id hero, std::int64_t now);
    // Sends it to everybody who hasn't muted its author.
    void Deliver(Id from, bool onlySide, const GameMsg::BattlePush& message);

    const Send send_;
    std::map<Id, Member> members_;
};
}   // namespace Combat
