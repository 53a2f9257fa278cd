/*
 * Implements what the chat screens share, while derived panels supply the messages, rows, read
 * marks and sending through virtual methods. ChatPanel measures texts to size the rows, keeps the
 * input within its width, and sends it by an event whose handler reports a refusal in the
 * arguments. VoiceChatPanel adds a hold-to-talk button; its buttons raise events, and the controls
 * switch between keyboard and microphone when BroadActive changes.
 */
#include "lobby/chat/screens/chat_panel.h"
#include "base/regex_tools.h"
#include "core/panels/windows/window.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/voice_messages.h"
#include "lobby/items/prop_status.h"

namespace GameUI {
static ChatManager& Chats() { return ChatManager::Instance(); }

// The controls take their names from the parameter, not from look_: look_ is declared after them
// and so is initialized later. Look stores bare pointers, so its strings must outlive the panel.
ChatPanel::ChatPanel(const Look& look)
    : chatInput(this, look.input),
      chatScroll(this, look.scroll),
      sendButton(this, look.send, click<&ChatPanel::OnClickSendMessage>),
      look_(look) {}

void ChatPanel::OnInit(UIPanel&) {
    chatScroll->KeepBottom = true;
    chatInput->SetValueChangeListener(bind<&ChatPanel::OnValueChange>(this));
    chatInput->SetFinishListener(bind<&ChatPanel::OnFinish>(this));
    chatList->CreateBusinessHandler = [this] { return NewRow(); };
    chatList->GetCellSizeByIndex = [this](int index) { return GetCellSizeByIndex(index); };
}

void ChatPanel::OnUpdate() {
    // The flag is reset before the call, so each request marks messages once, and one made during
    // SetRead waits for the next update.
    if (std::exchange(marksReadWhenSeen_, false)) SetRead();
}

Vector2 ChatPanel::GetCellSizeByIndex(int index) {
    const ChatData* const message = MessageAt(index);
    if (!message) GameLogging::Error("There is no chat message at index {0}", index);
    if (!message) return {500, 0};
    // The height is that of the text laid out in the invisible control, so it has to be read
    // before the control is cleared again.
    measureText->SetText(message->ShowText());
    const float height = measureText->preferredHeight();
    measureText->SetText("");   // links have colors of their own and would be visible
    return {500, RowHeight(*message, height)};
}

float ChatPanel::RowHeight(const ChatData&, float text) const {
    // Adds 80 to the text's height and keeps the row within limits: 10 gives 100 rather than 90,
    // 300 gives 380, and no row exceeds 10000.
    return std::clamp(text + 80, 100.f, 10000.f);
}

void ChatPanel::OnUnreadNum(int count) {
    // 10 is still shown as a number, 11 becomes "...", and 0 leaves the number empty while the
    // button is hidden.
    const std::string number = count < 1 ? "" : count > 10 ? "..." : std::to_string(count);
    unreadMessageText->SetText(LocalText(look_.newKey, number));
    unreadMessageButton->SetActive(count > 0);
}

void ChatPanel::OnClickUnreadMsgTip() {
    unreadMessageButton->SetActive(false);
    chatScroll->ScrollToBottom();
    SetRead();
}

// ---- The input field

void ChatPanel::ShowWait(int seconds) {
    chatInput->SetHint(seconds < 1 ? LocalText("Chat.Placeholder") : LocalText(look_.waitKey, seconds));
}

// A share that is too long for this field is meant for another chat, whose tab opens next. The field isn't
// even cleared then, as that would drop the share.
void ChatPanel::ShowShare() {
    const std::string share = ChatTools::TypeAheadToInputText(Chats().typeAhead);
    if (RegexTools::CheckCharLen(share, look_.maxWidth)) chatInput->SetText(share);
}

std::string ChatPanel::FittingText(const std::string& text) const {
    return RegexTools::TrimString(text, look_.maxWidth);
}

void ChatPanel::OnValueChange(const std::string& text) {
    const bool fits = RegexTools::CheckCharLen(text, look_.maxWidth);
    if (!fits) Window::Hint("Chat.ContentToLong");
    // A text that is too long is cut first, and the cut text is then checked.
    const std::string newText = Chats().CheckFinalString(fits ? text : FittingText(text));
    // Writing just real changes lets the process end if setting the text calls this listener
    // again.
    if (newText != text) chatInput->SetText(newText);
}

void ChatPanel::SendTypedText(EventWith<SendChatDataArgs> event, const std::string& recipient) {
    // Without permission to write, the text stays in the field.
    if (!PropStatusManager::Instance().MayWrite()) return;
    SendChatDataArgs args{chatInput->Text(), recipient, Chats().customFlagString};
    // The arguments need a variable, as the handler writes refused into them before Raise returns.
    Raise(event, args);
    if (args.refused) return;   // the player can try again
    Chats().ClearTypeAhead();
    chatInput->SetText("");
}

// ---- Voice messages

void VoiceChatPanel::OnInit(UIPanel& panel) {
    ChatPanel::OnInit(panel);
    recordGesture->onTouchDown.Add(bind<&This::OnDown>(this));
    recordGesture->onTouchUp.Add(bind<&This::OnUp>(this));
    recordGesture->onTouchDrag.Add(bind<&This::OnTalkDrag>(this));
}

void VoiceChatPanel::OnShow() {
    Listen<&This::RefreshBannedBtn>(LobbyEvent::DELETE_BANNED_BANWAR);
    RefreshBannedBtn();
    QJFriendTalkMgr::Instance().BroadActive.AddListener(whileShown.bind<&This::OnBroadActive>(this));
}

void VoiceChatPanel::OnHide() {
    OnKeyboardBtn();
    // The panel can be hidden while the button is held, so the pressed color is undone here as
    // well as in OnUp.
    recordGestureImage->CrossFadeColor({}, 0, true, true);
}

void VoiceChatPanel::RefreshBannedBtn() { bannedButton->SetActive(PropStatusManager::Instance().IsBanned()); }

void VoiceChatPanel::OnMicroBtn() {
    // A banned player gets the ban notice even if voice isn't initialized. The controls aren't
    // switched here but in OnBroadActive.
    if (PropStatusManager::Instance().IsBanned()) return OnBanned();
    if (!QJFriendTalkMgr::Instance().BInit) return Window::Hint("QJTalk_InitError");
    Raise(LobbyEvent::LOBBY_REFRESH_BROADBTN_ACTIVE, true);
}

void VoiceChatPanel::OnBroadActive(bool voice) {
    chatInput->SetActive(!voice);
    sendButton->SetActive(!voice);
    microphoneInput->SetActive(voice);
    keyboardButton->SetActive(voice);
    microButton->SetActive(!voice);
    // Voice mode starts with the idle look, whatever the last recording left behind.
    if (voice) ShowTalk(QJTalkType::NONE);
}

void VoiceChatPanel::OnDown() {
    recordGestureImage->CrossFadeColor({0.6f, 0.6f, 0.6f, 1}, 0, true, true);
    OnTalkDown();
}

void VoiceChatPanel::OnUp() {
    recordGestureImage->CrossFadeColor({}, 0, true, true);
    OnTalkUp();
}

void VoiceChatPanel::ShowTalk(QJTalkType state) {
    // Rows are picked by the numeric value of the state, so they must keep the order of
    // QJTalkType, and a value outside 0 to 4 would read past the table.
    constexpr struct {
        bool warn, cancel, ok, red;
        const char *tip, *button;   // null: no tip; the button's text doesn't change
    } looks[] = {
        {false, false, false, false, nullptr, "QJTalk.PressSpeak"},
        {false, false, true, false, "QJTalk.MoveUpCancel", "QJTalk.UpEnd"},
        {false, true, false, true, "QJTalk.FingerUpCancel", "QJTalk.Cancel"},
        {true, false, false, true, "QJTalk.SpeakLittle", nullptr},
        {false, false, false, false, nullptr, "QJTalk.PressSpeak"},
    };
    const auto& look = looks[int(state)];
    tip->SetActive(look.tip);
    if (look.tip) microTipText->SetText(LocalText(look.tip));
    // State 3, for example, shows the warning, the red image and its tip, while the button keeps
    // the text of the previous state.
    if (look.button) recordGestureText->SetText(LocalText(look.button));
    warn->SetActive(look.warn);
    cancel->SetActive(look.cancel);
    ok->SetActive(look.ok);
    red->SetActive(look.red);
}
}   // namespace GameUI
