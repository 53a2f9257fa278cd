/*
 * Passes lines, phrases and signals from one player on to the others, and keeps each player's mute
 * list. What passes the author's rate limit goes to Deliver, which picks recipients by side and by
 * whom they have muted. Lines and phrases are rebuilt field by field, so the author is the hero
 * the caller names. A mute changes only the requester's own set, and the answer goes to that
 * player alone.
 */
#include "battleserver/battle_chat.h"
#include "protocol/messages/battle_actions.h"
#include "protocol/messages/battle_chat.h"

using namespace GameMsg;

namespace Combat {
bool BattleChat::MayTalk(Id hero, std::int64_t now) { return members_[hero].lines.Allows(now, 1000, 7000); }

void BattleChat::Deliver(Id from, bool onlySide, const BattlePush& message) {
    // The author is in this loop too, and so gets the message back.
    for (const auto& [hero, member] : members_)
        if (!member.muted.contains(from) && (!onlySide || member.camp == members_[from].camp))
            send_(hero, message);
}

void BattleChat::OnTalk(Id hero, const MsgTalk& message, std::int64_t now) {
    const bool ownSide = message.Channel == MsgTalk::channelTeam;
    constexpr std::size_t maxLength = 400;
    // MayTalk stands last, so a line dropped for its channel or length never reaches the limiter.
    if ((!ownSide && message.Channel != MsgTalk::channelBattle) || message.Words->empty() ||
        message.Words->size() > maxLength || !MayTalk(hero, now))
        return;
    MsgTalk line;
    line.Channel = message.Channel;
    line.Words = message.Words;
    line.TalkerFromUserid = hero;   // ignores the id in the message
    line.TalkerFromName = members_[hero].name;
    Deliver(hero, ownSide, line);
}

// Shares the limiter with OnTalk: switching between phrases and typed lines gains nothing.
void BattleChat::OnSpeak(Id hero, const MsgSpeak& message, std::int64_t now) {
    constexpr std::size_t maxLength = 10;
    if (message.SzContent->size() > maxLength || !MayTalk(hero, now)) return;
    MsgSpeak phrase;
    phrase.IdSpeaker = hero;
    phrase.SzContent = message.SzContent;
    phrase.DwTime = message.DwTime;
    Deliver(hero, true, phrase);
}

void BattleChat::OnSignal(Id hero, const MsgAction& signal, std::int64_t now) {
    if (members_[hero].signals.Allows(now, 4000, 8000)) Deliver(hero, true, signal);
}

void BattleChat::OnMute(Id hero, const MsgTalkAction& message) {
    // Accepting only known heroes keeps the set no larger than the battle.
    if (!members_.contains(message.Maskuserid)) return;
    std::set<Id>& muted = members_[hero].muted;
    if (message.Actiontype == MsgTalkAction::actionMask)
        muted.insert(message.Maskuserid);
    else
        muted.erase(message.Maskuserid);
    MsgTalkAction answer;
    answer.Actiontype = message.Actiontype;
    answer.Maskuserid = message.Maskuserid;
    send_(hero, answer);
}

void BattleChat::TellMutes(Id hero) {
    const std::set<Id>& muted = members_[hero].muted;
    if (muted.empty()) return;
    MsgTalkAction all;
    all.Actiontype = MsgTalkAction::actionReturn;
    all.Maskuserlist.assign(muted.begin(), muted.end());
    send_(hero, all);
}
}   // namespace Combat
