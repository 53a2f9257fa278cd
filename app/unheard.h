#pragma once
#include "core/events/ui_event_manager.h"
#include "net/receivers.h"
#include "protocol/messages.h"
#include <set>

// Names the lobby's notifications that would be lost now, as nobody listens to the events that they raise.
// Receivers that store the data themselves (`Call`) need no listener.
inline std::string UnheardNotifications() {
    static const std::set<std::string_view> only{
        // requested again when the lobby starts, or when their screen opens
        "PushRuneAdd", "PushRuneDel", "PushRuneUpdate", "PushRunePageUpdate", "PushRunePageAdd",
        "PushPassiveSkillChange", "PushWorIdTaskUpsert", "PushAddFriendInvite", "PushSetFriendInvite",
        "PushInviteRewardTaskUpsert", "PushLegionRedSend", "PushForteShotReset", "PushChatResetPubChannel",
        // only sent after the player's own actions in the lobby
        "PushPresaleGoodsUserActivityUpsert", "RoleOtherVoicePackageUpsertResponse",
        "RoleOtherVoicePackageDelResponse", "PushBPRespSwapHero", "PushRemindReady",
        // only texts for players who are there
        "PushRefuseMakeFriend", "PushBattlePraise"};
    std::string unheard;
    for (const GameMsg::MessageRow& row : GameMsg::LobbyMessages()) {
        const GameMsg::Receiver* const receiver =
            !row.sent && row.received ? GameMsg::Receivers::Find(row.received) : nullptr;
        if (!receiver || !receiver->event || only.contains(row.received)) continue;
        if (!UIEventManager::Instance().HasListeners(receiver->event))
            unheard += std::string(row.received) + " ";
    }
    return unheard;
}
