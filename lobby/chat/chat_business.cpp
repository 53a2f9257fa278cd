/*
 * Connects chat events to the channels that ChatManager holds. Messages to a room, a legion or a
 * battle all go out through Send, which tells the raiser of the event whether they were refused.
 * Room and legion messages enter their channel when the receive event comes, be it a push from
 * others or the acceptance of the player's own, and Receive then stores, announces and counts
 * them. Battle lines are stored and shown by their own handler. The room's chat also follows the
 * current room's id, so it closes without an exit event too.
 */
#include "lobby/chat/chat_business.h"
#include "base/game_time.h"
#include "core/app/core_util.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/events.h"
#include "engine/text/localization.h"
#include "engine/text/told_text.h"
#include "lobby/chat/chat_messages.h"
#include "lobby/chat/events.h"
#include "lobby/chat/phrases.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/legion/events.h"
#include "lobby/legion/screens/legion_tip_panels.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/society.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/runes/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/room_requests.h"
#include <random>

using namespace GameUI;

static ChatManager& Chats() { return ChatManager::Instance(); }
static MobaRoom::RoomMgr& Rooms() { return MobaRoom::RoomMgr::Instance(); }

void ChatBusiness::OnStart() {
    using This = ChatBusiness;
    Listen<&This::OnEnterRoomChat>(LobbyEvent::LOBBY_ENTER_ROOM_CHAT);
    Listen<&This::OnExitRoomChat>(LobbyEvent::LOBBY_EXIT_ROOM_CHAT);
    Listen<&This::OnRoomChatSend>(LobbyEvent::LOBBY_ROOMCHAT_SEND);
    Listen<&This::OnRoomChatReceive>(LobbyEvent::LOBBY_ROOMCHAT_ADDCHATDATA);
    Listen<&This::OnEnterLegionChat>(LobbyEvent::LOBBY_LEGIONCHAT_ENTER);
    Listen<&This::OnExitLegionChat>(LobbyEvent::LOBBY_LEGIONCHAT_EXIT);
    Listen<&This::OnLegionChatSend>(LobbyEvent::LOBBY_LEGIONCHAT_SEND);
    Listen<&This::OnLegionChatReceive>(LobbyEvent::LOBBY_LEGIONCHAT_ADDCHATDATA);
    Listen<&This::OnSetTypeAhead>(LobbyEvent::LOBBY_SetTypeAhead);
    Listen<&This::OnLegionQueryLegionInfoCallback>(LobbyEvent::LEGION_QUERY_LEGION_INFO_CALLBACK);
    Listen<&This::OnChatRead>(LobbyEvent::LOBBY_LobbyChat_ChatRead);
    Listen<&This::OnChatShowLegionRed>(LobbyEvent::LOBBY_LobbyChat_ShowLegionRed);
    Listen<&This::OnSimulateGreetings>(RefloatMateEventDefine::ShowIntelligentGreetings);
    Listen<&This::OnEnterBattle>(UILogicEventDefine::UILogicEvent_Ins_Start);
    Listen<&This::OnBattleChatSend>(BattleEvent::BATTLE_CHAT_SEND);
    Listen<&This::OnBattleChatReceive>(BattleEvent::BATTLE_CHAT_RECEIVE);
    Listen<&This::OnExitBattle>(LevelEventDefine::BATTLE_INS_END);
    // Watched besides the enter and exit events, since the id can change without them.
    Rooms().CurRoomID_TNF.AddListener(whileRunning.bind<&This::OnRoom>(this));
}

// ---- Sending

void ChatBusiness::Send(const Ref<ChatChannel>& channel, const SendChatDataArgs& message) {
    // Blank text ends here with a hint, before refused is written.
    if (ChatTools::CheckAllSpace(message.curMessage)) return Window::Hint("Chat.String.IsNullOrEmpty");
    // Set first, so that the returns below for a missing channel or a cooldown count as refusals.
    // It is written through a const reference: the sender reads the result from its own argument
    // after raising the event.
    message.refused = true;
    if (!channel) return;
    if (channel->IsChatCD()) return Window::Hint("Chat.TalkToQuick");
    const std::string text = ChatTools::CheckChatString(message.curMessage);
    // The flag string is added after the check, so CheckChatString does not see it. If the check
    // leaves no text, nothing is sent, even if there are flags.
    message.refused = !text.empty() && !channel->SendMessage(text + message.customFlagString);
}

void ChatBusiness::OnRoomChatSend(const SendChatDataArgs& message) {
    Send(Chats().TeamingRoomChannel(), message);
}

void ChatBusiness::OnLegionChatSend(const SendChatDataArgs& message) {
    Send(Chats().LegionChannel(), message);
}

