/*
 * Builds a command as text and sends it through Talk, which PM and direct callers share.
 */
#include "battle/world/server_commands.h"
#include "base/format.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_chat.h"

void PMHelper::PM(std::string_view commandName, std::string_view args, int targetID) {
    std::string words(args);
    std::ranges::replace(words, ',', ' ');
    Talk(Format("/{0} {1}", commandName, words), targetID);
}

void PMHelper::Talk(std::string_view words, int targetID) {
    GameMsg::MsgTalk talk;
    talk.Channel = GameMsg::MsgTalk::channelNone;
    talk.Words = std::string(words);
    // With 0 the field keeps the value a new message has.
    if (targetID != 0) talk.TalkerFromUserid = targetID;
    TellBattle(talk);
}
