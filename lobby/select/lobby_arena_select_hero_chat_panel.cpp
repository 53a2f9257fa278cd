/*
 * Shows the room chat during hero selection, as passing bubbles and hero cards beside five slots
 * and as a history in a view that opens and closes. Pushed messages go straight to AddLine, while
 * the player's own lines wait in unconfirmedLines_ until OnResultCode reports success for them.
 * AddLine decodes the text, appends it to roomChats_ and, while the view is closed, also uses the
 * slots and the input field's hint to show what came in. Opening and closing are raised as events,
 * so other panels can react.
 */
#include "lobby/select/lobby_arena_select_hero_chat_panel.h"
#include "base/fatal_define.h"
#include "base/numbers.h"
#include "base/player_text.h"
#include "base/regex.h"
#include "core/panels/windows/window.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/chat/events.h"
#include "lobby/chat/phrases.h"
#include "lobby/chat/voice_rooms.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/items/events.h"
#include "lobby/items/prop_status.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/draft/events.h"
#include "lobby/select/events.h"
#include "protocol/messages/room_requests.h"

using namespace MobaRoom;

namespace GameUI {
static constexpr int slots = 5, faultCode = FatalDefine::LobbyArenaSelectHeroChatPanelNullException,
                     noRoom = FatalDefine::CurRoomIsNull;

// ---- Beside the seats

LobbyArenaSelectHeroChatPanel::SeatTalk::SeatTalk(UIContainer& container) : container_(&container) {
    // The stages of the animation reach OnStage, which hides the element again. Without a
    // UAComponent nothing ends the display by itself, and the element stays until the panel hides
    // it.
    if (auto* const action = container.GetTool<UAComponent>())
        action->OnStageAction.Add(bind<&SeatTalk::OnStage>(this));
    Hide();
}

void LobbyArenaSelectHeroChatPanel::SeatTalk::Show() {
    container_->SetActive(true);
    if (auto* const action = container_->GetTool<UAComponent>()) action->Play();
}

void LobbyArenaSelectHeroChatPanel::SeatTalk::OnStage(UAComponent&, UAComponent::EPlayStage stage) {
    // Begin is left out because Play in Show would otherwise hide the element as soon as it
    // appeared.
    if (stage != UAComponent::EPlayStage::Begin) Hide();
}

// Seats 0 to 9 share five slots by remainder: seat 7 gives 7 % 5 = 2, the same slot as seat 2. A
// seat of 10 or more gives -1, and so does seat -1, because -1 % 5 is -1 in C++. Callers must
// check for that before indexing.
int LobbyArenaSelectHeroChatPanel::SlotOf(const std::string& speaker) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!SummonerMgr::Instance().GetSummoner(speaker))
        GameLogging::Fatal(faultCode, "Ignoring a chat message from unknown player {0}", speaker);
    if (!room)
        GameLogging::Fatal(noRoom, "Ignoring a chat message from player {0}: there is no room", speaker);
    const int seat = room ? room->RoomInfo->SummonerSeatIndex(speaker) : -1;
    if (seat < 0) GameLogging::Error("Ignoring a chat message from player {0}: they have no seat", speaker);
    return seat < 2 * slots ? seat % slots : -1;
}

void LobbyArenaSelectHeroChatPanel::ShowUserTalk(const std::string& speaker, const std::string& text) {
    const int slot = SlotOf(speaker);
    // The upper bound matters when OnInit stopped early and built fewer than five slots. Both
    // vectors grow together there, so one check covers the card as well.
    if (slot < 0 || slot >= int(chatBubbles_.size())) return;
    chatBubbles_[slot]->text->SetText(text);
    chatBubbles_[slot]->Show();
    heroTalks_[slot]->Hide();
}

