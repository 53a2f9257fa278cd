/*
 * Shows the conversation with the friend selected in the friend model and sends text and voice to
 * them. The model's CurSelectUid drives the panel: a change reaches OnSelected, which switches the
 * input controls and covers the screen until a short timer has scrolled to the newest message.
 * Voice isn't recorded here; the gestures go out as events, and the state to show comes from the
 * model's qjTalkType.
 */
#include "lobby/chat/screens/lobby_friend_panel.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/events.h"
#include "lobby/chat/private_chat.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_model.h"
#include "lobby/players/summoner_mgr.h"
#include "protocol/messages/chat.h"

namespace GameUI {
namespace {
// A message from a friend, who is told once it was read.
class ChatViewUIListItemBusiness final : public LobbyPubChatIndex {
public:
    explicit ChatViewUIListItemBusiness(float width) : LobbyPubChatIndex(ChannelType::Friend, width) {}

private:
    ChatData* GetCurrentChatData() const override { return LobbyFriendModel().GetDataBy(Index()); }

    // A value of 1 means the reading is still to be reported. It is reset afterwards, so a second
    // call for the same message raises no event.
    void SetRead(ChatData& message) override {
        if (message.read == 1) Raise(LobbyEvent::LOBBY_LobbyFriendPanel_RefreshUnreadNumber, message.uid);
        message.read = 0;
    }
};
}   // namespace

int LobbyFriendPanel::Count() const {
    const FriendChatData* const chat = LobbyFriendModel().curData();
    return chat ? chat->Count() : 0;
}

ChatData* LobbyFriendPanel::MessageAt(int index) const { return LobbyFriendModel().GetDataBy(index); }
Ref<UIListItemBusiness> LobbyFriendPanel::NewRow() const { return make<ChatViewUIListItemBusiness>(Width()); }
std::string LobbyFriendPanel::Recipient() const { return LobbyFriendModel().CurSelectUid.Value(); }
void LobbyFriendPanel::SetRead() { Raise(LobbyEvent::FRIEND_ClearCurrentFriendUnreadNum, Recipient()); }

void LobbyFriendPanel::OnStart() {
    // Set before the event, so that its handlers already find the scroll view in the model.
    LobbyFriendModel().chatScroll = chatScroll.get();
    Raise(LobbyEvent::LOBBY_FriendPanel_OnStart);
    screenBg->SetActive(false);
    ShowSub("LobbyFriendListPanel", "FriendList");
}

void LobbyFriendPanel::OnShow() {
    VoiceChatPanel::OnShow();
    LobbyFriendModel().CurSelectUid.AddListener(whileShown.bind<&This::OnSelected>(this));
    LobbyFriendModel().CurUnreadMsgNum.AddListener(whileShown.bind<&This::OnUnreadNum>(this));
    LobbyFriendModel().Refresh.AddListener(whileShown.bind<&This::OnRefresh>(this));
    LobbyFriendModel().qjTalkType.AddListener(whileShown.bind<&This::ShowTalk>(this));
    RestoreLostMessages<GameMsg::ChatPrivateChatRequest>();
    ShowWait(0);
    ShowShare();
}

void LobbyFriendPanel::OnHide() {
    VoiceChatPanel::OnHide();
    LobbyFriendModel().ClearSelect();
    Core()->UI().Hide("LobbyFriendRequestsListPanel");
    // A timer left running would scroll and uncover a panel that is already hidden.
    if (timer_) Core()->Timer().RemoveTimer(std::exchange(timer_, nullptr));
}

void LobbyFriendPanel::OnSelected(const std::string& uid, const std::string& last) {
    // An empty last means nobody was selected before, so whatever ShowShare set up in OnShow is
    // kept.
    if (!last.empty()) ShowShare();   // what was written to the last friend isn't for this one
    // One flag decides all the controls: the hint button appears exactly when sending is grayed
    // and recording is switched off.
    const bool isKnown = bool(SummonerMgr::Instance().GetSummoner(uid));
    UITools::SetButtonGray(sendButton.get(), !isKnown);
    UITools::SetGray(*recordGestureImage, !isKnown);
    recordGesture->SetInteractable(isKnown);
    hintButton->SetInteractable(!isKnown);
    hintButton->SetActive(!isKnown);
    silentText->SetText(LocalText(isKnown ? "UI.Chat.Silent" : "QJTalk_PleaseChoiceFriend"));
    screenBg->SetActive(true);
    ScrollToNewest();
}

// Each call restarts the wait: calls at 0 and 30 ms leave one timer, which fires at 80 ms.
void LobbyFriendPanel::ScrollToNewest() {
    constexpr int placementDelayMs = 50;
    if (timer_) Core()->Timer().RemoveTimer(timer_);
    timer_ = Core()->Timer().AddTimer(placementDelayMs, bind<&This::OnMessagesPlaced>(this));
}

void LobbyFriendPanel::OnMessagesPlaced() {
    // The timer has fired, so it is forgotten first; ScrollToNewest or OnHide would otherwise
    // remove it again.
    timer_ = nullptr;
    chatScroll->ScrollToBottom();
    screenBg->SetActive(false);
}

void LobbyFriendPanel::OnHint() {
    Window::Hint(LobbyFriendModel().IsOutLine() ? "YourTalkerIsOutLine" : "QJTalk_PleaseChoiceFriend");
}

void LobbyFriendPanel::OnClickSendMessage() {
    SendTypedText(LobbyEvent::LOBBY_PRIVATECHAT_SEND, Recipient());
    ScrollToNewest();
}

void LobbyFriendPanel::OnTalkDown() { Raise(QJChatEventDefine::QJFRIEND_recordGesture_DownEvent); }

void LobbyFriendPanel::OnTalkDrag(const Gesture& gesture) {
    // Handlers get a copy, so the caller's gesture stays unchanged.
    Gesture copy = gesture;
    Raise(QJChatEventDefine::QJFRIEND_recordGesture_DragEvent, copy);
}

void LobbyFriendPanel::OnTalkUp() { Raise(QJChatEventDefine::QJFRIEND_recordGesture_UpEvent); }
}   // namespace GameUI
