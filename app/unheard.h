#pragma once
#include "core/events/ui_event_manager.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/receivers.h"
#include <set>

// News of the lobby that would be lost now, as nobody hears the event that they raise: what a message changes
// is written down before that, by its receiver.
inline std::string Unheard() {
    static const std::set<std::string_view> only{
        // asked for anew as the lobby begins, or as their screen opens
        "PushRuneAdd", "PushRuneDel", "PushRuneUpdate", "PushRunePageUpdate", "PushRunePageAdd",
        "PushPassiveSkillChange", "PushWorIdTaskUpsert", "PushAddFriendInvite", "PushSetFriendInvite",
        "PushInviteRewardTaskUpsert", "PushLegionRedSend", "PushForteShotReset", "PushChatResetPubChannel",
        // only follow what the player does in the lobby
        "PushPresaleGoodsUserActivityUpsert", "RoleOtherVoicePackageUpsertResponse",
        "RoleOtherVoicePackageDelResponse", "PushBPRespSwapHero", "PushRemindReady",
        // words for who is there
        "PushRefuseMakeFriend", "PushBattlePraise"};
    std::string unheard;
    for (const GameMsg::MessageRow& row : GameMsg::LobbyMessages()) {
        const GameMsg::Receiver* const receiver =
            !row.sent && row.received ? GameMsg::Receivers::Find(row.received) : nullptr;
        if (!receiver || !receiver->event || only.contains(row.received)) continue;
        if (!UIEventManager::Instance().IsHeard(receiver->event)) unheard += std::string(row.received) + " ";
    }
    return unheard;
}