void LobbyArenaSelectHeroChatPanel::ShowHeroTalk(const std::string& speaker, const Talk& talk) {
    const int slot = SlotOf(speaker);
    if (slot < 0 || slot >= int(heroTalks_.size())) return;
    UIHeroTalk& card = *heroTalks_[slot];
    card.heroTalkText->SetText(talk.Words());
    card.winRateText->SetText(LocalText("BattleStatistics.winRate", Format("{0}%", talk.winRate)));
    card.battleTimesText->SetText(LocalText("BattleStatistics.totalTimes", talk.battleTimes));
    card.Show();
    chatBubbles_[slot]->Hide();
    // Only a message that isn't a claim names its slot in the event; a claim raises it with an
    // empty argument.
    Raise(LobbyEvent::SELECT_HERO_HIDE_HERO_BATTLE, talk.claimsHero ? EventArg() : slot);
}

void LobbyArenaSelectHeroChatPanel::OnHeroBattle(int slot) {
    if (slot < 0 || slot >= int(chatBubbles_.size())) return;
    chatBubbles_[slot]->Hide();
    heroTalks_[slot]->Hide();
}

// ---- The panel

void LobbyArenaSelectHeroChatPanel::OnInit(UIPanel& panel) {
    EnableKeys(false);
    const auto find = [&panel](const std::string& name) {
        SceneObject* const object = panel.Owner().Find(name);
        return object ? object->Get<UIContainer>() : nullptr;
    };
    for (int i = 0; i < slots; ++i) {
        UIContainer* const bubble = find("ChatBubble" + std::to_string(i));
        UIContainer* const card = find("HeroTalk" + std::to_string(i));
        // The first gap ends the setup: if HeroTalk3 is missing, slots 0 to 2 work and messages
        // for 3 and 4 get no bubble. Both objects are checked before either is stored, which keeps
        // the two vectors the same length.
        if (!bubble || !card) return GameLogging::Error("The chat has no bubble or card for seat {0}", i);
        chatBubbles_.push_back(make<UIUserTalk>(*bubble));
        heroTalks_.push_back(make<UIHeroTalk>(*card));
    }
    chatHistory->KeepBottom = true;
}

void LobbyArenaSelectHeroChatPanel::OnStart() {
    quickTexts_ = QuickChatDataMgr::Instance().GetQuickChatList();
    chatFastList->Show(quickTexts_);
    chatInputField->SetValueChangeListener(bind<&This::OnTyped>(this));
    chatInputField->SetFinishListener(bind<&This::OnTyped>(this));
    // Has to be read before AddLine or CloseView puts a chat line into the hint, since LastLine
    // falls back to this text when there is nothing to show.
    placeholder_ = chatInputField->Hint();
    RefreshVoice();
}

