/*
 * Runs the screen of a room for two: a card for the player and one for the other, with ready
 * marks, the search for a match, photos and what follows a shared battle. The cards are filled
 * from records in RefloatTeammatesMgr; a missing record is requested, and its card waits for a
 * later refresh. OnRefreshDetachRoomView redraws everything from the room's current data, while
 * narrower events update single parts. Clicks mostly send requests or raise events, and the view
 * changes when the answer arrives.
 */
#include "lobby/rooms/mates/lobby_detached_room_panel.h"
#include "base/numbers.h"
#include "core/sound/wwise_controller.h"
#include "lobby/chat/chat_manager.h"
#include "lobby/friends/events.h"
#include "lobby/friends/partner_args.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "net/ask_lobby.h"
#include "protocol/messages/room_requests.h"

namespace GameUI {
using namespace MobaRoom;
namespace Event = RefloatMateEventDefine;

namespace {
RefloatTeammatesMgr& CaughtMates() { return RefloatTeammatesMgr::Instance(); }
std::string PlayerUid() { return SummonerMgr::Instance().PlayerUid; }

// The other player's data; a computer player's is in a table.
std::optional<RefloatTeammatesData> RecordOf(const std::string& uid) {
    // Gives back a copy, so changes to the result don't reach the manager's record; RefreshVaFans
    // therefore looks up the record itself. An empty result means unknown, and RefreshOther then
    // requests the data.
    if (const RefloatTeammatesData* const mate = CaughtMates().TryGetCaughtMate(uid)) return *mate;
    if (!RefloatTeammatesMgr::IsAI()) return {};
    // A computer player's uid is the text of its number in the table, so "42" reads entry 42. Text
    // that isn't a number ends in the error below.
    if (const auto id = ParseNumber<int>(uid)) return RefloatTeammatesData::GetAIData(*id);
    GameLogging::Error("Unknown mate {0}", uid);
    return {};
}

// May return null. The card's users check for that, and the rest of the screen works without it.
Ref<UINamePlateRefloat> AddCard(UIPanel& panel, const char* place) {
    const Ref<UINamePlateRefloat> card = UINamePlateRefloat::Create();
    if (!card) return nullptr;
    panel.AddChild(card.get(), place);
    card->UiRect().SetScale({0.85f, 0.85f, 1});
    card->UiRect().SetPositionUi({0, -50});
    return card;
}
}   // namespace

void LobbyDetachedRoomPanel::OnInit(UIPanel& panel) {
    LobbyArenaBasePanel::OnInit(panel);
    if (navigation) navigation->SetStyle(UINavigationStyle::SmallStyle);
    catching_->Init(panel);
    player_ = AddCard(panel, "HolePlayer");
    other_ = AddCard(panel, "HoleOther");
    ShowSub("LobbyDetachedRoomChatPanel", "ChatContent");
    // The chat is opened before this check, so it doesn't depend on the card. Only the other
    // player's card gets click handlers; the player's own photo button is hidden in RefreshPlayer.
    if (!other_) return;
    other_->photoButton->onClick.Add(bind<&This::OnClickOtherPhotoBtn>(this));
    other_->appraiseButton->onClick.Add(bind<&This::OnAppraiseBtnClick>(this));
    other_->focusButton->onClick.Add(bind<&This::OnFocusBtnClick>(this));
}

void LobbyDetachedRoomPanel::OnDeinit() {
    UIComponent::RecycleUIComponent(std::exchange(player_, nullptr));
    UIComponent::RecycleUIComponent(std::exchange(other_, nullptr));
}

void LobbyDetachedRoomPanel::OnShow() {
    LobbyArenaBasePanel::OnShow();
    catching_->OnShow();
    Listen<&This::OnRefreshDetachRoomView>(Event::RefreshDetachRoomView);
    Listen<&This::OnPlayerReadyState>(Event::UpdatePlayerReadyState);
    Listen<&This::OnUpdateReadyState>(Event::UpdateOtherReadyState);
    Listen<&This::OnOpenPhotoWall>(SocialityEventDefine::RequestRefloaterPhotoWallData);
    Listen<&This::OnShowOtherBubble>(Event::ShowVoiceActorBubble);
    Listen<&This::OnShowMatchingFx>(Event::ShowRoomStartMatchFx);
    Listen<&This::OnShowRemindReady>(Event::ShowRemindReadyBubble);
    Listen<&This::OnRefreshVaFans>(SocialityEventDefine::RefreshFocusCountView);
    // The second line of the title, the terrain's name, comes with 70% of the title's font size,
    // cut to a whole number: 25 gives 17.
    if (navigation)
        navigation->SetTitle(LocalText("Msg_SpecialFormat", LocalText("Msg_FindTeamParnerMatch"), "\n",
                                       int(navigation->TitleFontSize() * 0.7f), GetTerrainName()));
    catching_->RefreshTimerState();
    // Null means that no follow request was answered, so the numbers come from the society data
    // already at hand.
    RefreshVaFans(nullptr);
    // Their data may be out of date.
    Raise(Event::RequestCaughtDoc, PlayerUid());
    // A computer player is left out because its data comes from the table in RecordOf.
    if (const auto uid = RefloatTeammatesMgr::TryGetOtherUid(); uid && !RefloatTeammatesMgr::IsAI())
        Raise(Event::RequestCaughtDoc, *uid);
}

void LobbyDetachedRoomPanel::OnHide() {
    catching_->OnHide();
    // These are panels of their own and are not closed by hiding this one.
    for (const char* const panel : {"LobbyNpCheckPicturePanel", "LobbyCustomHeadReportLookFacePanel"})
        if (Core()->UI().IsShow(panel)) Core()->UI().Hide(panel);
    photoArea->SetActive(false);
    ShowMatchFx(false);
}

void LobbyDetachedRoomPanel::OnSubstitutionMaster() {
    OnRefreshDetachRoomView();
    // Dropped after the refresh, so that no later one shows a reminder from before the change.
    CaughtMates().RemindReady = false;
}

void LobbyDetachedRoomPanel::OnReconnectRefreshHeroSlot() {
    LobbyArenaBasePanel::OnReconnectRefreshHeroSlot();
    OnRefreshDetachRoomView();
}

void LobbyDetachedRoomPanel::OnRefreshDetachRoomView() {
    RefreshPlayer();
    RefreshOther();
    catching_->RefreshTimerState();
    // False stands for "was not ready before", so a general refresh never brings up the bubble
    // that asks to wait.
    OnUpdateReadyState(false);
    OnUpdateMatchState(FSMAction::Idle);
    RefreshAppraiseBtn();
    battleDetailButton->SetActive(CurRoom() && CurRoom()->fromType == FromType::Battle);
    RefreshRemindReady();
}

// ---- The two cards

void LobbyDetachedRoomPanel::RefreshPlayer() {
    if (!player_) return;
    const std::string uid = PlayerUid();
    // The room can change before its screen closes. The card is hidden then, as it would show
    // somebody who has no seat.
    if (!CurRoom() || !CurRoom()->RoomInfo->IsInRoom(uid)) {
        player_->SetActive(false);
        return GameLogging::Error("The player is no longer in the room");
    }
    const RefloatTeammatesData* const playerData = CaughtMates().TryGetCaughtMate(uid);
    // The card stays as it is until a refresh finds the requested record.
    if (!playerData) return Raise(Event::RequestCaughtDoc, uid);
    player_->SetActive(true);
    player_->SetInfo(NamePlateRefloatInfo::GetPlayerData(*playerData));
    player_->photoButton->SetActive(false);
}

void LobbyDetachedRoomPanel::RefreshOther() {
    if (!other_) return;
    const auto uid = RefloatTeammatesMgr::TryGetOtherUid();
    // Nobody else is here, so photos that may still be open have lost their owner too.
    if (!uid) {
        other_->SetActive(false);
        return photoArea->SetActive(false);
    }
    const auto mate = RecordOf(*uid);
    if (!mate) return Raise(Event::RequestCaughtDoc, *uid);
    other_->SetActive(true);
    other_->SetInfo(NamePlateRefloatInfo::GetInfo(*mate));
    other_->photoButton->SetActive(mate->IsVoiceActor());
}

// Updates whether the player follows the other one, and the number of fans. The numbers come from
// the answer to a follow request or, with null, from the society data. They are written into the
// manager's record before the card is drawn, so later refreshes show them too.
void LobbyDetachedRoomPanel::RefreshVaFans(const FocusVaArgs* follow) {
    const auto uid = RefloatTeammatesMgr::TryGetOtherUid();
    RefloatTeammatesData* const mate = uid ? CaughtMates().TryGetCaughtMate(*uid) : nullptr;
    if (!mate) return;
    if (follow) {
        // The answer may concern a player from elsewhere; their numbers must not end up on this
        // card.
        if (follow->uid != *uid)
            return GameLogging::Error("Player {0} was followed, but the other player in the room is {1}",
                                      follow->uid, *uid);
        mate->Focus = follow->focus;
        mate->FocusCount = follow->vaFansNum;
    } else {
        const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(*uid);
        if (!society) return;
        mate->Focus = society->VoiceActor.Focus;
        mate->FocusCount = society->VoiceActor.FocusCount;
    }
    if (other_) other_->SetInfo(NamePlateRefloatInfo::GetInfo(*mate));
}

void LobbyDetachedRoomPanel::OnFocusBtnClick() {
    if (const auto uid = RefloatTeammatesMgr::TryGetOtherUid())
        Raise(PartnerEventDefine::FOCUS_VA_UI_REQ, *uid);
}

// A voice actor who has just joined says hello.
void LobbyDetachedRoomPanel::OnShowOtherBubble(const EventArg& argument) {
    const auto* const seat = argument.As<RoomPosArgs>();
    if (!other_ || !CurRoom() || CurRoom()->fromType == FromType::Battle) return;
    // An event without seat data passes this check; one with it must be about somebody entering,
    // not about another change of seat.
    if (seat && seat->roomAction != RoomAction::Enter) return;
    const auto uid = RefloatTeammatesMgr::TryGetOtherUid();
    if (uid && CaughtMates().GetAuth(*uid) == SocietyType::VoiceActor)
        other_->ShowBubble(LocalText("RefloatTeammates_DetachRoomVaTalk"), false);
}

// ---- Whether they are ready

void LobbyDetachedRoomPanel::RefreshDownAreaBtns() {
    readyButton->SetActive(!IsMaster() && !RoomMgr::Instance().IsMatching());
    // The label names what a click will do, not the present state: a player who is ready reads the
    // text for cancelling.
    const bool ready = CurRoom() && CurRoom()->RoomInfo->GetSeatInfoReadyState(PlayerUid());
    readyButtonText->SetText(LocalText(ready ? "Msg_CancelPrepare" : "Msg_CheckPrepare"));
}

void LobbyDetachedRoomPanel::OnReadyBtnClick() {
    if (IsMaster()) return GameLogging::Error("The room's owner is always ready");
    // Asks for the opposite of the current state, and for ready if there is no room. Neither mark
    // nor label changes here, since both follow the room's data.
    AskLobbyInTurn<&GameMsg::LadderTeamReadyRequest::Readystate>(
        !CurRoom() || !CurRoom()->RoomInfo->GetSeatInfoReadyState(PlayerUid()));
}

// Sets both ready marks and the other player's bubble. The parameter tells whether the other one
// was ready before, which the seats no longer show.
void LobbyDetachedRoomPanel::OnUpdateReadyState(bool wasReady) {
    const Ref<Room> room = CurRoom();
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!room || !player)
        return GameLogging::Error("Can't update the ready state: the room no longer exists");
    // The owner counts as always ready and so gets no mark.
    const bool ready = !IsMaster() && room->RoomInfo->GetSeatInfoReadyState(PlayerUid());
    if (player_) player_->SetReadymarkActive(ready);
    if (ready) RefreshRemindReady();
    for (const SeatInfo& seat : room->RoomInfo->SeatsInfo) {
        const Ref<Summoner> member = seat.Summoner();
        if (!member || !other_) continue;
        // The other player is either someone whose CatchUid is the player, or the one whom the
        // player's own CatchUid names. Only the first kind can carry a ready mark here; everybody
        // else is skipped.
        const bool isMate = member->SummonerInfo->CatchUid == PlayerUid();
        if (!isMate && seat.SummonerUid() != player->SummonerInfo->CatchUid) continue;
        other_->SetReadymarkActive(isMate && seat.Readystate);
        // Only a change from ready to not ready brings up this bubble: wasReady true with
        // Readystate false. Otherwise a bubble that is still playing, such as the greeting, may
        // finish.
        if (isMate && !seat.Readystate && wasReady)
            other_->ShowBubble(LocalText("RefloatTeammates_DetachRoomWaitForMe"), true);
        else if (!other_->BubblePlaying())
            other_->HideBubble();
        // Someone with the player's uid as CatchUid settles it. After the other kind the search
        // goes on, as such a member may sit in a later seat.
        if (isMate) break;
    }
    RefreshDownAreaBtns();
}