void ChatBusiness::OnBattleChatSend(const BattleChatArgs& line) {
    const Ref<ChatChannel> channel = Chats().BattleChannel(line.type);
    if (!channel || line.content.empty()) return;
    // Wraps the line so that it passes the same checks as other chats, then copies the verdict
    // back to the line that the raiser of the event holds.
    const SendChatDataArgs message{.curMessage = line.content};
    Send(channel, message);
    line.refused = message.refused;
}

void ChatBusiness::OnSetTypeAhead(const std::string& text) { Chats().SetTypeAhead(text); }

// ---- Receiving

void ChatBusiness::Receive(ChatChannel& channel, ChatData message, EventWith<ChatData> refreshEvent) {
    // Listeners get the object that AddMessage returns, because the parameter has been moved from.
    // The unread count comes last, when the message is already in the channel.
    ChatData& added = channel.AddMessage(std::move(message));
    Raise(refreshEvent, added);
    Chats().RefreshUnreadNum();
}

// The player's message that the lobby has just accepted; a later one may already be on its way.
template <class Request> static std::string AcceptedMessage(const ChatChannel& channel) {
    return *AnsweredRequest<&Request::Content>(channel.GetLastSelfContent());
}

// Without a push, the lobby has accepted the player's own message.
void ChatBusiness::OnRoomChatReceive(const EventArg& argument) {
    const auto* const push = argument.As<GameMsg::PushRoomChat>();
    // A push names its room, so the chat is opened or switched before the channel is fetched. An
    // accepted own message opens nothing and is dropped if there is no channel.
    if (push) OpenRoomChat(push->RoomId);   // closed while the last match's results are shown
    const Ref<ChatChannel> channel = Chats().TeamingRoomChannel();
    if (!channel) return;
    RedPointMgr::Instance().SetInitSourceRedData(RedPointType::ChatRoom,
                                                 RedPointInitStateSource::BusinessServer);
    // A push brings its sender and time; the player's own message takes the player's id and the
    // lobby clock's present time.
    auto message = push ? ChatData::CreateText(*push->Uid, *push->Content, push->Time)
                        : ChatData::CreateText(SummonerMgr::Instance().PlayerUid,
                                               AcceptedMessage<GameMsg::RoomChatRequest>(*channel),
                                               Clocks::Lobby().NowSeconds());
    if (!message) return;
    message->tabType = EChatTabType::Room;
    // Mind the values: 1 marks a message from others, 0 the player's own. The legion's chat also
    // sets 0 for own messages.
    message->read = push ? 1 : 0;
    Receive(*channel, std::move(*message), LobbyEvent::LOBBY_ROOMCHAT_REFRESH);
}

void ChatBusiness::OnLegionChatReceive(const EventArg& argument) {
    const Ref<ChatChannel> channel = Chats().LegionChannel();
    if (!channel) return;
    RedPointMgr::Instance().SetInitSourceRedData(RedPointType::ChatLegion,
                                                 RedPointInitStateSource::BusinessServer);
    ChatData message;
    if (const auto* const push = argument.As<GameMsg::PushChatLegion>()) {
        if (push->Content->empty()) return;
        message = MessageOf(*push);
        message.chatType = push->Flag;
        const bool isSystem = message.chatType == ChatType::SYSTEM;
        // A notice shows a localized sender name instead of the pushed one, and its content goes
        // through ToldText. What players wrote is left as it came.
        if (isSystem) {
            message.name = LocalText("System.Notice");
            message.content = ToldText(message.content);
        }
    } else {
        auto ownMessage = ChatData::CreateText(SummonerMgr::Instance().PlayerUid,
                                               AcceptedMessage<GameMsg::LegionChatRequest>(*channel),
                                               Clocks::Lobby().NowSeconds());
        if (!ownMessage) return;
        message = std::move(*ownMessage);
        message.read = 0;
    }
    // Set after both branches, so pushes, notices and own messages all land on the legion's tab.
    message.tabType = EChatTabType::Legion;
    Receive(*channel, std::move(message), LobbyEvent::LOBBY_LEGIONCHAT_REFRESH);
}

// Adds a greeting that seems to come from another member of the room.
void ChatBusiness::OnSimulateGreetings() {
    // Static, so it is seeded once, on the first call, and goes on from there later.
    static std::mt19937 random{std::random_device()()};
    // Waits two or three seconds with equal chance. The room is looked up in Greet, not here, as
    // it may change in the meantime.
    Core().Timer().AddTimer(std::bernoulli_distribution()(random) ? 2000 : 3000,
                            whileRunning.bind<&ChatBusiness::Greet>(this));
}