void LobbyArenaSelectHeroChatPanel::OnShow() {
    Listen<&This::OnRoomChat>(LobbyEvent::LOBBY_PUSH_ROOM_CHAT);
    Listen<&This::OnHeroTalk>(LobbyEvent::LOBBY_SELECT_HERO_SEND_HERO_TALK);
    Listen<&This::OnResultCode>(LobbyEvent::RESULT_CODE);
    Listen<&This::OpenView>(LobbyEvent::SELECT_HERO_SHOW_CHAT);
    Listen<&This::OnHeroBattle>(LobbyEvent::SELECT_HERO_HERO_BATTLE_ONSHOW);
    Listen<&This::RefreshBanned>(LobbyEvent::DELETE_BANNED_BANWAR);
    Listen<&This::CloseView>(LobbyEvent::CONFIRMED_SELECT_HERO);
    Listen<&This::RefreshVoice>(QJChatEventDefine::QJCHAT_UPDATE_VIEW);
    Listen<&This::HideContent>(LobbyEvent::ROOM_SHOW_DES);
    Listen<&This::ShowContent>(LobbyEvent::ROOM_HIDE_DES);
    Listen<&This::OnWantBP>(LobbyBPEventDefine::AddWantBPChatData);
    Listen<&This::OnReconnect>(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    currentInputString_.clear();
    chatView->SetActive(false);
    hideChatButton->SetActive(false);
    showChatButton->SetActive(true);
    SetInput(placeholder_, "");
    RefreshBanned();
}

void LobbyArenaSelectHeroChatPanel::OnHide() {
    EnableKeys(false);
    roomChats_.clear();
    chatHistoryList->SetCount(0);
    unconfirmedLines_.clear();
}

void LobbyArenaSelectHeroChatPanel::SetInput(const std::string& hint, const std::string& text) {
    chatInputField->SetHint(hint);
    chatInputField->SetText(text);
    // Called directly, so the send button matches the new text without relying on the field's own
    // listeners.
    OnTyped(text);
}

// The input field is there even while the chat is closed.
void LobbyArenaSelectHeroChatPanel::EnableKeys(bool enable) {
    if (auto* const keys = chatInputField->Owner().Get<UITakesKeys>()) keys->SetEnabled(enable);
    if (enable) UIKeyboard::Instance().Give(*chatInputField);
}

void LobbyArenaSelectHeroChatPanel::OnShowChat() { Raise(LobbyEvent::SELECT_HERO_SHOW_CHAT); }

void LobbyArenaSelectHeroChatPanel::OpenView() {
    Raise(LobbyEvent::SELECTHERO_CHAT_ONSHOW);
    for (const auto& bubble : chatBubbles_) bubble->Hide();
    for (const auto& card : heroTalks_) card->Hide();
    SetInput(placeholder_, currentInputString_);
    chatView->SetActive(true);
    hideChatButton->SetActive(true);
    showChatButton->SetActive(false);
    EnableKeys(true);
}

void LobbyArenaSelectHeroChatPanel::CloseView() {
    // Confirming a hero also leads here, possibly with the view already closed. Going on then
    // would overwrite the saved draft with the field's current text, normally empty.
    if (!chatView->Active()) return;
    EnableKeys(false);
    Raise(LobbyEvent::SELECTHERO_CHAT_ONHIDE);
    // The draft must be saved before SetInput empties the field. From here on the closed field
    // serves as a preview, with the last message as its hint.
    currentInputString_ = chatInputField->Text();
    SetInput(LastLine(), "");
    chatView->SetActive(false);
    hideChatButton->SetActive(false);
    showChatButton->SetActive(true);
}

void LobbyArenaSelectHeroChatPanel::RefreshBanned() {
    bannedButton->SetActive(PropStatusManager::Instance().IsBanned());
}

void LobbyArenaSelectHeroChatPanel::OnBanned() { Raise(LobbyEvent::LOBBY_USER_BANNED); }

void LobbyArenaSelectHeroChatPanel::RefreshVoice() {
    const auto show = [](UIButton& button, bool on) {
        if (UIGraphic* const face = button.targetGraphic()) UITools::SetGray(*face, !on);
    };
    show(*voiceButton, QJChatManager::Instance().IsVoipOpened);
    show(*microphoneButton, QJChatManager::Instance().IsMicrophoneOpened);
}

void LobbyArenaSelectHeroChatPanel::OnVoice() {
    // Only asks for the opposite state. The button's look changes when QJCHAT_UPDATE_VIEW leads to
    // RefreshVoice, so it follows the actual state and not the click.
    Raise(QJChatManager::Instance().IsVoipOpened ? QJChatEventDefine::QJCHAT_CLOSE_VOIP
                                                 : QJChatEventDefine::QJCHAT_OPEN_VOIP);
}

void LobbyArenaSelectHeroChatPanel::OnMicrophone() {
    Raise(QJChatManager::Instance().IsMicrophoneOpened ? QJChatEventDefine::QJCHAT_CLOSE_MICROPHONE
                                                       : QJChatEventDefine::QJCHAT_OPEN_MICROPHONE);
}

// ---- Sending. The server must accept a message before it is shown.

void LobbyArenaSelectHeroChatPanel::OnSend() {
    // MayWrite is asked first, so nothing typed is sent without it. If sending fails, the text
    // stays in the field for another try.
    if (PropStatusManager::Instance().MayWrite() && SendChatMessage(chatInputField->Text()))
        chatInputField->SetText("");
}

bool LobbyArenaSelectHeroChatPanel::SendChatMessage(const std::string& text) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    const std::string line = ChatTools::CheckChatString(text);
    if (!room || line.empty() ||
        !RoomHelper::SendRoomChat(room->RoomInfo->Id, line,
                                  ChatTypeWith(ChatManager::Instance().customFlagString)))
        return false;
    // Queued in the order of sending, because OnResultCode matches results to lines by order
    // alone. This is the checked text, the same that was sent.
    unconfirmedLines_.push_back(line);
    return true;
}

