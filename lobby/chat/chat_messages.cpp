/*
 * Turns the lobby's chat answers and pushed messages into events for the chats, or into a notice
 * for the player. The table at the end assigns each message type its handler, and RegisterChat()
 * adds it to the receivers. When the lobby refuses a public, private or legion message, the
 * handler calls GiveBack() so that the player's text isn't lost.
 */
#include "lobby/chat/chat_messages.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/chat_module.h"
#include "lobby/players/summoner_mgr.h"
#include "net/receivers.h"
#include "protocol/messages/chat.h"

namespace {
using namespace GameMsg;
using GameUI::Window;
namespace Event = LobbyEvent;

void OnEnter(const ChatEnterPubChannelResponse& answer) {
    // This is checked before the code: without a channel to enter, the client asks for any
    // suitable one instead of showing an error.
    if (answer.ChannelId == -1) return Raise(Event::LOBBY_PublicChatBusiness_DoQuicklyEnterPubChannel);
    if (ShowIfRefused(answer.Code)) return;
    Raise(Event::LOBBY_PUBCHAT_ENTERCHANNEL_REFRESH_ID, int(answer.ChannelId));
}

void OnQuicklyEnter(const ChatQuicklyEnterPubChannelResponse& answer) {
    // Already being in a channel counts as success, and the answer's id is used as usual.
    if (answer.Code && answer.Code != ChatQuicklyEnterPubChannelResponse::ChatAlreadyInChannel)
        return Window::ShowErrorCodeTip(answer.Code);
    Raise(Event::LOBBY_PUBCHAT_ENTERCHANNEL_REFRESH_ID, int(answer.ChannelId));
}

void OnPublicSent(const ChatPubChannelChatResponse& answer) {
    if (!answer.Code) return Raise(Event::LOBBY_PublicChatBusiness_PubChannelChatResponse);
    GiveBack<ChatPubChannelChatRequest>();
    // The player gets no error here: the text is already back in its chat, and a channel is
    // entered so that it can be sent again.
    if (answer.Code == ChatPubChannelChatResponse::ChatNotInChannel)
        return Raise(Event::LOBBY_PublicChatBusiness_DoQuicklyEnterPubChannel);
    Window::ShowErrorCodeTip(answer.Code);
}

void OnPublic(const PushChatPubChannel& push) {
    // The whole batch goes out in a single event.
    std::vector<ChatData> messages;
    for (const auto& message : push.Msg) messages.push_back(MessageOf(message));
    Raise(Event::LOBBY_PUBCHAT_ADDCHATDATA, messages);
}

void OnPrivateSent(const ChatPrivateChatResponse& answer) {
    // For the player's own message the event carries no data; OnPrivate() raises the same event
    // with the message received.
    if (!answer.Code) return Raise(Event::LOBBY_PRIVATECHAT_ADDCHATDATA);
    GiveBack<ChatPrivateChatRequest>();
    constexpr struct {
        int code;
        const char* key;
    } reasons[] = {{ChatPrivateChatResponse::Fail, "Fail"},
                   {ChatPrivateChatResponse::SystemError, "SystemError"},
                   {ChatPrivateChatResponse::paramError, "paramError"},
                   {ChatPrivateChatResponse::UserOutLine, "UserOutLine"},
                   {ChatPrivateChatResponse::ChatContentToLong, "ChatContentToLong"}};
    // A code that isn't in the table is shown as its number.
    for (const auto& reason : reasons)
        if (reason.code == int(answer.Code)) return Window::Hint(reason.key);
    Window::Hint(std::to_string(int(answer.Code)));
}

void OnPrivate(const PushChatPrivate& push) {
    ChatData message = MessageOf(push);
    Raise(Event::LOBBY_PRIVATECHAT_ADDCHATDATA, message);
}

// From friends, who are already known.
void OnUnread(const ChatUnreadMessageResponse& answer) {
    // Entries from anyone who isn't a friend are skipped, as are those for which CreateText()
    // gives nothing, such as empty ones. The event is raised even if no message is left.
    std::vector<ChatData> messages;
    for (const auto& conversation : answer.ChatContents)
        for (const auto& entry : conversation.Chat)
            if (SummonerMgr::Instance().ContainsFriend(*conversation.Uid))
                if (const auto message = ChatData::CreateText(*conversation.Uid, *entry.Content, entry.Time))
                    messages.push_back(*message);
    Raise(Event::CHAT_UNREAD_MESSAGE, messages);
}

void OnLegionSent(const LegionChatResponse& answer) {
    // ShowIfRefused() has already told the player about the error when it returns true, so only
    // the text remains to be given back.
    if (ShowIfRefused(answer.Code))
        GiveBack<LegionChatRequest>();
    else
        Raise(Event::LOBBY_LEGIONCHAT_ADDCHATDATA);
}

// When the lobby resets the public channel, the new id takes the same event as entering one, so
// both are handled alike.
constexpr Receiver receivers[] = {
    Receive<ChatEnterPubChannelResponse>().Call<OnEnter>(),
    Receive<ChatQuicklyEnterPubChannelResponse>().Call<OnQuicklyEnter>(),
    Receive<ChatPubChannelChatResponse>().Call<OnPublicSent>(),
    Receive<ChatQueryPubChannelListResponse>().Tip().RaiseMessage(
        Event::LOBBY_PUBCHAT_QueryPubChannelListResponse),
    Receive<PushChatResetPubChannel>().Raise<&PushChatResetPubChannel::ChannelId>(
        Event::LOBBY_PUBCHAT_ENTERCHANNEL_REFRESH_ID),
    Receive<PushChatPubChannel>().Call<OnPublic>(),

    Receive<ChatPrivateChatResponse>().Call<OnPrivateSent>(),
    Receive<PushChatPrivate>().Call<OnPrivate>(),
    Receive<ChatUnreadMessageResponse>().Hint().Call<OnUnread>(),
    Receive<ChatSetReadContentResponse>().Tip().Raise<&ChatSetReadContentResponse::TargetId>(
        Event::CHAT_READ_MESSAGE),

    Receive<LegionChatResponse>().Call<OnLegionSent>(),
    Receive<PushChatLegion>().RaiseMessage(Event::LOBBY_LEGIONCHAT_ADDCHATDATA),
};
}   // namespace

// The span stays valid because the table lives as long as the program.
std::span<const GameMsg::Receiver> ChatMessages() { return receivers; }