void ChatBusiness::Greet() {
    const Ref<MobaRoom::Room> room = Rooms().CurRoom();
    const Ref<ChatChannel> channel = Chats().TeamingRoomChannel();
    // The player may have left the room, or its chat may have closed, while the timer ran.
    if (!room || !channel) return;
    const auto members = room->RoomInfo->SummonersUid();
    // Takes the first member who is not the player; in a room with the player alone there is none,
    // and no greeting appears.
    const auto other = std::ranges::find_if(
        members, [](const std::string& uid) { return uid != SummonerMgr::Instance().PlayerUid; });
    if (other == members.end()) return;
    const std::string greeting = LocalTextOr(IntelligentGreetingsDataMgr::Instance().RandomGreeting());
    if (auto message = ChatData::CreateText(*other, greeting, Clocks::Lobby().NowSeconds()))
        Receive(*channel, std::move(*message), LobbyEvent::LOBBY_ROOMCHAT_REFRESH);
}

// Logs each line, and shows it for a while.
void ChatBusiness::OnBattleChatReceive(const BattleChatData& line) {
    // Does not use Receive, so the unread count is not refreshed for battle lines.
    const Ref<ChatChannel> channel = Chats().BattleChannel(line.type);
    if (!channel || line.content.empty()) return;
    ChatData message;
    message.name = line.fromName;
    message.content = line.content;
    channel->AddMessage(std::move(message));
    // Both events carry this copy, so a listener that changes it leaves the caller's line as it
    // was.
    BattleChatData copy = line;
    Raise(BattleEvent::BATTLE_CHAT_LOG, EventArg::Record(copy));
    // Shown before the refresh event is raised, so that the panel can be there to take the line.
    UIHelper::ShowPanel("BattleTalkMsgPanel");
    const UIUniverseManager& panels = UIUniverseManager::Instance();
    // Left alone while the shop is open, which the talk panel would otherwise cover.
    if (panels.IsShow("BattleTalkPanel") && !panels.IsShow("BattleShopPanel"))
        UIHelper::ShowPanel("BattleTalkPanel");   // back on top, as the player reads the line there
    Raise(BattleEvent::BATTLE_CHAT_REFRESH, copy);
}

// ---- Opening and closing

void ChatBusiness::OpenRoomChat(std::int64_t room) {
    const Ref<ChatChannel> channel = Chats().TeamingRoomChannel();
    // Calling this again for the same room keeps the channel and its messages; a channel of
    // another room does not count, and a new one is made.
    if (!channel || channel->GetId() != room) Chats().CreateRoomChannel(room);
}

void ChatBusiness::OnEnterRoomChat() { OpenRoomChat(Rooms().curRoomId()); }

void ChatBusiness::OnExitRoomChat() {
    // Disposed before the recount, so that messages of the closed chat no longer add to the unread
    // number. The tab is left last, and only if it is the one on show.
    Chats().DisposeRoomChannel();
    Chats().RefreshUnreadNum();
    if (LobbyChatModel().CurChatTabType.Value() == EChatTabType::Room) LobbyChatModel().GoBack();
}

// Closes the last room's chat, however the player left that room. The chat of the player's party stays open
// while there is no current room.
void ChatBusiness::OnRoom(std::int64_t room) {
    const Ref<ChatChannel> channel = Chats().TeamingRoomChannel();
    if (channel && channel->GetId() == room) return;
    // An id below 1 means no current room. With the chat of room 7 open, a change to 0 keeps it as
    // long as room 7 is known and not Invalid, while a change to 9 closes it. Without a channel
    // party is null, so the exit steps run as well and take the player off the room tab.
    const Ref<MobaRoom::Room> party = channel && room < 1 ? Rooms().GetRoom(channel->GetId()) : nullptr;
    if (!party || party->RoomInfo->States == MobaRoom::RoomStates::Invalid) OnExitRoomChat();
}

void ChatBusiness::OnEnterLegionChat() { Chats().CreateLegionChannel(); }

void ChatBusiness::OnExitLegionChat() {
    // Same order as for rooms: dispose, recount, then leave the tab.
    Chats().DisposeLegionChannel();
    Chats().RefreshUnreadNum();
    if (LobbyChatModel().CurChatTabType.Value() == EChatTabType::Legion) LobbyChatModel().GoBack();
}

void ChatBusiness::OnLegionQueryLegionInfoCallback(GameMsg::LegionQueryLegionInfoResponse& legion) {
    // The panel gets the address of the response that the event carries.
    UIHelper::ShowPanel("LobbyLegionInfoTipPanel", {shownLegion = &legion});
}

void ChatBusiness::OnChatShowLegionRed() { UIHelper::ShowPanel("LobbyLegionRedListPanel"); }
