/*
 * Shows a tournament room before its match: both teams, a countdown, and the seats of the player's
 * own team. Seats are numbered through the whole room, and rows turn their index into such a
 * number with RealPos. Touches on a row go to the panel's Press, Drag, Enter and Drop, which share
 * pressedSeat_, over_ and dragging_. A finished drag raises an event on the room instead of
 * changing seats here, and events about positions lead back to RefreshView.
 */
#include "lobby/rooms/screens/lobby_arena_competition_room_panel.h"
#include "core/panels/panel_classes.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/ui_root.h"
#include "lobby/common/top_bar.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/screens/lobby_arena_base_room_panel.h"
#include "lobby/rooms/screens/lobby_arena_cp_custom_room_panel.h"
#include "lobby/rooms/screens/seat_actions.h"
#include "lobby/teams/team_requests.h"
#include "protocol/limits.h"

namespace GameUI {
using namespace MobaRoom;

namespace {
// A camp's substitutes count as part of its block of seats, which is why RealPos shifts by
// seatsPerTeam and not by seatsPerCamp.
constexpr int seatsPerTeam = seatsPerCamp + substitutesPerCamp, totalSeats = 2 * seatsPerTeam + refereeSeats;

bool MayArrange() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    return player && (player->SummonerInfo->CpTitle == TeamMemberStatus::Captain ||
                      player->SummonerInfo->CpTitle == TeamMemberStatus::ViceCaptain);
}
}   // namespace

void LobbyArenaCompetitionRoomPanel::OnInit(UIPanel& panel) {
    UINavigation::AddTo(panel, "Title.CompetitionRoom", bind<&This::OnClickExitRoom>(this), "NavigationBar");
    ShowRoomParts(*this, {{"LobbyMiniRoomChatPanel", "MiniRoomChatPanel"},
                          {"LobbyRoomSpeedyChatPanel", "SpeedyChatPanel"},
                          {"LobbyRoomTeamMemberPanel", "BattleTeamArea"}});
}

void LobbyArenaCompetitionRoomPanel::OnShow() {
    // Starting from the current second keeps the effect from playing at once: opened with 4
    // seconds left, it first plays at 3.
    lastTime_ = LeftTime();
    closeSpeedyButton->SetActive(false);
    dragItem->SetActive(false);
    RefreshView();
    Listen<&This::OnRefreshSpeedyView>(LobbyEvent::REFRESH_ROOM_SPEEDY_VIEW);
    Listen<&This::RefreshView>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW,
                               RoomEventDefine::ROOM_ADJUST_POSITION_REFRESH,
                               RoomEventDefine::ROOM_ADJUST_POSITION_ERROR_REFRESH);
}

void LobbyArenaCompetitionRoomPanel::OnHide() {
    // Hiding can cut off a touch before its release. A pressedSeat_ left over from it would make
    // Press refuse every later touch.
    StopDragging();
    over_ = -1;
    countDownEffect->Stop();
}

int LobbyArenaCompetitionRoomPanel::LeftTime() {
    const Ref<Room> room = CurRoom();
    return room && room->RoomInfo->CpInfo ? room->RoomInfo->CpInfo->CpRoomTime.LeftTime() : -1;
}

void LobbyArenaCompetitionRoomPanel::OnUpdate() {
    const int left = LeftTime();
    if (left < 0) return;
    countdownText->SetText(LobbyTimerFormat::SetClockFormatMS(left) + LocalText("CompetitionRoomTimeDes"));
    // This runs on each update, but the effect plays once per second from 5 down to 1. With
    // lastTime_ at 6 and left at 5 it plays and stores 5; further updates at 5 give a difference
    // of 0 and return, until left is 4.
    if (left < 1 || left > 5 || lastTime_ - left < 1) return;
    lastTime_ = left;
    countDownEffect->Stop();
    countDownEffect->Play(left + 1050);
}

bool LobbyArenaCompetitionRoomPanel::IsRed() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    // A camp other than CampA counts as red, and a player who isn't known yet counts as blue.
    return player && player->Camp != Camp::CampA;
}

