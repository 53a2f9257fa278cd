/*
 * Declares the handlers that OnStart ties to chat events. The class adds no fields: channels
 * belong to ChatManager and rooms to RoomMgr, so handlers fetch the channel anew and must cope
 * with a null one.
 */
#pragma once
#include "core/app/universe_parts.h"
#include "core/events/event_with.h"
#include "lobby/chat/chat_manager.h"

namespace GameMsg {
// Declared here without its header, as a reference is all that this class needs.
struct LegionQueryLegionInfoResponse;
}   // namespace GameMsg

// Runs the chats of rooms, legions and battles: opens and closes them, sends the player's messages, and
// receives those of others.
class ChatBusiness : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnterRoomChat();
    void OnExitRoomChat();
    void OnRoomChatSend(const SendChatDataArgs& message);
    // Takes the untyped argument because the event comes with a push or without one, and the
    // handler must tell which.
    void OnRoomChatReceive(const EventArg& argument);
    void OnRoom(std::int64_t room);
    static void OpenRoomChat(std::int64_t room);
    void OnEnterLegionChat();
    void OnExitLegionChat();
    void OnLegionChatSend(const SendChatDataArgs& message);
    void OnLegionChatReceive(const EventArg& argument);
    void OnSetTypeAhead(const std::string& text);
    void OnLegionQueryLegionInfoCallback(GameMsg::LegionQueryLegionInfoResponse& legion);
    void OnChatRead() { ChatManager::Instance().RefreshUnreadNum(); }
    void OnChatShowLegionRed();
    void OnSimulateGreetings();
    void Greet();
    // Battle channels exist from here until OnExitBattle; battle lines that find no channel are
    // ignored.
    void OnEnterBattle() { ChatManager::Instance().CreateBattleChannel(); }
    void OnExitBattle() { ChatManager::Instance().DisposeBattleChannel(); }
    void OnBattleChatSend(const BattleChatArgs& line);
    void OnBattleChatReceive(const BattleChatData& line);

    static void Send(const Ref<ChatChannel>& channel, const SendChatDataArgs& message);
    static void Receive(ChatChannel& channel, ChatData message, EventWith<ChatData> refreshEvent);
};