void LobbyArenaSelectHeroChatPanel::OnHeroTalk(const RoomHeroTalkArgs& talk) {
    if (!RoomMgr::Instance().IsEnableHeroBattle()) return;
    // Packs the numbers into text that ReadTalk can unpack: hero 12, phrase 3, 56 percent and 140
    // battles become 12:3:56:140 between the tags. A change of format here needs the same change
    // in the patterns there.
    SendChatMessage(
        Format(talk.isSelf ? "<herotalk>{0}:{1}:{2}:{3}</herotalk>" : "<ZhengQu>{0}:{1}:{2}:{3}</ZhengQu>",
               talk.heroId, talk.talkId, talk.winRate, talk.battleTimes));
}

void LobbyArenaSelectHeroChatPanel::OnWantBP(const std::string& text) {
    // Sends nothing itself; it only queues the text, so that the result code for that message
    // finds its own line and not that of the next one.
    if (!text.empty()) unconfirmedLines_.push_back(text);
}

void LobbyArenaSelectHeroChatPanel::OnResultCode(const ResultCodeArgs& result) {
    constexpr int tooQuickCode = 4030;
    if (result.protoId != GameMsg::ELobbyMsgProto::LadderRoomChat) return;   // the same in all rooms
    if (unconfirmedLines_.empty()) return;
    const std::string line = std::move(unconfirmedLines_.front());
    // Every room chat result takes one line off, success or not, or later results would be paired
    // with the wrong lines. With A and B queued, code 4030 followed by 0 drops A and shows B.
    unconfirmedLines_.pop_front();
    if (result.resultCode == 0) return AddLine(SummonerMgr::Instance().PlayerUid, line);
    if (result.resultCode != tooQuickCode) return;
    Window::Hint("Chat.TalkToQuick");
    // A refused line returns to the field only if that overwrites nothing. Lines that start with a
    // tag, such as hero talks, aren't offered for editing.
    if (chatInputField->Text().empty() && !line.starts_with('<')) SetInput(chatInputField->Hint(), line);
}

// ---- Messages

std::string LobbyArenaSelectHeroChatPanel::Talk::Words() const {
    const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(heroId);
    if (!claimsHero) return HeroTalkDataMgr::Instance().GetHeroTalkContent(talkId);
    return LocalText("RankChat_ZhengQu_Hero", hero ? hero->Name() : "");
}

std::optional<LobbyArenaSelectHeroChatPanel::Talk>
LobbyArenaSelectHeroChatPanel::ReadTalk(const std::string& text) {
    static const Regex talkPattern("^<herotalk>([0-9]+):([0-9]+):([0-9]+):([0-9]+)</herotalk>$"),
        claimPattern("^<ZhengQu>([0-9]+):([0-9]+):([0-9]+):([0-9]+)</ZhengQu>$");
    for (const Regex* const kind : {&talkPattern, &claimPattern})
        for (const RegexMatch& match : kind->Matches(text)) {
            const auto number = [&](std::size_t group) {
                // A number that can't be parsed becomes -1, which the range checks below refuse
                // for the phrase, the rate and the battles.
                return ParseNumber<int>(*match.groups[group]).value_or(-1);
            };
            const Talk talk{kind == &claimPattern, number(1), number(2), number(3), number(4)};
            // A talk is returned only for a hero in the table; AddLine relies on this when it uses
            // the hero's name without a null check. A rate of 101 makes the whole message ordinary
            // text.
            if (HeroItemDataMgr::Instance().GetHeroItemData(talk.heroId) && talk.talkId >= 0 &&
                talk.winRate >= 0 && talk.winRate <= 100 && talk.battleTimes >= 0)
                return talk;
        }
    return {};
}

