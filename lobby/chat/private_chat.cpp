/*
 * Stores up to maxPrivateMessages messages for each other player and turns lobby events into
 * changes of that store. FriendChatData and PrivateChatDataMgr hold the data; PrivateChatBusiness
 * listens to events, edits the chats, raises events for the screens and refreshes the unread
 * number. A typed text goes to the lobby first and enters the store when the lobby's answer
 * arrives, while a friend's message is stored on arrival. Unread state lives in the messages
 * themselves, so totals are summed anew on request. Read reports go to the lobby either at once or
 * collected in setReadUid_ until the next update.
 */
#include "lobby/chat/private_chat.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_model.h"
#include "lobby/players/summoner_mgr.h"
#include "net/ask_lobby.h"
#include "protocol/limits.h"
#include "protocol/messages/chat.h"

using GameUI::Window;
static PrivateChatDataMgr& PrivateChats() { return PrivateChatDataMgr::Instance(); }

ChatData* FriendChatData::GetDataByIndex(int index) {
    return index >= 0 && index < Count() ? &chatData_[index] : nullptr;
}

int FriendChatData::ReadSum() const {
    int unread = 0;
    // A message's read is 0 once it has been read, so values of 1, 0 and 1 give 2 unread messages.
    for (const ChatData& message : chatData_) unread += message.read;
    return unread;
}

void FriendChatData::ResetReadSum() {
    for (ChatData& message : chatData_) message.read = 0;
}

bool FriendChatData::Has(const ChatData& message) const {
    return std::ranges::any_of(chatData_, [&](const ChatData& old) {
        // Messages are compared by time, sender and text. Stored texts have passed
        // CheckChatString, so the candidate must have passed it too, or a repeated message looks
        // new.
        return old.time == message.time && old.uid == message.uid && old.content == message.content;
    });
}

ChatData& FriendChatData::AddChatData(ChatData message) {
    chatData_.push_back(std::move(message));
    // Dropping the oldest message of a deque leaves references to the others valid. References to
    // the dropped one end here, and its unread mark goes with it.
    if (chatData_.size() > maxPrivateMessages) chatData_.pop_front();
    return chatData_.back();
}

FriendChatData* PrivateChatDataMgr::GetChatData(const std::string& uid) {
    // A lookup with [] would create an empty chat for each uid asked about.
    const auto found = friendChatList_.find(uid);
    return found == friendChatList_.end() ? nullptr : &found->second;
}

int PrivateChatDataMgr::GetCurrentFriendUnreadNum(const std::string& uid) {
    const FriendChatData* const chat = GetChatData(uid);
    return chat ? chat->ReadSum() : 0;
}

std::int64_t PrivateChatDataMgr::GetLastTime(const std::string& uid) {
    const FriendChatData* const chat = GetChatData(uid);
    return chat ? chat->GetLastTime() : 0;
}

int PrivateChatDataMgr::GetFriendMessageSum() const {
    int unread = 0;
    // Chats with players who aren't friends stay stored but don't count: 2 unread messages from a
    // friend and 3 from a stranger give 2.
    for (const auto& [uid, chat] : friendChatList_)
        if (SummonerMgr::Instance().ContainsFriend(uid)) unread += chat.ReadSum();
    return unread;
}

ChatData& PrivateChatDataMgr::AddChatData(const std::string& uid, ChatData message) {
    message.tabType = EChatTabType::Friend;
    // The first message creates the chat. Map entries don't move, so the returned reference holds
    // until the message is dropped or its chat is removed.
    return friendChatList_[uid].AddChatData(std::move(message));
}

ChatData* PrivateChatDataMgr::AddVoice(const std::string& uid, const std::string& audioPath, int seconds,
                                       std::int64_t time) {
    const auto message = ChatData::CreateVoice(uid, audioPath, seconds, time);
    if (message) return &AddChatData(uid, *message);
    GameLogging::Error("Ignoring a voice message from unknown player {0}", uid);
    return nullptr;
}

