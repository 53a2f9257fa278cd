/*
 * Shows the legion's chat, sends text and recorded voice messages to it, and holds back a player
 * who is banned from writing. Messages come from ChatManager by index, and an event makes
 * OnMessage show them again. Voice goes from the gestures to the recorder made in OnInit, which
 * hands the recording to Speak. A ban takes precedence over the cool-down for as long as
 * banTalkTimer_ is set.
 */
#include "lobby/chat/screens/lobby_legion_chat_panel.h"
#include "base/game_time.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/voice_messages.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "protocol/messages/chat.h"

namespace GameUI {
static ChatManager& Chats() { return ChatManager::Instance(); }
// When the ban ends, in seconds on the lobby clock.
static std::int64_t BanTalkTime() { return LegionUIDataMgr::Instance().myMemberInfoData.BanTalkTime; }

int LobbyLegionChatPanel::Count() const {
    return Chats().LegionChannel() ? Chats().LegionChannel()->GetMessageCount() : 0;
}

ChatData* LobbyLegionChatPanel::MessageAt(int index) const { return Chats().GetLegionMessageByIndex(index); }

Ref<UIListItemBusiness> LobbyLegionChatPanel::NewRow() const {
    return make<LobbyPubChatIndex>(ChannelType::Legion, Width());
}

void LobbyLegionChatPanel::SetRead() { Chats().ClearLegionUnreadNum(); }

// A player's line gets 80 more than its text, a system line nothing: a text of 30 gives 110 or,
// raised to the minimum, 60.
float LobbyLegionChatPanel::RowHeight(const ChatData& message, float text) const {
    return std::clamp(text + (message.chatType == ChatType::SYSTEM ? 0.f : 80.f), 60.f, 10000.f);
}

void LobbyLegionChatPanel::OnInit(UIPanel& panel) {
    VoiceChatPanel::OnInit(panel);
    recorder_ = make<TalkRecorder>(talk_, "VaApprove_TooLong", bind<&This::Speak>(this));
}

void LobbyLegionChatPanel::OnStart() { ShowSub("LobbyLegionChatMemberPanel", "LegionMember"); }

void LobbyLegionChatPanel::OnShow() {
    VoiceChatPanel::OnShow();
    talk_.AddListener(whileShown.bind<&This::ShowTalk>(this));
    Listen<&This::OnMessage>(LobbyEvent::LOBBY_LEGIONCHAT_REFRESH);
    RestoreLostMessages<GameMsg::LegionChatRequest>();
    Listen<&This::OnCoolDown>(LobbyEvent::LOBBY_LEGION_CHAT_PLACEHOLDER_UPDATE);
    MarkReadWhenSeen();
    LobbyChatModel().LegionUnreadNum.AddListener(whileShown.bind<&This::OnUnreadNum>(this));
    ShowMessages();
    ShowWait(Chats().LegionChannel() ? Chats().LegionChannel()->GetChatCD() : 0);
    if (BanTalkTime() > Clocks::Lobby().NowSeconds()) {
        UITools::SetButtonGray(sendButton.get(), true);
        banTalkTimer_ = Core()->Timer().AddTimer(1000, bind<&This::OnBanSecond>(this), true);
        // The first tick is a second away, so the remaining time is shown at once. The timer is
        // stored before this call, so that StopBan can find it.
        OnBanSecond();
    }
    ShowShare();
}

void LobbyLegionChatPanel::OnHide() {
    VoiceChatPanel::OnHide();
    StopBan();
    recorder_->Stop();
}

void LobbyLegionChatPanel::OnMessage() {
    // Checked before the list is updated: at the bottom the new message counts as read, while a
    // player who has scrolled up keeps it as unread.
    if (chatScroll->IsScrollBottom) SetRead();
    ShowMessages();
}

void LobbyLegionChatPanel::OnCoolDown(int seconds) {
    if (!banTalkTimer_) ShowWait(seconds);
}

void LobbyLegionChatPanel::OnBanSecond() {
    // Worked out from the clock at each tick, so late ticks don't add up; 3725 seconds left are 1
    // hour, 2 minutes and 5 seconds.
    const std::int64_t seconds = BanTalkTime() - Clocks::Lobby().NowSeconds();
    if (seconds < 1) {
        StopBan();
        return ShowWait(0);
    }
    const TimeParts left(seconds);
    chatInput->SetHint(
        LocalText("LobbyLegionMember.BanTalkTime", left.AllHours(), left.minutes, left.seconds));
}

void LobbyLegionChatPanel::StopBan() {
    // Without a ban the send button keeps its look, so OnHide can call this in either case.
    if (!banTalkTimer_) return;
    Core()->Timer().RemoveTimer(std::exchange(banTalkTimer_, nullptr));
    UITools::SetButtonGray(sendButton.get(), false);
}

void LobbyLegionChatPanel::OnClickSendMessage() { SendTypedText(LobbyEvent::LOBBY_LEGIONCHAT_SEND); }

// The legion is addressed as a room: the ID "42" gives the receiver "legion:42". Without a legion
// nothing is sent.
void LobbyLegionChatPanel::Speak(const std::string& path, std::int64_t milliseconds) {
    const std::string& legion = LegionUIDataMgr::Instance().myLegionInfoData.LegionId;
    if (legion.empty()) return GameLogging::Error("Can't send a voice message: there is no legion");
    TalkContent message;
    message.Channel = TalkContent::ChannelType::Room;
    message.To = "legion:" + legion;
    message.Content = path;
    message.Length = milliseconds;
    QJFriendTalkMgr::Instance().Send(std::move(message));
}
}   // namespace GameUI