void LobbyArenaCompetitionRoomPanel::RefreshView() {
    const Ref<Room> room = CurRoom();
    if (!room) return;
    ownBlue->SetActive(!IsRed());
    ownRed->SetActive(IsRed());
    if (room->RoomInfo->CpInfo) SetTeamInfo(*room->RoomInfo->CpInfo);
    // The rows are set only when the seat data has its full size, referees included; with another
    // size the list stays as it was.
    if (room->RoomInfo->SeatsInfo.size() == totalSeats) competitionSeatList->SetCount(seatsPerTeam);
}

void LobbyArenaCompetitionRoomPanel::SetTeamInfo(const CpRoomInfo& tournament) {
    if (const auto* const session = BattleTeamDataMgr::Instance().GetSessionData(tournament.CpStep))
        titleText->SetText(session->SpecialName());
    ShowTeam(tournament.BlueTeam(), *blueNameText, *blueFlag);
    ShowTeam(tournament.RedTeam(), *redNameText, *redFlag);
}

void LobbyArenaCompetitionRoomPanel::QueryTeam(const CpRoomTeamInfo* team) {
    // The player's own team is left out, so a click on it sends no query.
    if (team && team->TeamId != BattleTeamDataMgr::Instance().TeamID())
        BattleTeamMsgMgr::SendQueryOtherBattleTeamDataToServer(team->TeamId);
}

void LobbyArenaCompetitionRoomPanel::OnBlueTeamBtnInteraction() {
    if (const Ref<Room> room = CurRoom(); room && room->RoomInfo->CpInfo)
        QueryTeam(room->RoomInfo->CpInfo->BlueTeam());
}

void LobbyArenaCompetitionRoomPanel::OnRedTeamBtnInteraction() {
    if (const Ref<Room> room = CurRoom(); room && room->RoomInfo->CpInfo)
        QueryTeam(room->RoomInfo->CpInfo->RedTeam());
}

void LobbyArenaCompetitionRoomPanel::OnClickExitRoom() {
    Raise(RoomEventDefine::ROOM_REQUEST_EXIT_TEAMING_ROOM);
}

void LobbyArenaCompetitionRoomPanel::OnCloseSpeedyBtnClick() { Raise(LobbyEvent::REFRESH_ROOM_SPEEDY_VIEW); }

// ---- Dragging

void LobbyArenaCompetitionRoomPanel::Press(int seat) {
    // The first touch wins: a second finger is ignored until StopDragging has reset pressedSeat_.
    if (pressedSeat_ >= 0) return;
    pressedSeat_ = seat;
    over_ = -1;
    // Rows depend on pressedSeat_: this refresh lets empty seats take the drop and disables the
    // switch buttons during the touch.
    competitionSeatList->RefreshAll();
}

void LobbyArenaCompetitionRoomPanel::Drag(int seat, const Gesture& finger) {
    if (pressedSeat_ < 0 || pressedSeat_ != seat) return;
    const Ref<Room> room = CurRoom();
    const SeatInfo* const from = room ? room->RoomInfo->SeatAt(seat) : nullptr;
    const Ref<Summoner> player = from ? from->Summoner() : nullptr;
    // The room can change during a drag. If it is gone or the member has left the seat, there is
    // nothing to move and the drag ends.
    if (!player) return StopDragging();
    if (const auto point =
            ScreenPointToLocal(dragArea->rectTransform(), finger.position, UIRoot::Instance().Camera()))
        dragItem->UiRect().SetPositionLocal({point->x, point->y, 0});
    // The first movement sets dragging_ and goes on to show the head and redraw the rows; later
    // ones only move the item. A touch without movement thus never shows it.
    if (std::exchange(dragging_, true)) return;
    PlayerRow::ShowHead(*headIcon, *headFrame, player->SummonerInfo->Look());
    dragItem->SetActive(true);
    competitionSeatList->RefreshAll();
}

void LobbyArenaCompetitionRoomPanel::Enter(int seat) {
    if (dragging_) over_ = seat;
}