void PrivateChatDataMgr::SetPlayer(const std::string& player) {
    // Stores the new owner and compares the old one in a single step. The same player logging in
    // again keeps the chats. At the first call owner_ is empty, so anything stored before it is
    // dropped.
    if (std::exchange(owner_, player) != player) friendChatList_.clear();
}

bool PrivateChatDataMgr::ClearReadSum(const std::string& uid) {
    FriendChatData* const chat = GetChatData(uid);
    if (chat) chat->ResetReadSum();
    // Also true for a chat that had nothing unread; the result tells whether the chat exists, not
    // whether anything changed.
    return chat;
}

// ---- Messages

static void RefreshUnread() { ChatManager::Instance().RefreshUnreadNum(); }

static void SendReadMsg(const std::string& uid) {
    TellLobby<&GameMsg::ChatSetReadContentRequest::TargetId>(uid);
}

// Reading is reported in three ways: OnChatRead clears the marks and tells the lobby,
// OnSetReadContent just clears them, and OnSetReadUID just tells the lobby, at the next update.
void PrivateChatBusiness::OnStart() {
    using This = PrivateChatBusiness;
    Listen<&This::OnPrivateChatSend>(LobbyEvent::LOBBY_PRIVATECHAT_SEND);
    Listen<&This::OnPrivateChatReceive>(LobbyEvent::LOBBY_PRIVATECHAT_ADDCHATDATA);
    Listen<&This::OnChatRead>(LobbyEvent::FRIEND_ClearCurrentFriendUnreadNum);
    Listen<&This::OnDelFriendRefresh>(LobbyEvent::FRIEND_DEL_REFRESH_DATA);
    Listen<&This::OnFriendAdded>(LobbyEvent::FRIEND_ADD_SUCCESS);
    Listen<&This::OnUnreadPrivateChatReceive>(LobbyEvent::CHAT_UNREAD_MESSAGE);
    Listen<&This::OnSetReadContent>(LobbyEvent::CHAT_READ_MESSAGE);
    Listen<&This::OnSetReadUID>(LobbyEvent::LOBBY_LobbyFriendPanel_RefreshUnreadNumber);
    LobbyFriendModel().CurSelectUid.AddListener(whileRunning.bind<&This::OnSelectedFriend>(this));
    UserInfoManager::Instance().UID.AddListener(whileRunning.bind<&This::OnPlayer>(this));
}

void PrivateChatBusiness::OnPlayer(const std::string& uid) {
    // An empty uid would count as another player and clear the chats, even if the same player
    // comes back afterwards.
    if (!uid.empty()) PrivateChats().SetPlayer(uid);
}

void PrivateChatBusiness::OnPrivateChatSend(const SendChatDataArgs& message) {
    if (ChatTools::CheckAllSpace(message.curMessage)) return Window::Hint("Chat.String.IsNullOrEmpty");
    if (!SummonerMgr::Instance().GetSummoner(message.curSendUid)) return Window::Hint("Chat.NotSelectFriend");
    GameMsg::ChatPrivateChatRequest request;
    request.TargetId = message.curSendUid;
    // The flag string is appended after the check, so CheckChatString doesn't touch it. Flag is
    // derived from the same string and has to match it.
    request.Content = ChatTools::CheckChatString(message.curMessage) + message.customFlagString;
    request.Flag = ChatTypeWith(message.customFlagString);
    // The result goes back to the sender of the event through its arguments. After a refusal,
    // curMessage_ and curSendUid_ keep describing the earlier request, whose answer may still be
    // due.
    message.refused = !AskLobby(request);
    if (message.refused) return;
    curMessage_ = *request.Content;
    curSendUid_ = message.curSendUid;
}