// The master's reminder stays visible until something else changes.
void LobbyDetachedRoomPanel::RefreshRemindReady() {
    const Ref<Room> room = CurRoom();
    if (!room) return GameLogging::Error("Can't update the ready state: the room no longer exists");
    // An empty seat counts as ready, otherwise a room with one player would always seem to be
    // waiting for somebody.
    const auto isReady = [](const SeatInfo& seat) { return seat.SummonerUid().empty() || seat.Readystate; };
    // The flag is read last and cleared by reading, so it is used up only if the player isn't the
    // owner and somebody isn't ready. The first such refresh shows the reminder; the next one,
    // with the same seats, hides it again.
    const bool showsReminder = !IsMaster() && !std::ranges::all_of(room->RoomInfo->SeatsInfo, isReady) &&
                               std::exchange(CaughtMates().RemindReady, false);
    remindReadyImage->SetActive(showsReminder);
}

void LobbyDetachedRoomPanel::OnShowRemindReady() {
    // The flag has to be set first, because RefreshRemindReady shows nothing without it.
    CaughtMates().RemindReady = true;
    RefreshRemindReady();
}

// ---- The match

void LobbyDetachedRoomPanel::OnMatchStateChange(bool matching) {
    for (const auto* const effect : {&matchingLeftEffect, &matchingRightEffect})
        (*effect)->SetActive(matching);
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (startButton) startButton->SetActive(!matching && IsMaster());
    if (cancelMatchButton) cancelMatchButton->SetActive(matching);
    readyButton->SetActive(!matching && !IsMaster());   // the room itself may not have left that state yet
    if (matching && IsMaster()) {                       // stops waiting for invited players
        player->SummonerInfo->StartWaitRefloatTime = 0;
        catching_->RefreshTimerState();
    }
    if (navigation) navigation->SetStyle(matching ? UINavigationStyle::None : UINavigationStyle::SmallStyle);
    if (matching)
        WwiseHelper::PostUISoundEvent("ui_match_flow");
    else
        ShowMatchFx(false);
}