void LobbyArenaCompetitionRoomPanel::Drop() {
    // Both the seats and the decision are taken before StopDragging, which resets pressedSeat_ and
    // dragging_. Pressed at 2 and released over 4, the room gets fromPos 2 and toPos 4; released
    // over 2, it gets nothing.
    const int from = pressedSeat_, to = over_;
    const bool changesSeat = dragging_ && to >= 0 && from != to;
    StopDragging();
    const Ref<Room> room = CurRoom();
    if (!changesSeat || !room) return;
    room->RaiseEvent(RoomEventDefine::ROOM_ADJUST_POSITION, RoomAdjustPosArgs{.fromPos = from, .toPos = to});
}

// Also fine to call when nothing is dragged, as OnHide does. over_ keeps its value here and is
// reset by the next Press.
void LobbyArenaCompetitionRoomPanel::StopDragging() {
    pressedSeat_ = -1;
    dragging_ = false;
    dragItem->SetActive(false);
    competitionSeatList->RefreshAll();
}

// ---- A seat

void LobbyArenaCompetitionRoomPanel::LobbyArenaCompetitionRoomIndexListItemBusiness::OnInit() {
    gesture->onTouchDown.Add(bind<&This::OnTouchDown>(this));
    gesture->onTouchDrag.Add(bind<&This::OnTouchDrag>(this));
    gesture->onTouchDragIn.Add(bind<&This::OnTouchDragIn>(this));
    gesture->onTouchUp.Add(bind<&This::OnTouchUp>(this));
}

int LobbyArenaCompetitionRoomPanel::LobbyArenaCompetitionRoomIndexListItemBusiness::RealPos() const {
    // Row 2 is seat 2 for a blue player and seat seatsPerTeam + 2 for a red one.
    return Index() + (IsRed() ? seatsPerTeam : 0);
}

void LobbyArenaCompetitionRoomPanel::LobbyArenaCompetitionRoomIndexListItemBusiness::OnRefresh() {
    const Ref<Room> room = CurRoom();
    const SeatInfo* const seat = room ? room->RoomInfo->SeatAt(RealPos()) : nullptr;
    if (!seat) return;
    const Ref<Summoner> player = seat->Summoner();
    const bool isSeatPressed = panel.pressedSeat_ >= 0;   // a member, who can be dropped on any seat
    // An occupied seat can start a drag, while an empty one takes touches only as long as a seat
    // is pressed. For players who may not arrange seats, the gesture is off on both.
    gesture->SetActive(MayArrange() && (player || isSeatPressed));
    switchButton->SetInteractable(!isSeatPressed);
    // The seat that the member is dragged from shows dragBar in place of hasBar. It doesn't turn
    // into an empty seat, because emptyBar depends on the player alone.
    const bool dragged = player && panel.dragging_ && panel.pressedSeat_ == RealPos();
    hasBar->SetActive(player && !dragged);
    dragBar->SetActive(dragged);
    emptyBar->SetActive(!player);
    // Index() and not RealPos() is compared here, since the limit applies within a team; a red
    // team's first seat would otherwise read as a substitute's.
    emptyText->SetText(LocalText(Index() < seatsPerCamp ? "UI.Room.SitHere" : "UI.Room.Substitute"));
    if (!player) return;
    SeatActions::ShowPlayer(*player, *headIcon, *headFrame, *nameBar);
    levelText->SetText(Index() < seatsPerCamp ? std::to_string(player->SummonerInfo->Level)
                                              : LocalText("UI.Room.Substitute"));
    captainFlag->SetActive(player->SummonerInfo->CpTitle == TeamMemberStatus::Captain);
    viceCaptainFlag->SetActive(player->SummonerInfo->CpTitle == TeamMemberStatus::ViceCaptain);
}

void LobbyArenaCompetitionRoomPanel::LobbyArenaCompetitionRoomIndexListItemBusiness::OnSwitchBtnClick() {
    SeatActions::MoveTo(RealPos());
}
}   // namespace GameUI