void LobbyArenaSelectHeroChatPanel::AddLine(const std::string& speaker, const std::string& text) {
    static const Regex wishPattern("<wantBpChat>(.*)</wantBpChat>");
    const std::optional<Talk> talk = ReadTalk(text);
    const std::vector<RegexMatch> wishes = wishPattern.Matches(text);
    // A wish is shown without its tags. Unlike the talk patterns this one isn't anchored, and text
    // around the tags is dropped.
    std::string line = wishes.empty() ? text : *wishes.front().groups[1];
    if (talk)
        line = LocalText("SelectHero.HeroTalkChatFormat", talk->Words(),
                         HeroItemDataMgr::Instance().GetHeroItemData(talk->heroId)->Name(),
                         LocalText("BattleStatistics.winRate", Format("{0}%", talk->winRate)),
                         LocalText("BattleStatistics.totalTimes", talk->battleTimes));
    // The finished line is stored, not the raw message, so the history rows and LastLine needn't
    // decode it again.
    roomChats_.push_back({speaker, line});
    chatHistoryList->Show(roomChats_);
    chatHistory->IsScrollBottom = true;
    if (chatView->Active()) return;
    // Wishes get neither bubble nor card, but they do reach the history and the hint.
    if (talk)
        ShowHeroTalk(speaker, *talk);
    else if (wishes.empty())
        ShowUserTalk(speaker, line);
    chatInputField->SetHint(LastLine());   // what the player is typing stays
}

std::string LobbyArenaSelectHeroChatPanel::WithSpeaker(const RoomChatArgs& line) {
    const Ref<Summoner> speaker = SummonerMgr::Instance().GetSummoner(line.summerId);
    if (!speaker) return "";
    // Name and message pass through WithoutTextMarks before the colour tag is added, so the
    // cleaning can't remove that tag.
    const std::string name = WithoutTextMarks(speaker->SummonerInfo->Name);
    return LocalText("Chat.Line", speaker->IsPlayer() ? Format("<color=#ffdb5c>{0}</color>", name) : name,
                     WithoutTextMarks(line.chatString));
}

std::string LobbyArenaSelectHeroChatPanel::LastLine() const {
    const std::string last = roomChats_.empty() ? "" : WithSpeaker(roomChats_.back());
    // Also covers a last message whose sender is no longer known, for which WithSpeaker returns an
    // empty string.
    return last.empty() ? placeholder_ : last;
}

void LobbyArenaSelectHeroChatPanel::HistoryListItemBusiness::OnRefresh() {
    const auto line = Entry(panel.roomChats_);
    if (!line) return;
    const std::string shown = WithSpeaker(*line);
    if (shown.empty())
        GameLogging::Fatal(faultCode, "Can't show a chat message: its sender {0} is no longer known",
                           line->summerId);
    contentText->SetText(shown.empty() ? WithoutTextMarks(line->chatString) : shown);
}

void LobbyArenaSelectHeroChatPanel::QuickListItemBusiness::OnRefresh() {
    // Used without a check, since quickTexts_ is set once in OnStart, just before the list is
    // shown from it.
    contentText->SetText(*Entry(panel.quickTexts_));
}

void LobbyArenaSelectHeroChatPanel::QuickListItemBusiness::OnSay() {
    // Leaves the input field alone, so a draft survives. The phrase appears in the history once
    // OnResultCode confirms it.
    panel.SendChatMessage(*Entry(panel.quickTexts_));
}
}   // namespace GameUI