// Without an argument, the lobby has accepted the player's own message.
void PrivateChatBusiness::OnPrivateChatReceive(const EventArg& argument) {
    RedPointMgr::Instance().SetInitSourceRedData(RedPointType::FriendRed,
                                                 RedPointInitStateSource::BusinessServer);
    if (const auto* const message = argument.As<ChatData>()) return AddMessage(*message);
    // A later message may already be on its way.
    using Request = GameMsg::ChatPrivateChatRequest;
    // If "a" and "b" are sent before the first answer, curMessage_ already holds "b", and
    // curSendUid_ may name another friend.
    const std::string content = *AnsweredRequest<&Request::Content>(curMessage_),
                      friendUid = *AnsweredRequest<&Request::TargetId>(curSendUid_);
    auto message =
        ChatData::CreateText(SummonerMgr::Instance().PlayerUid, content, LobbyTimerFormat::GetTimeStamp());
    // An empty recipient would open a chat under an empty key.
    if (!message || friendUid.empty()) return;
    message->read = 0;
    // The message carries the player's own uid, so the friend's uid has to be passed separately as
    // the key.
    PrivateChats().AddChatData(friendUid, std::move(*message));
    Raise(LobbyEvent::FRIEND_CHATPRIVATE);
    RefreshUnread();
}

void PrivateChatBusiness::AddMessage(ChatData message) {
    if (message.content.empty()) return;
    message.content = ChatTools::CheckChatString(message.content);
    // The message is copied, not moved, because the first argument refers to its uid, which a move
    // could empty before the chat is looked up.
    ChatData& added = PrivateChats().AddChatData(message.uid, message);
    Raise(LobbyEvent::FRIEND_CHATPRIVATE, added);
    RefreshUnread();
}

// Some of them may have arrived while the request was pending.
void PrivateChatBusiness::OnUnreadPrivateChatReceive(const std::vector<ChatData>& messages) {
    for (ChatData message : messages) {
        // Has compares with checked texts. It relies on a second check changing nothing, as
        // AddMessage runs one as well.
        message.content = message.content.empty() ? "" : ChatTools::CheckChatString(message.content);
        const FriendChatData* const chat = PrivateChats().GetChatData(message.uid);
        // Each message is stored before the next is looked up, so duplicates within one answer are
        // dropped too.
        if (!chat || !chat->Has(message)) OnPrivateChatReceive(EventArg::Record(message));
    }
    RefreshUnread();   // includes messages already on the device
}

// ---- Read messages

void PrivateChatBusiness::OnChatRead(const std::string& uid) {
    // Must be read before OnSetReadContent, which sets the number to 0.
    const bool unread = PrivateChats().GetCurrentFriendUnreadNum(uid) > 0;
    OnSetReadContent(uid);
    if (unread) SendReadMsg(uid);
}

void PrivateChatBusiness::OnSelectedFriend(const std::string& uid) {
    // Leaves the local marks alone, so the number shown doesn't change here.
    if (PrivateChats().GetCurrentFriendUnreadNum(uid) > 0) SendReadMsg(uid);
}

void PrivateChatBusiness::OnSetReadContent(const std::string& uid) {
    if (!PrivateChats().ClearReadSum(uid)) return;
    RefreshUnread();
    Raise(LobbyEvent::UI_Event_Friend_Refresh_MessageSum, uid);
}

void PrivateChatBusiness::OnUpdate(float) {
    // The set is emptied before sending, so a uid added meanwhile waits for the next update.
    // Several reports about one sender in a frame become one message.
    for (const std::string& uid : std::exchange(setReadUid_, {})) SendReadMsg(uid);
}

void PrivateChatBusiness::OnDelFriendRefresh(const std::string& uid) {
    // Ends pointers into this chat. The unread number is refreshed afterwards, as the removed
    // messages may have counted.
    PrivateChats().RemoveFriendChatData(uid);
    RefreshUnread();
}

// Earlier messages from the new friend weren't shown, or were removed.
void PrivateChatBusiness::OnFriendAdded() { AskLobbyInTurn(GameMsg::ChatUnreadMessageRequest()); }