void LobbyDetachedRoomPanel::ShowMatchFx(bool show) {
    constexpr int effect = 1212;
    for (const auto* const image : {&matchLeftEffect, &matchRightEffect}) {
        (*image)->SetActive(show);
        // Played only after the image has been made active, and not at all when hiding.
        if (show) (*image)->Play(effect);
    }
}

void LobbyDetachedRoomPanel::OnShowMatchingFx() { ShowMatchFx(true); }

void LobbyDetachedRoomPanel::OnCancelMatchBtnClick() {
    // Ends the effect with the click, without waiting for the change of state that the cancelling
    // leads to.
    ShowMatchFx(false);
    LobbyArenaBasePanel::OnCancelMatchBtnClick();
}

// ---- The previous battle

void LobbyDetachedRoomPanel::RefreshAppraiseBtn() {
    // Appraising is offered only in a room that came out of a battle, and no longer after the
    // button was used.
    if (CurRoom() && other_)
        other_->appraiseButton->SetActive(CurRoom()->fromType == FromType::Battle && !hidesAppraiseButton_);
}

void LobbyDetachedRoomPanel::OnAppraiseBtnClick() {
    const auto uid = RefloatTeammatesMgr::TryGetOtherUid();
    if (!uid) return;
    // The button itself disappears with the next RefreshAppraiseBtn.
    hidesAppraiseButton_ = true;
    Core()->UI().Show(CaughtMates().GetAuth(*uid) == SocietyType::VoiceActor ? "LobbyAppraiseVaPanel"
                                                                             : "LobbyAppraiseNormalPanel");
}

