/*
 * Shows how many players have accepted a match and how much time is left. News of a confirmation
 * leads to OnRoomVmConfirmMatch, which updates the button, the count and the rows, while OnUpdate
 * moves the countdown and its ring. The button only raises an event; the screen changes when the
 * room's data does.
 */
#include "core/sound/wwise_controller.h"
#include "engine/text/localization.h"
#include "lobby/unused/rooms/events.h"
#include "lobby/unused/rooms/room_mgr.h"
#include "lobby/unused/rooms/screens/room_panels.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

using namespace GameUI;
using namespace GameRoom;

static constexpr const char* ringVariety = "pipeiqueren";
static const Ref<Room>& CurRoom() { return RoomMgr::Instance().CurRoom(); }

void LobbyConfirmMatchPanel::ConfirmListUIListItemBusiness::OnRefresh() {
    // The first confirmCount_ rows are lit: with 3, rows 0 to 2. The sound has to come before
    // SetActive, as it plays just for a row that was dark until now.
    const bool lit = Index() < panel.confirmCount_;
    if (lit && !activeImage->Active()) WwiseHelper::PostUISoundEvent("ui_marquee");
    activeImage->SetActive(lit);
    grayImage->SetActive(!lit);
}

void LobbyConfirmMatchPanel::OnInit(UIPanel&) {
    DeactivateAllFx();
    loopTurnEffect->SetActive(false);
}

void LobbyConfirmMatchPanel::OnShow() {
    Listen<&This::OnRoomVmConfirmMatch>(GameRoomEventDefine::ROOM_VM_CONFIRM_MATCH);
    confirmList->SetCount(GetTotalCount());
    OnRoomVmConfirmMatch();
    Core()->Timer().AddTimer(300, whileShown.bind<&This::OnFxTime>(this));
}

void LobbyConfirmMatchPanel::OnHide() { DeactivateAllFx(); }

int LobbyConfirmMatchPanel::GetTotalCount() {   // doesn't include a side played by the computer
    if (!CurRoom()) return 0;
    return CurRoom()->RoomInfo->Type == RoomType::MatchAI5V5 ? RoomInfo::campSeats : 2 * RoomInfo::campSeats;
}

// Needs a current room, which the caller checks. A negative seat index means that the player has
// no seat here, and the button stays disabled.
void LobbyConfirmMatchPanel::OnRefreshConfirmBtnState() {
    const RoomInfo& room = *CurRoom()->RoomInfo;
    const int seatIndex = room.PlayerSeatIndex();
    const bool confirmed = seatIndex >= 0 && room.SeatsInfo[seatIndex].ConfirmMatch;
    confirmButton->SetInteractable(seatIndex >= 0 && !confirmed);
    confirmText->SetText(LocalText(confirmed ? "LobbyMatchSurePanelWait" : "LobbyMatchSureGoGame"));
}

void LobbyConfirmMatchPanel::OnRoomVmConfirmMatch() {
    if (!CurRoom()) return;
    OnRefreshConfirmBtnState();
    // Set before the rows are refreshed, since they compare their index with it.
    confirmCount_ = CurRoom()->RoomInfo->ConfirmMatchCount();
    confirmList->RefreshAll();
    confirmNumText->SetText(LocalText("Match.AcceptCount", confirmCount_, GetTotalCount()));
}

void LobbyConfirmMatchPanel::OnConfirmBtnClick() { Raise(GameRoomEventDefine::ROOM_UI_REQ_CONFIRM_MATCH); }

void LobbyConfirmMatchPanel::OnUpdate() {
    constexpr float maxOverdueSeconds = 8;   // without news from the lobby
    if (!CurRoom()) return;
    const float left = CurRoom()->RoomInfo->LeftTime();
    if (left <= -maxOverdueSeconds) return CloseUI();
    // The limit is kept at 0 or more, because clamp needs an upper bound that isn't below the
    // lower one.
    SetProgressShow(std::clamp(left, 0.f, float(std::max(0, CurRoom()->RoomInfo->StateLifeTime()))));
}

void LobbyConfirmMatchPanel::SetProgressShow(float left) {
    constexpr float roomMaxTime = 30, progressStart = 0.12f, progressEnd = 0.88f;   // of a full ring
    timeText->SetText(std::to_string(int(left)));
    if (!loopEffect->fxSprite()) return;
    // The ring uses the part from 0.12 to 0.88: with 15 of 30 seconds left, 0.5 * 0.76 + 0.12
    // gives 0.5, and the rotation below is 180 degrees.
    const float progress = left / roomMaxTime * (progressEnd - progressStart) + progressStart;
    loopEffect->fxSprite()->SetVariety(ringVariety, progress);
    loopTurnEffect->UiRect().SetRotation({0, 0, progress * 360});
}

void LobbyConfirmMatchPanel::OnFxTime() {
    DeactivateAllFx();
    for (const auto* const effect : {&startEffect, &loopEffect}) {
        (*effect)->SetActive(true);
        (*effect)->SetNativeSize();
    }
    // A starting value; OnUpdate replaces it with the time left.
    if (loopEffect->fxSprite()) loopEffect->fxSprite()->SetVariety(ringVariety, 0.9f);
    loopTurnEffect->UiRect().SetRotation({});
}

void LobbyConfirmMatchPanel::DeactivateAllFx() {
    for (const auto* const effect : {&startEffect, &loopEffect, &endEffect}) (*effect)->SetActive(false);
}
