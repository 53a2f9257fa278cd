#include "lobby/rooms/screens/room_chat.h"
#include "base/regex_tools.h"
#include "base/string_helper.h"
#include "core/events/lobby.h"
#include "core/events/social.h"
#include "core/panels/panel_classes.h"
#include "core/panels/ui_universe.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/items/prop_status.h"
#include "lobby/main/lobby_main_part.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/chat.h"
#include "lobby/rooms/room_mgr.h"

namespace GameUI {
using namespace MobaRoom;

namespace {
constexpr int widest = 60;   // letters, or half as many ideographs
ChatManager& Chats() { return ChatManager::Instance(); }
void Say(const std::string& text) {
    SendChatDataArgs said{.curMessage = text, .customFlagString = Chats().customFlagString};
    Raise(LobbyEvent::LOBBY_ROOMCHAT_SEND, EventArg::Record(said));
}
}   // namespace

RoomChatPanel::RoomChatPanel(const Names& names)
    : chatInput(this, names.input), chatScroll(this, names.scroll), waitKey_(names.waitKey) {}
void RoomChatPanel::OnInit(UIPanel&) {
    chatScroll->KeepBottom = true;
    chatInput->SetValueChangeListener(bind<&RoomChatPanel::OnValueChange>(this));
    chatInput->SetFinishListener(bind<&RoomChatPanel::OnFinish>(this));
    chatView->CreateBusinessHandler = [this] { return NewRow(); };
    chatView->GetCellSizeByIndex = [this](int index) { return GetCellSizeByIndex(index); };
}
Ref<UIListItemBusiness> RoomChatPanel::NewRow() const {
    return make<LobbyPubChatIndex>(ChannelType::Room, chatScroll->UiRect().Rect().w);
}
void RoomChatPanel::OnShow() {
    Listen<&RoomChatPanel::OnRoomChatRefresh>(LobbyEvent::LOBBY_ROOMCHAT_REFRESH);
    Listen<&RoomChatPanel::SetRoomChatPlaceholder>(LobbyEvent::LOBBY_ROOM_CHAT_PLACEHOLDER_UPDATE);
    Chats().ClearRoomUnreadNum();
    Chats().chatModel.RoomUnreadNum.AddListener(whileShown.bind<&RoomChatPanel::OnRoomUnReadNum>(this));
    SetRoomChatPlaceholder(Chats().TeamingRoomChannel() ? Chats().TeamingRoomChannel()->GetChatCD() : 0);
    RefreshChatContent();
}
void RoomChatPanel::RefreshChatContent() { chatView->SetCount(Chats().GetRoomMessageCount()); }
Vector2 RoomChatPanel::GetCellSizeByIndex(int index) {
    const ChatData* const message = Chats().GetRoomMessageByIndex(index);
    measure->SetText(message ? message->ShowText() : "");
    return {500, std::clamp(measure->preferredHeight() + 80, 100.f, 10000.f)};
}
void RoomChatPanel::OnRoomChatRefresh() {
    if (chatScroll->IsScrollBottom) Chats().ClearRoomUnreadNum();
    RefreshChatContent();
}
void RoomChatPanel::SetRoomChatPlaceholder(int seconds) {
    chatInput->SetHint(seconds < 1 ? LocalText("Chat.Placeholder")
                                   : StringHelper::Format(LocalText(waitKey_), seconds));
}
void RoomChatPanel::OnRoomUnReadNum(int count, int) {
    unreadMsgText->SetText(StringHelper::Format(LocalText("Chat.UnreadMsg"), count < 1 ? ""
                                                                             : count > 10
                                                                                 ? "..."
                                                                                 : std::to_string(count)));
    unreadMsgBtn->SetActive(count > 0);
}
void RoomChatPanel::OnClickUnreadMsgTip() {
    chatScroll->ScrollToBottom();
    Chats().ClearRoomUnreadNum();
}
void RoomChatPanel::OnClickSendMessage() {
    Say(chatInput->Text());
    chatInput->SetText("");
}
std::string RoomChatPanel::Fitting(const std::string& text) { return RegexTools::TrimString(text, widest); }

// ---- The room's page of the chat

void LobbyRoomChatPanel::OnShow() {
    RoomChatPanel::OnShow();
    Listen<&LobbyRoomChatPanel::BanneBtnState>(LobbyEvent::DELETE_BANNED_BANWAR);
    Listen<&LobbyRoomChatPanel::OnShareBattleResultCallback>(LobbyEvent::LOBBY_SHARE_PUBCHAT);
    BanneBtnState();
    Raise(LobbyEvent::LOBBY_REFRESH_BROADBTN_ACTIVE, false);
    const bool tournament = RoomMgr::Instance().Is(
        {RoomType::Competition, RoomType::CompetitionBp, RoomType::CpCustom, RoomType::CpCustomBp});
    const char* const panel = tournament ? "LobbyRoomTeamMemberPanel" : "LobbyInviteFriendPanel";
    curChatList_ = ShowSub(panel, tournament                      ? "BattleTeamArea"
                                  : RoomMgr::Instance().CurRoom() ? "FriendListArea"
                                                                  : "FriendList");
}
void LobbyRoomChatPanel::OnHide() {
    RoomChatPanel::OnHide();
    if (curChatList_) HideSub(curChatList_.get());
}
void LobbyRoomChatPanel::OnValueChange(const std::string& text) {
    if (RegexTools::CheckCharLen(text, widest)) return;
    Window::Hint("Chat.ContentToLong");
    chatInput->SetText(Fitting(text));
}
void LobbyRoomChatPanel::BanneBtnState() { bannedBtn->SetActive(PropStatusManager::Instance().IsBanned()); }
void LobbyRoomChatPanel::OnBannedBtnClick() { Raise(LobbyEvent::LOBBY_USER_BANNED); }
void LobbyRoomChatPanel::OnShareBattleResultCallback() {
    LobbyMainPart::Open(*Core(), "LobbyDetailsPanel_Other");
}

// ---- Phrases

void SpeedyPhrases::Show(UIList& list, SpeedyType type) {
    phrases_ = SpeedyChatDataMgr::Instance().GetSpeedy(type);
    list.SetCount(phrases_ ? int(phrases_->size()) : 0);
}
std::string SpeedyPhrases::At(int index) const {
    return phrases_ && index < int(phrases_->size()) ? (*phrases_)[std::size_t(index)].Content() : "";
}
void LobbyRoomSpeedyChatPanel::OnShow() {
    viewPanel->SetActive(false);
    Listen<&LobbyRoomSpeedyChatPanel::OnSpeedyChatView>(LobbyEvent::REFRESH_ROOM_SPEEDY_VIEW);
}
void LobbyRoomSpeedyChatPanel::OnSpeedyChatView() {
    phrases.Show(*speedyList, SpeedyType::Normal);
    viewPanel->SetActive(!viewPanel->Active());
}
void LobbyRoomSpeedyChatPanel::SendSpeedyChat(const std::string& phrase) {
    Say(phrase);
    Raise(LobbyEvent::REFRESH_ROOM_SPEEDY_VIEW);   // which closes it
}

// ---- After a battle

namespace {
// Who was caught from among the computer's players has no card to look at.
class LobbyDetachedRoomChatUIListItemBusiness final : public LobbyPubChatIndex {
public:
    explicit LobbyDetachedRoomChatUIListItemBusiness(float width)
        : LobbyPubChatIndex(ChannelType::Room, width, width - 250) {}

private:
    void OnRefresh() override {
        LobbyPubChatIndex::OnRefresh();
        const ChatData* const message = GetCurrentChatData();
        const Ref<Summoner> sender = message ? SummonerMgr::Instance().GetSummoner(message->uid) : nullptr;
        if (chatOhterView->ButtonHead)
            chatOhterView->ButtonHead->SetInteractable(!sender || sender->SummonerInfo->NpId == 0);
    }
};
}   // namespace

Ref<UIListItemBusiness> LobbyDetachedRoomChatPanel::NewRow() const {
    return make<LobbyDetachedRoomChatUIListItemBusiness>(chatScroll->UiRect().Rect().w);
}
void LobbyDetachedRoomChatPanel::OnShow() {
    RoomChatPanel::OnShow();
    Listen<&This::RefreshTitleText>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&This::RefreshVoipState>(QJChatEvnetDefine::QJCHAT_UPDATE_VIEW);
    RefreshTitleText({});
    RefreshVoipState();
    speedyArea->SetActive(false);
    SetButtonsActive();
}
void LobbyDetachedRoomChatPanel::OnFinish(const std::string& text) {
    chatInput->SetText(Fitting(text));
    SetButtonsActive();
}
void LobbyDetachedRoomChatPanel::SetButtonsActive() {
    const bool writes = !chatInput->Text().empty();
    sendBtn->SetActive(writes);
    microphoneBtn->SetActive(!writes);
    voiceBtn->SetActive(!writes);
}
// With whom the player talks. Somebody else begins anew.
void LobbyDetachedRoomChatPanel::RefreshTitleText(const EventArg& argument) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) return GameLogging::Error("Room is null");
    std::string partner;
    for (const Ref<Summoner>& member : room->RoomInfo->Summoners())
        if (!member->IsPlayer() && partner.empty()) partner = member->SummonerInfo->Name;
    const auto* const change = argument.As<RoomPosArgs>();
    const bool came = change && change->roomAction == RoomAction::Enter,
               left = change && change->roomAction == RoomAction::Exit;
    if (came || (partner.empty() && room->fromType == FromType::Battle && !left)) {
        if (Chats().TeamingRoomChannel()) Chats().TeamingRoomChannel()->Clear();
        RefreshChatContent();
    }
    if (partner.empty()) return;
    titleText->SetText(StringHelper::Format(LocalText("Msg_TalkFormat"), partner));
    desText->SetActive(true);
}
void LobbyDetachedRoomChatPanel::OnSpeedyBtnClick() {
    phrases.Show(*speedyList, SpeedyType::Detach);
    speedyArea->SetActive(!speedyArea->Active());
}
void LobbyDetachedRoomChatPanel::SendSpeedyChat(const std::string& phrase) {
    Say(phrase);
    speedyArea->SetActive(false);
}
void LobbyDetachedRoomChatPanel::RefreshVoipState() {
    for (const auto& [button, on] : {std::pair(voiceBtn.get(), Ports::QJChatManager::IsVoipOpened()),
                                     {microphoneBtn.get(), Ports::QJChatManager::IsMicrophoneOpened()}}) {
        UITools::SetButtonGray(button, !on);
        button->SetInteractable(true);
    }
}
void LobbyDetachedRoomChatPanel::OnVoiceBtnClick() {
    Raise(Ports::QJChatManager::IsVoipOpened() ? QJChatEvnetDefine::QJCHAT_CLOSE_VOIP
                                               : QJChatEvnetDefine::QJCHAT_OPEN_VOIP);
}
void LobbyDetachedRoomChatPanel::OnMicrophoneBtnClick() {
    Raise(Ports::QJChatManager::IsMicrophoneOpened() ? QJChatEvnetDefine::QJCHAT_CLOSE_MICROPHONE
                                                     : QJChatEvnetDefine::QJCHAT_OPEN_MICROPHONE);
}
}   // namespace GameUI
