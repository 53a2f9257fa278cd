/*
 * Shows the messages of the current room, which ChatManager keeps, and sends new ones by raising
 * LOBBY_ROOMCHAT_SEND. RoomChatPanel does the common work: it redraws on LOBBY_ROOMCHAT_REFRESH
 * and looks after the unread count and the wait between messages. The two screens built on it call
 * its OnShow first and then add a list of players to invite, or a partner's name and voice
 * buttons. Ready-made phrases skip the input box and go out through SendRoomMessage.
 */
#include "lobby/rooms/screens/room_chat.h"
#include "base/regex_tools.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/voice_rooms.h"
#include "lobby/items/prop_status.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/events.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "protocol/messages/room_requests.h"

namespace GameUI {
using namespace MobaRoom;

namespace {
ChatManager& Chats() { return ChatManager::Instance(); }

// Uses the same event as typed text, but leaves the input box and what is being written there
// alone.
void SendRoomMessage(const std::string& text) {
    SendChatDataArgs message{.curMessage = text, .customFlagString = Chats().customFlagString};
    Raise(LobbyEvent::LOBBY_ROOMCHAT_SEND, message);
}
}   // namespace

int RoomChatPanel::Count() const { return Chats().GetRoomMessageCount(); }
ChatData* RoomChatPanel::MessageAt(int index) const { return Chats().GetRoomMessageByIndex(index); }

Ref<UIListItemBusiness> RoomChatPanel::NewRow() const {
    return make<LobbyPubChatIndex>(ChannelType::Room, Width());
}

void RoomChatPanel::SetRead() { Chats().ClearRoomUnreadNum(); }

void RoomChatPanel::OnShow() {
    Listen<&RoomChatPanel::OnRoomChatRefresh>(LobbyEvent::LOBBY_ROOMCHAT_REFRESH);
    RestoreLostMessages<GameMsg::RoomChatRequest>();
    Listen<&RoomChatPanel::ShowWait>(LobbyEvent::LOBBY_ROOM_CHAT_PLACEHOLDER_UPDATE);
    MarkReadWhenSeen();
    LobbyChatModel().RoomUnreadNum.AddListener(whileShown.bind<&RoomChatPanel::OnUnreadNum>(this));
    // Shows a wait that is already running; without this line it would appear only with the next
    // update event. No channel counts as no wait.
    ShowWait(Chats().TeamingRoomChannel() ? Chats().TeamingRoomChannel()->GetChatCD() : 0);
    ShowMessages();
}

void RoomChatPanel::OnRoomChatRefresh() {
    // Read before ShowMessages changes the list, so it tells whether the reader was at its end.
    // Someone who has scrolled up keeps the unread count.
    if (chatScroll->IsScrollBottom) SetRead();
    ShowMessages();
}

void RoomChatPanel::OnClickSendMessage() { SendTypedText(LobbyEvent::LOBBY_ROOMCHAT_SEND); }

// ---- The room's page of the chat

void LobbyRoomChatPanel::OnShow() {
    RoomChatPanel::OnShow();
    Listen<&LobbyRoomChatPanel::RefreshBannedBtn>(LobbyEvent::DELETE_BANNED_BANWAR);
    Listen<&LobbyRoomChatPanel::OnShareBattleResultCallback>(LobbyEvent::LOBBY_SHARE_PUBCHAT);
    RefreshBannedBtn();
    Raise(LobbyEvent::LOBBY_REFRESH_BROADBTN_ACTIVE, false);
    const bool isTournament = IsTournament(RoomMgr::Instance().CurRoomType());
    const char* const panel = isTournament ? "LobbyRoomTeamMemberPanel" : "LobbyInviteFriendPanel";
    // A tournament room lists the team's members, others list friends to invite. The friends go to
    // a different area when there is no current room, which is possible while this page is open.
    curChatList_ = ShowSub(panel, isTournament                    ? "BattleTeamArea"
                                  : RoomMgr::Instance().CurRoom() ? "FriendListArea"
                                                                  : "FriendList");
}

void LobbyRoomChatPanel::OnHide() {
    RoomChatPanel::OnHide();
    // The reference is weak, so it is empty if the list is already gone.
    if (curChatList_) HideSub(curChatList_.get());
}

void LobbyRoomChatPanel::RefreshBannedBtn() {
    bannedButton->SetActive(PropStatusManager::Instance().IsBanned());
}

void LobbyRoomChatPanel::OnBannedBtnClick() { Raise(LobbyEvent::LOBBY_USER_BANNED); }
void LobbyRoomChatPanel::OnShareBattleResultCallback() { Core()->UI().Show("LobbyDetailsPanel_Other"); }

// ---- Phrases

void SpeedyPhrases::Show(UIList& list, SpeedyType type) {
    // The new phrases have to be in place before SetCount, as the rows fetch their texts through
    // At.
    phrases_ = SpeedyChatDataMgr::Instance().GetSpeedy(type);
    list.SetCount(phrases_ ? int(phrases_->size()) : 0);
}

std::string SpeedyPhrases::At(int index) const {
    return phrases_ && index < int(phrases_->size()) ? (*phrases_)[index].Content() : "";
}

void LobbyRoomSpeedyChatPanel::OnShow() {
    viewPanel->SetActive(false);
    Listen<&LobbyRoomSpeedyChatPanel::OnSpeedyChatView>(LobbyEvent::REFRESH_ROOM_SPEEDY_VIEW);
}

// The same event opens and closes the phrases, so whoever raises it relies on their present state.
// SendSpeedyChat can do so because a phrase is tapped while they are open.
void LobbyRoomSpeedyChatPanel::OnSpeedyChatView() {
    phrases.Show(*speedyList, SpeedyType::Normal);
    viewPanel->SetActive(!viewPanel->Active());
}

void LobbyRoomSpeedyChatPanel::SendSpeedyChat(const std::string& phrase) {
    SendRoomMessage(phrase);
    Raise(LobbyEvent::REFRESH_ROOM_SPEEDY_VIEW);   // closes the phrases
}

// ---- The room for two

namespace {
// A caught computer player has no profile to open.
class LobbyDetachedRoomChatUIListItemBusiness final : public LobbyPubChatIndex {
public:
    explicit LobbyDetachedRoomChatUIListItemBusiness(float width)
        : LobbyPubChatIndex(ChannelType::Room, width, width - 250) {}

private:
    // Sets the button both ways on each refresh, since a row may get another message. Without a
    // message or a known sender it stays usable; only a sender whose NpId isn't 0 turns it off.
    void OnRefresh() override {
        LobbyPubChatIndex::OnRefresh();
        const ChatData* const message = GetCurrentChatData();
        const Ref<Summoner> sender = message ? SummonerMgr::Instance().GetSummoner(message->uid) : nullptr;
        if (chatOtherView->headButton)
            chatOtherView->headButton->SetInteractable(!sender || sender->SummonerInfo->NpId == 0);
    }
};
}   // namespace

Ref<UIListItemBusiness> LobbyDetachedRoomChatPanel::NewRow() const {
    return make<LobbyDetachedRoomChatUIListItemBusiness>(Width());
}

void LobbyDetachedRoomChatPanel::OnShow() {
    RoomChatPanel::OnShow();
    Listen<&This::RefreshTitleText>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&This::RefreshVoipState>(QJChatEventDefine::QJCHAT_UPDATE_VIEW);
    // With an empty argument nobody counts as entering or leaving, so here only a battle room
    // without a partner clears the chat.
    RefreshTitleText({});
    RefreshVoipState();
    speedyArea->SetActive(false);
    SetButtonsActive();
}

void LobbyDetachedRoomChatPanel::OnFinish(const std::string& text) {
    // The text goes back into the box before the buttons are chosen, since they depend on what the
    // box holds.
    chatInput->SetText(FittingText(text));
    SetButtonsActive();
}

void LobbyDetachedRoomChatPanel::SetButtonsActive() {
    const bool hasText = !chatInput->Text().empty();
    sendButton->SetActive(hasText);
    microphoneButton->SetActive(!hasText);
    voiceButton->SetActive(!hasText);
}

// Shows the other player's name. The chat starts empty for a new one.
void LobbyDetachedRoomChatPanel::RefreshTitleText(const EventArg& argument) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) return GameLogging::Error("Can't show the room chat: there is no room");
    std::string partner;
    for (const Ref<Summoner>& member : room->RoomInfo->Summoners())
        if (!member->IsPlayer() && partner.empty()) partner = member->SummonerInfo->Name;
    const auto* const change = argument.As<RoomPosArgs>();
    const bool entered = change && change->roomAction == RoomAction::Enter,
               left = change && change->roomAction == RoomAction::Exit;
    // Each entry clears the chat. So does a room that comes from a battle and has no partner yet,
    // unless this very change is an exit: then the messages of the partner who left stay readable.
    if (entered || (partner.empty() && room->fromType == FromType::Battle && !left)) {
        if (Chats().TeamingRoomChannel()) Chats().TeamingRoomChannel()->Clear();
        ShowMessages();
    }
    // With nobody else in the room, the title keeps the name it had.
    if (partner.empty()) return;
    titleText->SetText(LocalText("Msg_TalkFormat", partner));
    descText->SetActive(true);
}

