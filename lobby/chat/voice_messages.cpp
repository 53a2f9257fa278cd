/*
 * Sends and receives voice messages through the SDK and puts them into the chats of friends and of
 * the legion. QJFriendTalkMgr keeps a message from Send until the SDK reports its result, while
 * QJFriendTalkBusiness turns button events into recordings and SDK results into chat entries. A
 * message to a friend goes from OnDown through the recorder to Send, and appears in the chat when
 * OnSent takes it back. Nothing is sent before OnInitialised has set BInit. VoiceRecordBusiness is
 * separate and tells the lobby about the microphone.
 */
#include "lobby/chat/voice_messages.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/private_chat.h"
#include "lobby/chat/voice_rooms.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/friends/events.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/events.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/room_requests.h"

using GameUI::Window;
using Channel = TalkContent::ChannelType;
static QJFriendTalkMgr& Talks() { return QJFriendTalkMgr::Instance(); }

// Fills in the sender, id and type itself, so callers supply the channel, recipient, path and
// length.
void QJFriendTalkMgr::Send(TalkContent message) {
    if (!BInit) return;
    message.From = SummonerMgr::Instance().PlayerUid;
    message.MsgId = std::to_string(LobbyTimerFormat::GetTimeStamp());
    message.MsgSeq.clear();
    message.Type = TalkContent::ContentType::AudioContent;
    // Stored before the SDK gets it, since the result may come during the call and Take must find
    // the message. The id is a time stamp, so a second message with the same one is logged and not
    // sent.
    if (!pendingMessages_.emplace(message.MsgId, message).second)
        return GameLogging::Error("Voice message {0} is already being sent", message.MsgId);
    AnySDK::Instance().TalkSendMessage(message);
    // The service fills in the time; the result may already have arrived.
    if (const auto found = pendingMessages_.find(message.MsgId); found != pendingMessages_.end())
        found->second = message;
}

// Removes the entry, so a message is handled once; a second result for the same id is logged and
// gives nothing.
std::optional<TalkContent> QJFriendTalkMgr::Take(const std::string& msgId) {
    auto message = pendingMessages_.extract(msgId);
    if (message) return std::move(message.mapped());
    GameLogging::Error("Received a result for unknown voice message {0}", msgId);
    return {};
}

void QJFriendTalkMgr::OnUnload() {
    // From here on Send and TalkRecorder::Press refuse until OnInitialised reports success again.
    BInit = false;
    BroadActive.SetValue(false);
    pendingMessages_.clear();
}

void QJFriendTalkBusiness::OnStart() {
    using This = QJFriendTalkBusiness;
    recorder_ =
        make<TalkRecorder>(LobbyFriendModel().qjTalkType, "QJTalk_SpeakTooLong", bind<&This::Send>(this));
    Listen<&This::OnLogin>(QJChatEventDefine::QJCHAT_LOGIN_INIT);
    Listen<&This::OnInitialised>(NormalEvent::SDK_TALK_INIT_CALLBACK);
    Listen<&This::OnSent>(NormalEvent::SDK_TALK_SEND_SUCCESS);
    Listen<&This::OnSendFailed>(NormalEvent::SDK_TALK_SEND_FAIL);
    Listen<&This::OnMusic>(QJChatEventDefine::QJFRIEND_PAUSE_GAME_BGM);
    Listen<&This::OnDown>(QJChatEventDefine::QJFRIEND_recordGesture_DownEvent);
    Listen<&This::OnDrag>(QJChatEventDefine::QJFRIEND_recordGesture_DragEvent);
    Listen<&This::OnUp>(QJChatEventDefine::QJFRIEND_recordGesture_UpEvent);
    Listen<&This::OnBroadActive>(LobbyEvent::LOBBY_REFRESH_BROADBTN_ACTIVE);
    Listen<&This::OnReceived>(LevelEventDefine::SDK_TALK_RECEIVE_MESSAGE);
    LobbyFriendModel().CurSelectUid.AddListener(whileRunning.bind<&This::OnSelected>(this));
}

// If this was the last reference, the recorder's destructor stops a running recording without
// sending it.
void QJFriendTalkBusiness::OnEnd() { recorder_ = nullptr; }

// ---- The service

void QJFriendTalkBusiness::OnLogin(const EventArg& argument) {
    // Null for the login data of the rooms' voice chat.
    const auto* const account = argument.As<GameMsg::BindAccountResponse>();
    if (!account) return;
    // NothingToDo ends the login silently, another code shows a tip, and zero goes on to start the
    // SDK.
    if (account->Code && account->Code != AnswerCode::NothingToDo)
        return Window::ShowErrorCodeTip(account->Code);
    if (account->Code) return;
    // Success here doesn't set BInit yet; that waits for the callback to OnInitialised. Missing
    // fields are passed as empty strings.
    if (!AnySDK::Instance().TalkInitSDK(account->Publickey.value_or(""), std::to_string(account->Publicid),
                                        account->Guid.value_or(""), account->B2.value_or("")))
        Talks().BInit = false;
}

void QJFriendTalkBusiness::OnInitialised(const std::string& code) {
    // The code 0 makes the service ready; an empty code, -1 and -2 switch it off; another code
    // leaves BInit as it is.
    if (code == "0") Talks().BInit = true;
    if (code != "" && code != "-1" && code != "-2") return;
    Talks().BInit = false;
    GameLogging::Error("Can't send voice messages: {0}", code);
}

