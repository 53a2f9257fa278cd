/*
 * Runs the window in which players accept a found match: it shows how many have accepted, counts
 * down the seconds, and closes on the result. OnShow fills it from the current room and starts the
 * countdown, room events refresh the lights and the button, and OnUpdate turns the elapsed time
 * into leftTime and progressValue for the ring. OnExitUI sets isMatchEnd, which freezes countdown
 * and counts before the ending plays or the window closes. The spring festival's subclass
 * overrides the virtual steps and, after acceptance, drives progressValue itself.
 */
#include "lobby/rooms/screens/lobby_match_sure_panel.h"
#include "base/game_time.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/novice_helper.h"
#include "engine/engine.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "platform/device/device.h"

namespace GameUI {
using namespace MobaRoom;

namespace {
constexpr const char* ringVariety = "pipeiqueren";
// Panels that may be open in a layer above this one.
constexpr const char* above[] = {
    "LobbySharePanel",
    "MessageImgPanel",
    "WindowCustomSignaturePanel",
    "WindowFriendInviteCodePanel",
    "WindowGetGoldStorePanel",
    "WindowGetMedalPanel",
    "WindowOptionalRewardPanel",
    "WindowRuneSkillPanel",
    "WindowSendBroadCastHintPanel",
    "WindowSmallConfirmPanel"};   // its question comes again after the next battle

// The handle is emptied before the timer is removed, so a second call, or a call for a timer that
// was not started, does nothing.
void Stop(CoreUtil& core, Ref<ITimer>& timer) {
    if (timer) core.Timer().RemoveTimer(std::exchange(timer, nullptr));
}
}   // namespace

// Members are initialized in the order of their declaration, and acceptButton is declared before
// names_. It therefore has to read the parameter names; names_ has no value yet at that point.
LobbyMatchSurePanel::LobbyMatchSurePanel(const Names& names)
    : acceptButton(this, names.accept, click<&LobbyMatchSurePanel::OnClickAcceptMatch>),
      names_(names),
      dataText(this, names.count),
      modelTypeText(this, names.type),
      acceptText(this, names.acceptText),
      playerList(this, names.players, rows<PlayerListItemBusiness>),
      loopTurnEffect(this, names.turn),
      rootImageEffect(this, names.start),
      loopImageEffect(this, names.loop),
      endImageEffect(this, names.end) {}

LobbySoloConfirmMatchPanel::LobbySoloConfirmMatchPanel()
    : LobbyMatchSurePanel({.accept = "ConfirmBtn",
                           .acceptText = "ConfirmText",
                           .players = "ConfirmList",
                           .active = "ActiveImg",
                           .gray = "GrayImg",
                           .count = "ConfirmNumText",
                           .type = "RoomTypeText",
                           .start = "FxStart",
                           .loop = "FxLoop",
                           .end = "FxEnd",
                           .turn = "FxLoopTurn",
                           .guide = false}) {}

LobbyMatchSurePanel::PlayerListItemBusiness::PlayerListItemBusiness(LobbyMatchSurePanel& panel)
    : headImage(this, panel.names_.active), grayImage(this, panel.names_.gray), panel(panel) {}

// With confirmedCount_ at 3, rows 0 to 2 are lit and the others are gray. headImage still holds
// its previous state when the sound is decided, so a refresh that leaves a light on makes no
// sound.
void LobbyMatchSurePanel::PlayerListItemBusiness::OnRefresh() {
    const bool confirmed = Index() < panel.confirmedCount_;
    if (confirmed && !headImage->Active()) WwiseHelper::PostUISoundEvent("ui_marquee");
    headImage->SetActive(confirmed);
    grayImage->SetActive(!confirmed);
}

Ref<Room> LobbyMatchSurePanel::CurRoom() { return RoomMgr::Instance().CurRoom(); }

void LobbyMatchSurePanel::OnInit(UIPanel&) { RemoveFXMatched(); }

void LobbyMatchSurePanel::OnShow() {
    Listen<&LobbyMatchSurePanel::OnRefreshHeroSlot>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&LobbyMatchSurePanel::OnSureMatchGame>(LobbyEvent::Room_SURE_MATCH);
    Listen<&LobbyMatchSurePanel::OnReconnectRefreshHeroSlot>(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    Listen<&LobbyMatchSurePanel::OnExitUI>(LobbyEvent::LOBBY_EXIT_MATCHSURE);
    // Has to be reset before the refreshes below, since RefreshConfirmState and OnRefreshHeroSlot
    // return at once while it is true.
    isMatchEnd = false;
    startTime_ = Clocks::Client().Now();
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Lobby_SureMatch);
    Window::CloseAllTipPanel();
    for (const char* const panel : above) UIHelper::HidePanel(panel);
    if (const Ref<Room> room = CurRoom())
        modelTypeText->SetText(LocalText(LocalText("Msg_RoomTypeFormat", NameOf(room->RoomInfo->Type))));
    slotTotalCount_ = GetTotalCount();
    playerList->SetCount(slotTotalCount_);
    RefreshConfirmState();
    OnRefreshHeroSlot();
    WwiseHelper::PostUISoundEvent("ui_match_suc");
    Device::Instance().Vibrate(SettingMgr::Instance().CurrentSetting().Vibrate.Value());
    timer_ = Core()->Timer().AddTimer(300, bind<&LobbyMatchSurePanel::OnFXMatch>(this));
    WwiseHelper::PostUISoundEvent("ui_match_confirming");
    loopTurnEffect->SetActive(false);
    if (names_.guide) NoviceHelper::SetNoviceEvent(BehaviorEventDef::MatchSure, "Any");
}

void LobbyMatchSurePanel::OnHide() {
    RemoveFXMatched();
    Stop(*Core(), playFxEndTimer);
    Stop(*Core(), timer_);
}

// In matches against the computer, its side isn't counted.
int LobbyMatchSurePanel::WithoutComputers(int count) {
    // Ten seats give 5, and seven confirmations give 2. Counts below five become 0 instead of
    // negative.
    return IsAgainstComputer(RoomMgr::Instance().CurRoomType()) ? std::clamp(count - 5, 0, 5) : count;
}

int LobbyMatchSurePanel::GetTotalCount() const {
    const Ref<Room> room = CurRoom();
    return room ? WithoutComputers(std::min(10, int(room->RoomInfo->SeatsInfo.size()))) : 0;
}

int LobbyMatchSurePanel::GetSureCount() {
    const Ref<Room> room = CurRoom();
    return room ? WithoutComputers(room->RoomInfo->ConfirmCount()) : 0;
}

void LobbyMatchSurePanel::OnRefreshHeroSlot() {
    if (!CurRoom() || isMatchEnd) return;
    confirmedCount_ = GetSureCount();
    playerList->RefreshAll();
    dataText->SetText(LocalText("Match.AcceptCount", confirmedCount_, slotTotalCount_));
}

void LobbyMatchSurePanel::OnSureMatchGame() {
    OnRefreshHeroSlot();
    RefreshConfirmState();
}

void LobbyMatchSurePanel::OnReconnectRefreshHeroSlot() {
    startTime_ = Clocks::Client().Now();
    OnRefreshHeroSlot();
}

void LobbyMatchSurePanel::RefreshConfirmState() {
    const Ref<Room> room = CurRoom();
    if (!room || isMatchEnd) return;   // the seats' confirmations now belong to the next stage
    const SeatInfo* const seat = room->RoomInfo->SeatAt(room->RoomInfo->PlayerSeatIndex());
    ShowConfirmed(seat && seat->Confirm);
}

void LobbyMatchSurePanel::ShowConfirmed(bool confirmed) {
    acceptButton->SetInteractable(!confirmed);
    acceptText->SetText(LocalText(confirmed ? "LobbyMatchSurePanelWait" : "LobbyMatchSureGoGame"));
}

// Sends just the request. The button stays as it is until RefreshConfirmState finds Confirm set in
// the player's seat.
void LobbyMatchSurePanel::OnClickAcceptMatch() {
    if (const Ref<Room> room = CurRoom()) room->RaiseEvent(RoomEventDefine::ROOM_MATCH_CONFIRM_REQUEST);
}

void LobbyMatchSurePanel::OnUpdate() {
    const Ref<Room> room = CurRoom();
    if (!room) return;
    const auto lifeTime = float(room->RoomInfo->LifeTime());
    const float left = lifeTime - float(Clocks::Client().Pass(startTime_)) / 1000;
    // With a lifeTime of 30 the window closes by itself 38 seconds after startTime_. The test
    // stands before the one for isMatchEnd, so it also applies once a result is in.
    if (left <= -8) return CloseUI();   // the server hasn't responded
    if (isMatchEnd) return;
    // The inner max keeps the upper bound from falling below the lower one, which std::clamp
    // doesn't permit.
    leftTime = std::clamp(left, 0.f, std::max(lifeTime, 0.f));
    // With 15 seconds left this gives 0.12 + 0.76 * 15 / 30 = 0.5, with none left 0.12. The scale
    // is fixed at RoomMaxTime, so a lifeTime below 30 starts with a partly empty ring.
    progressValue = ProgressStart + (ProgressEnd - ProgressStart) * leftTime / RoomMaxTime;
    SetProgressShow();
}

void LobbyMatchSurePanel::SetProgressShow() {
    timeText->SetText(std::to_string(int(leftTime)));
    SetRing(progressValue);
    loopTurnEffect->UiRect().SetRotation({0, 0, progressValue * 360});
}

// The effect takes the position itself, whereas the image needs its share of the range from
// ProgressStart to ProgressEnd: 0.272 becomes (0.272 - 0.12) / 0.76 = 0.2. A layout may do without
// either of them.
void LobbyMatchSurePanel::SetRing(float value) {
    if (loopImageEffect->fxSprite()) loopImageEffect->fxSprite()->SetVariety(ringVariety, value);
    if (ring) ring->SetFillAmount((value - ProgressStart) / (ProgressEnd - ProgressStart));
}

void LobbyMatchSurePanel::OnFXMatch() {
    RemoveFXMatched();
    for (const auto* const effect : {&rootImageEffect, &loopImageEffect}) {
        (*effect)->SetActive(true);
        (*effect)->SetNativeSize();
    }
    SetRing(0.9f);
    loopTurnEffect->UiRect().SetRotation({});
}

void LobbyMatchSurePanel::RemoveFXMatched() {
    for (const auto* const effect : {&rootImageEffect, &loopImageEffect, &endImageEffect})
        (*effect)->SetActive(false);
}

void LobbyMatchSurePanel::OnExitUI(bool allAccepted) {
    if (std::exchange(isMatchEnd, true)) return;   // only the first result counts
    if (allAccepted) return OnAccepted();
    CloseUI();
}

void LobbyMatchSurePanel::OnAccepted() {
    // isMatchEnd is already true here, so RefreshConfirmState would return without effect; the
    // button is set directly instead.
    ShowConfirmed(true);
    endImageEffect->SetActive(true);
    endImageEffect->SetNativeSize();
    rootImageEffect->Stop();
    CloseAfter(1000);
}

void LobbyMatchSurePanel::CloseAfter(int milliseconds) {
    playFxEndTimer = Core()->Timer().AddTimer(milliseconds, bind<&LobbyMatchSurePanel::CloseUI>(this));
}

// ---- The spring festival

void LobbyMatchSurePanel_SpringFestival::OnShow() {
    LobbyMatchSurePanel::OnShow();
    fastFire_ = false;
    fastFireProgress_ = 0;
    acceptButton->SetActive(true);
    boomEffect->SetActive(false);
    backEffect->SetActive(true);
    timeText->SetActive(true);
}

void LobbyMatchSurePanel_SpringFestival::OnHide() {
    LobbyMatchSurePanel::OnHide();
    Stop(*Core(), doorTimer_);
    boomEffect->SetActive(false);
}

// Until everybody has accepted, the fuse's position just follows the countdown. Afterwards the
// base class leaves progressValue alone because of isMatchEnd, and it shrinks here by DeltaTime()
// per frame: from 0.5 it takes about 25 frames of 0.02.
void LobbyMatchSurePanel_SpringFestival::OnUpdate() {
    LobbyMatchSurePanel::OnUpdate();
    if (!fastFire_) {
        fastFireProgress_ = progressValue;
        return;
    }
    fastFireProgress_ = std::max(0.f, fastFireProgress_ - Engine::Get().DeltaTime());
    // The exact comparison works because std::max stops at 0. fastFire_ is cleared so that the
    // next frame doesn't call Boom again.
    if (fastFireProgress_ == 0) {
        fastFire_ = false;
        Boom();
    }
    progressValue = fastFireProgress_;
    SetProgressShow();
}

// Replaces the base version without calling it, so endImageEffect isn't shown and closing is left
// to Boom. With one second or less on the countdown the fuse is skipped.
void LobbyMatchSurePanel_SpringFestival::OnAccepted() {
    acceptButton->SetActive(false);
    timeText->SetActive(false);
    if (leftTime > 1)
        fastFire_ = true;
    else
        Boom();
}

void LobbyMatchSurePanel_SpringFestival::RefreshConfirmState() {
    LobbyMatchSurePanel::RefreshConfirmState();
    enterNormalButton->SetActive(acceptButton->Interactable());
    enterDisableButton->SetActive(!acceptButton->Interactable());
}

// The door opens 400 ms after the explosion and the panel closes at 1400 ms, which leaves a second
// for the door.
void LobbyMatchSurePanel_SpringFestival::Boom() {
    boomEffect->SetActive(true);
    WwiseHelper::PostUISoundEvent("ui_match_confirmover");
    doorTimer_ = Core()->Timer().AddTimer(400, bind<&LobbyMatchSurePanel_SpringFestival::OpenDoor>(this));
    CloseAfter(1400);
}

void LobbyMatchSurePanel_SpringFestival::OpenDoor() {
    if (backEffect->fxSprite()) backEffect->fxSprite()->SetVariety("OpenDoor", {});
}
}   // namespace GameUI