void LobbyDetachedRoomChatPanel::OnSpeedyBtnClick() {
    phrases.Show(*speedyList, SpeedyType::Detach);
    speedyArea->SetActive(!speedyArea->Active());
}

void LobbyDetachedRoomChatPanel::SendSpeedyChat(const std::string& phrase) {
    SendRoomMessage(phrase);
    speedyArea->SetActive(false);
}

void LobbyDetachedRoomChatPanel::RefreshVoipState() {
    for (const auto& [button, on] :
         {std::pair(voiceButton.get(), QJChatManager::Instance().IsVoipOpened),
          {microphoneButton.get(), QJChatManager::Instance().IsMicrophoneOpened}}) {
        UITools::SetButtonGray(button, !on);
        // Gray means off, not disabled: a tap on the gray button is what switches it on, so it has
        // to stay interactable whatever SetButtonGray did.
        button->SetInteractable(true);
    }
}

// Only requests the change; the button's look follows when QJCHAT_UPDATE_VIEW arrives.
void LobbyDetachedRoomChatPanel::OnVoiceBtnClick() {
    Raise(QJChatManager::Instance().IsVoipOpened ? QJChatEventDefine::QJCHAT_CLOSE_VOIP
                                                 : QJChatEventDefine::QJCHAT_OPEN_VOIP);
}

void LobbyDetachedRoomChatPanel::OnMicrophoneBtnClick() {
    Raise(QJChatManager::Instance().IsMicrophoneOpened ? QJChatEventDefine::QJCHAT_CLOSE_MICROPHONE
                                                       : QJChatEventDefine::QJCHAT_OPEN_MICROPHONE);
}
}   // namespace GameUI