void QJFriendTalkBusiness::OnMusic(bool on) {
    // A recording ends with true, which mustn't start music that the player has turned off in the
    // settings.
    if (SettingMgr::Instance().CurrentSetting().MusicEnable.Value())
        WwiseController::Instance().SetEnableMusic(on);
}

// ---- Sending to a friend

void QJFriendTalkBusiness::OnDown() {
    // Kept from the press on, because the result comes later: if the player starts with friend A
    // and then selects B, the message still goes to A.
    recipient_ = LobbyFriendModel().CurSelectUid.Value();
    recorder_->Press();
}

void QJFriendTalkBusiness::OnDrag(const Gesture& gesture) { recorder_->Drag(gesture); }
void QJFriendTalkBusiness::OnUp() { recorder_->Release(); }

void QJFriendTalkBusiness::OnSelected(const std::string& uid) {
    if (uid.empty()) recorder_->Stop();   // the chat has closed
}

void QJFriendTalkBusiness::OnBroadActive(bool active) {
    Talks().BroadActive.SetValue(active);
    // Clears what an earlier recording left, so the button appears in its idle state.
    if (active) LobbyFriendModel().qjTalkType.SetValue(QJTalkType::NONE);
}

void QJFriendTalkBusiness::Send(const std::string& path, std::int64_t milliseconds) {
    if (recipient_.empty()) return GameLogging::Error("Can't send a voice message: no recipient selected");
    TalkContent message;
    message.Channel = Channel::User;
    message.To = recipient_;
    message.Content = path;
    message.Length = milliseconds;
    Talks().Send(std::move(message));
}

// ---- Sent and received messages

// Adds a message to the legion's chat. False if it isn't from there.
static bool AddToLegionChat(const TalkContent& message) {
    // The entry's look and level come from the member list, so a sender who isn't in it can't be
    // shown.
    const Ref<ChatChannel> legion = ChatManager::Instance().LegionChannel();
    const Ref<LegionMemberListItemData> member = LegionUIDataMgr::Instance().GetMyLegionMember(message.From);
    if (!legion || !member) {
        GameLogging::Error(legion ? "Player {0}, who sent a voice message, isn't in the legion"
                                  : "Can't show the voice message from {0}: there is no legion",
                           message.From);
        return false;
    }
    ChatData chatData;
    chatData.uid = message.From;
    chatData.SetLook(member->Look());
    chatData.level = member->Level;
    chatData.time = message.SendTime;
    // Whole seconds: 2900 ms become 2.
    chatData.ConvertToVoice(message.Content, int(message.Length / 1000));
    chatData.read = 0;
    chatData.tabType = EChatTabType::Legion;
    ChatData& added = legion->AddMessage(std::move(chatData));
    Raise(LobbyEvent::LOBBY_LEGIONCHAT_REFRESH, added);
    return true;
}

void QJFriendTalkBusiness::OnSent(const std::string& msgId) {
    const auto message = Talks().Take(msgId);
    if (!message) return;
    if (message->Channel == Channel::Room) return void(AddToLegionChat(*message));
    if (message->Channel != Channel::User) return;
    // Uses the current time, whereas the legion's entry takes the SendTime that the service filled
    // in.
    auto chatData = ChatData::CreateVoice(message->From, message->Content, int(message->Length / 1000),
                                          LobbyTimerFormat::GetTimeStamp());
    if (!chatData) return;
    chatData->read = 0;
    PrivateChatDataMgr::Instance().AddChatData(message->To, std::move(*chatData));
    Raise(LobbyEvent::FRIEND_CHATPRIVATE);
}

void QJFriendTalkBusiness::OnSendFailed(const std::string& msgId) {
    if (Talks().Take(msgId)) Window::Hint("QJTalk_SendError");
}

void QJFriendTalkBusiness::OnReceived(const TalkContent& message) {
    const auto fromServer = [](RedPointType point) {
        RedPointMgr::Instance().SetInitSourceRedData(point, RedPointInitStateSource::BusinessServer);
    };
    if (message.Channel == Channel::User) {
        ChatData* const chatData = PrivateChatDataMgr::Instance().AddVoice(
            message.From, message.Content, int(message.Length / 1000), message.SendTime);
        // Without an entry there is nothing to mark as unread, so the red points stay as they are.
        if (!chatData) return;
        fromServer(RedPointType::FriendRed);
        fromServer(RedPointType::FriendIndexRedPont);
        Raise(LobbyEvent::FRIEND_CHATPRIVATE, *chatData);
        ChatManager::Instance().RefreshUnreadNum();
    }
    // The player's own message was added when it was sent.
    if (message.Channel == Channel::Room && message.From != SummonerMgr::Instance().PlayerUid &&
        AddToLegionChat(message)) {
        fromServer(RedPointType::LegionRed);
        Raise(LobbyEvent::REFRESH_CHAT_UNREAD_NUMBER, EChatTabType::Legion);
    }
}

// ---- In battles

void VoiceRecordBusiness::OnStart() {
    // The event reports changes, so a microphone opened before the battle has to be reported here.
    if (QJChatManager::Instance().IsMicrophoneOpened) OnMicrophone(true);
    Listen<&VoiceRecordBusiness::OnMicrophone>(QJChatEventDefine::QJLOBBY_CHAT_SUMMONER_MICROPHONE);
}

void VoiceRecordBusiness::OnMicrophone(bool open) {
    GameLogging::Info("The microphone is {0}", open ? "open" : "closed");
    if (open)
        TellLobby(GameMsg::OpenBattleVoiceRequest());
    else
        TellLobby(GameMsg::CloseBattleVoiceRequest());
}