void LobbyDetachedRoomPanel::OnBattleDetailBtnClick() {
    LobbyPersonalRecordsMgr& records = LobbyPersonalRecordsMgr::Instance();
    // The record has to be in place before the event and the panel that follow. Without a last
    // battle the panel opens all the same, and the data stays untouched.
    if (records.LastBattle) {   // the player may have looked at another one since
        records.OtherTmpData = records.LastBattle;
        ChatManager::Instance().selectSharePlayerUid = SummonerMgr::Instance().PlayerUid;
        Raise(UILogicEventDefine::UILogicEvent_BattleEndRecord, records.LastBattle);
    }
    Core()->UI().Show("BattleDetailsPanel");
}

// ---- The other one's photos

void LobbyDetachedRoomPanel::OnClickOtherPhotoBtn() {
    // The same button closes photos that are open. Opening them only sends a request here;
    // OnOpenPhotoWall shows them once the event arrives.
    if (photoArea->Active()) return photoArea->SetActive(false);
    const auto uid = RefloatTeammatesMgr::TryGetOtherUid();
    if (!uid) return;
    SocietyMgr::Instance().CurObserverType = ObserverType::Photos;
    Raise(SocialityEventDefine::ObserverNpInfoRequest, *uid);
}

void LobbyDetachedRoomPanel::OnOpenPhotoWall() {
    // The invitation panel listens to the same event. While it is visible the photos are meant for
    // its inviter, and it resets the observer type itself.
    if (Core()->UI().IsShow("LobbyBeRefloatPanel")) return;
    if (const auto uid = RefloatTeammatesMgr::TryGetOtherUid(); uid && !photoArea->Active()) {
        photoArea->GeneratePhotos(*uid);
        photoArea->SetActive(true);
    }
    // Also done if no photos were opened, so that the type doesn't stay on Photos for the next
    // request.
    SocietyMgr::Instance().CurObserverType = ObserverType::NpDetail;
}
}   // namespace GameUI
