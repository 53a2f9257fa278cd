/*
 * Links the search for opponents to the room's state machine. Handlers for requests only set a
 * flag and ask the lobby; the state moves on when the events for start, cancel, match found or
 * failure arrive, each of which raises a ROOM_FSM_STATE event. Two smaller controllers share the
 * file: one rebuilds the lane choices of the player's camp from the seats, the other listens for
 * the heroes banned in a fire match.
 */
#include "lobby/rooms/room_match_controller.h"
#include "base/game_time.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/recommend_way_mgr.h"

namespace MobaRoom {
namespace Event = RoomEventDefine;
using namespace GameData::RecommendWay;

void RoomMatchController::OnEnable() {
    using This = RoomMatchController;
    Listen<&This::OnMatchStart>(Event::ROOM_START_MATCH);
    Listen<&This::OnCancelRequest>(Event::ROOM_CANCEL_MATCH_REQUEST);
    Listen<&This::OnCancelAndExitRequest>(Event::ROOM_REQ_CANCEL_MATCH_AND_EXIT);
    Listen<&This::OnMatchCanceled>(Event::ROOM_CANCEL_MATCH);
    Listen<&This::OnMatchFound>(Event::ROOM_ENTER_MATCH);
    Listen<&This::OnMatchFailed>(Event::ROOM_MATCH_FAIL);
    Listen<&This::OnConfirmRequest>(Event::ROOM_MATCH_CONFIRM_REQUEST);
}

void RoomMatchController::OnMatchStart() {
    isClickCancelMatch_ = false;   // still set if the last search was canceled too late
    // AddRoom in RoomMgr copies this time to a new object for the same room, so a search that goes
    // on keeps its start.
    Info().StartMatchTime = Clocks::Client().Now();
    This().RaiseEvent(Event::ROOM_FSM_STATE_MATCHING);
}

void RoomMatchController::OnCancelRequest() {
    // Set before the request goes out, so that OnMatchCanceled can tell the player's own cancel
    // from a teammate's.
    isClickCancelMatch_ = true;
    RoomHelper::LadderCancelTeamMatch(Info().Id);
}

void RoomMatchController::OnCancelAndExitRequest() {
    isClickCancelMatch_ = true;
    RoomHelper::CancelMatchAndExit(Info().Id, Info().MaxPlayerNum);
}

void RoomMatchController::OnMatchCanceled(const RoomLifeTimeArgs& args) {
    Info().SetLifeTimeMs(args.lifeTime);
    // Reads and clears the flag in one step: after the player's own cancel it is true, so no hint
    // appears, and the next cancel by someone else finds false and shows it.
    if (!std::exchange(isClickCancelMatch_, false)) GameUI::Window::Hint("Match.TeammateExit");
    // A player who was alone has left the room, too.
    if (!RoomHelper::IsSolo()) This().RaiseEvent(Event::ROOM_FSM_STATE_TEAMING);
}

void RoomMatchController::OnMatchFound() { This().RaiseEvent(Event::ROOM_FSM_STATE_CONFIRMMATCH); }

void RoomMatchController::OnMatchFailed() {
    // The state changes first, because BackPreRoom removes the current room and marks it Invalid.
    This().RaiseEvent(Event::ROOM_FSM_STATE_IDLE);
    RoomMgr::Instance().BackPreRoom();
}

void RoomMatchController::OnConfirmRequest() { RoomHelper::LadderConfirmEnter(Info().Id); }

void RoomRecommendWayController::OnEnable() {
    Listen<&RoomRecommendWayController::OnSeatUpdate>(Event::ROOM_POS_INFO_UPDATE);
}

void RoomRecommendWayController::OnSeatUpdate() {
    RecommendWayMgr& ways = RecommendWayMgr::Instance();
    // The choices are rebuilt from nothing at each update, so a member who left or changed lanes
    // leaves no old entry behind.
    ways.ClearAllSelectWay();
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    for (const SeatInfo& seat : Info().SeatsInfo) {
        const Ref<Summoner> summoner = seat.Summoner();
        // Skips empty seats and the other camp. While the local player is unknown no seat passes,
        // and the lanes stay empty.
        if (!summoner || !player || seat.Camp != player->Camp) continue;
        const auto way = summoner->SummonerInfo->CurWay;
        if (way == decltype(way)::None) continue;
        if (RecommendWayView* const view = ways.GetWayView(way))
            view->AddSelectData({seat.SummonerUid(), summoner->SummonerInfo->HeroId()});
        else
            GameLogging::Error("Lane {0} is missing from the lane table", way);
    }
    // Raised even if no lane was added, since the clearing above may have changed what is shown.
    Raise(LobbyEvent::LOBBY_ROOM_REFRESH_RECOMMEND_WAY);
}

void RoomFireBanHeroController::OnEnable() {
    Listen<&RoomFireBanHeroController::OnRoomFireInfoSet>(Event::ROOM_FIRE_INFO_SET);
}
}   // namespace MobaRoom
