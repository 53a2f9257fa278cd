/*
 * Translates what happens to the current room into lobby events, hints, sounds and user states.
 * OnEnable ties room events to handlers, which read the room through RoomMgr or Info() and either
 * notify the screens with Raise or pass a follow-up event back to the room with RaiseEvent. A seat
 * swap runs from offer to question to answer, and refusals and timeouts meet in OnSwapFailed. The
 * handlers share swapQuestion_, the text by which an open question is withdrawn. Leaving splits
 * into choosing the next screen and giving up the user states that belong to rooms.
 */
#include "lobby/rooms/room_update_view_controller.h"
#include "core/app/scene_universe.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/common_window_mgr.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "engine/text/localization.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/shop/shop_items.h"
#include "protocol/limits.h"

namespace MobaRoom {
namespace {
namespace Event = RoomEventDefine;
using GameUI::UIHelper;
using GameUI::Window;
using UIEnum::UserState;

constexpr int refusedOrTooSlow = 4;   // a code of RoomSwapFailArgs

// Names the teammates who didn't accept; opponents stay anonymous.
void ShowUnconfirmedMates() {
    const RoomInfo& last = RoomMgr::Instance().PreRoomInfo();
    const int seatIndex = last.PlayerSeatIndex();
    // A negative index means the player had no seat and must be ruled out before indexing. A
    // player who didn't accept gets no hint about the others.
    if (seatIndex < 0 || !last.SeatsInfo[seatIndex].Confirm) return;
    std::string names;
    for (const SeatInfo& seat : last.SeatsInfo) {
        const Ref<Summoner> mate = seat.Summoner();
        // The player's own seat drops out here because it is confirmed. If the missing
        // confirmations were all on the other side, names stays empty and the general hint is
        // shown.
        if (seat.Confirm || !mate || seat.Camp != last.SeatsInfo[seatIndex].Camp) continue;
        names += (names.empty() ? "" : ", ") + mate->SummonerInfo->Name;
    }
    Window::Hint(names.empty() ? "Room.NotStartMatch" : LocalText("Room.DidntAccept", names));
}

const std::string& PlayerUid() { return SummonerMgr::Instance().PlayerUid; }
void ShowMainPanel() { UIHelper::ShowPanel("LobbyMainNewPanel"); }

// Returns to the lobby's main screen, or to the one for ranked games. A player who is on another page than
// the room's, such as the shop, stays there.
void ExitRoomBackView(RoomType type) {
    const bool ranked = IsRanked(type);
    // The events up to the page check go out even if the player is on another page, since the
    // room's chat and timer end in either case.
    if (!ranked) Raise(RefloatMateEventDefine::ExitRoomClearTimer);
    Raise(LobbyEvent::LOBBY_EXIT_ROOM_CHAT);
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    // Without a focused scene there is no page to preserve, so the return goes ahead.
    if (scene && !scene->HasPage(IsRoomScreen)) return;
    Raise(ranked ? LobbyEvent::SHOW_ARENA_RANK_INFO_PANEL : Event::ROOM_EXIT_BACK_VIEW);
}
}   // namespace

// ROOM_EXIT_ROOM_RESPONSE and ROOM_BE_EXIT have two handlers each: one picks the hint and screen,
// the other, LeaveRoomStates, gives up the user states. ROOM_EXIT_BE_KICKOUT has one, so OnKicked
// must set the user state itself.
void RoomUpdateViewController::OnEnable() {
    using This = RoomUpdateViewController;
    Listen<&This::OnSeatUpdate>(Event::ROOM_POS_INFO_UPDATE);
    Listen<&This::CheckRefereeEnable>(Event::ROOM_CHECK_REFEREE_ENABLE);
    Listen<&This::OnEntered>(Event::ROOM_QUERY_ROOMINFO_FINISHED);
    Listen<&This::RefreshSeats>(Event::ROOM_RESP_LOCK_SEAT);
    Listen<&This::RefreshSeats>(Event::ROOM_SWITCH_POS);
    Listen<&This::OnSwapOffer>(Event::ROOM_REQ_SWAP_POSITION);
    Listen<&This::OnSwapResult>(Event::ROOM_RESP_SWAP_POSITION);
    Listen<&This::OnSwapFailed>(Event::ROOM_SWAP_POSITION_FAIL);
    Listen<&This::OnSwapTimeout>(Event::ROOM_SWAP_POSITION_TIMEOUT);
    Listen<&This::OnNewMaster>(Event::ROOM_SUBSTITUTION_MASTER);
    Listen<&This::OnRoomLeft>(Event::ROOM_EXIT_ROOM_RESPONSE);
    Listen<&This::OnKicked>(Event::ROOM_EXIT_BE_KICKOUT);
    Listen<&This::OnSentAway>(Event::ROOM_BE_EXIT);
    Listen<&This::LeaveRoomStates>(Event::ROOM_EXIT_ROOM_RESPONSE);
    Listen<&This::LeaveRoomStates>(Event::ROOM_BE_EXIT);
    Listen<&This::OnBackToWaiting>(Event::ROOM_GO_BACK_WAIT);
    Listen<&This::OnCountdown>(Event::ROOM_BS_COUNTDOWNTIME);
    Listen<&This::OnGameStart>(Event::ROOM_START_GAME);
    Listen<&This::OnMatchStart>(Event::ROOM_START_MATCH);
}

// The question can't be answered without the room. After a lost connection the new one asks it again.
RoomUpdateViewController::~RoomUpdateViewController() {
    // The text isn't cleared after an answer, so a non-empty one says that a question was shown at
    // some time, not that it is still open.
    if (!swapQuestion_.empty()) GameUI::CommonWindowMgr::Instance().Withdraw(swapQuestion_);
}

// ---- Seats

void RoomUpdateViewController::OnSeatUpdate(const RoomPosArgs& args) {
    // A position outside the room is logged and goes no further, so the screens don't get to see
    // it.
    if (!Info().SeatAt(args.pos)) return GameLogging::Error("The room has no seat {0}", args.pos);
    Raise(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW, args);
    Raise(RefloatMateEventDefine::ShowVoiceActorBubble, args);
    // The update may have put the player on a referee's seat, so CheckRefereeEnable has to run
    // again.
    This().RaiseEvent(Event::ROOM_CHECK_REFEREE_ENABLE);
}

// Where watching isn't supported, a player on a referee's seat leaves the room.
void RoomUpdateViewController::CheckRefereeEnable() {
    if (!Info().IsPlayerReferee() || DefineConfigMgr::SupportReferee) return;
    Window::Hint("Room.NoRefereeExit");
    // This just asks to leave. The screen changes in OnRoomLeft, once the response event arrives.
    This().RaiseEvent(Event::ROOM_Exit_ROOM_REQUEST);
}

// Sent without RoomPosArgs, unlike in OnSeatUpdate, because the change isn't tied to a single
// seat: a swap touches two.
void RoomUpdateViewController::RefreshSeats() { Raise(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW); }
void RoomUpdateViewController::OnNewMaster() { Raise(LobbyEvent::ROOM_SUBSTITUTION_MASTER_VIEW); }

// ---- Requests for the player's seat

void RoomUpdateViewController::OnEntered() {
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom()) {
        const SeatInfo* const seat = room->RoomInfo->GetSeatInfo(PlayerUid());
        // An offer can still be open when the room's data arrives, for example after a reconnect.
        // Response on the player's own seat means that SwapUid is waiting for his answer, so the
        // question is asked again.
        if (seat && seat->Swap.SwapState == SwapStates::Response) ShowSwapConfirm(seat->Swap.SwapUid);
    }
    Raise(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
}

void RoomUpdateViewController::OnSwapOffer(const RoomReqSwapArgs& args) {
    if (!RoomMgr::Instance().IsCurRoom(args.roomId)) return;
    RefreshSeats();
    // Everybody in the room refreshes the seats, but the question goes just to the player whose
    // seat is wanted.
    if (args.respRoomerUid == PlayerUid()) ShowSwapConfirm(args.reqRoomerUid);
}

void RoomUpdateViewController::ShowSwapConfirm(const std::string& roomerId) {
    const int pos = Info().SummonerSeatIndex(roomerId);
    if (pos < 0) return;
    // Seats are stored as team 1, team 2, then referees, counted from 0, while the question counts
    // from 1. With ten playing seats half is 5: position 2 becomes team 1, seat 3, and position 7
    // becomes team 2, seat 7 + 1 - 5 = 3.
    const int half = (int(Info().SeatsInfo.size()) - refereeSeats) / 2;
    const int team = pos < half ? 1 : 2, seat = pos < half ? pos + 1 : pos + 1 - half;
    using This = RoomUpdateViewController;
    // Kept in the member because Withdraw needs exactly this text to find the window later.
    swapQuestion_ = LocalText("Room.SwapRequest", team, seat);
    Window::ConfirmHint(swapQuestion_, {.okCallback = bind<&This::OnOfferAnswered>(this),
                                        .timeout = Info().SeatsInfo[pos].Swap.SwapInterval / 1000,
                                        .okStr = LocalText("Message.Agree"),
                                        .cancelStr = LocalText("Message.Refuse"),
                                        .priority = UIEnum::WindowsPriority::SwapRoomSite,
                                        .timeoutCallback = bind<&This::OnOfferTimeout>(this)});
}

void RoomUpdateViewController::OnOfferAnswered(bool isOk) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    // The room or the seat may be gone by the time the player answers; the answer is then dropped.
    // SwapUid is read now rather than when the question was shown, so the answer goes to whoever
    // the seat names at this moment.
    const SeatInfo* const seat = room ? room->RoomInfo->GetSeatInfo(PlayerUid()) : nullptr;
    if (seat)
        room->RaiseEvent(Event::ROOM_RESP_SWAP_POSITION_REQUEST,
                         RoomRespSwapArgs{room->InstanceID(), seat->Swap.SwapUid, seat->SummonerUid(), isOk});
}

// Closes the window without sending an answer; the end of the offer is reported through
// OnSwapTimeout.
void RoomUpdateViewController::OnOfferTimeout() { UIHelper::HidePanel("WindowConfirmPanel"); }

void RoomUpdateViewController::OnSwapResult(const RoomRespSwapArgs& args) {
    if (!RoomMgr::Instance().IsCurRoom(args.roomId)) return;
    // A refusal concerns the player who asked. It is passed on as a failure with code 4, so
    // OnSwapFailed shows it like other failures; an agreement needs no more than the refresh.
    if (!args.agree && args.reqRoomerUid == PlayerUid())
        This().RaiseEvent(Event::ROOM_SWAP_POSITION_FAIL, RoomSwapFailArgs{args.roomId, refusedOrTooSlow});
    RefreshSeats();
}

void RoomUpdateViewController::OnSwapTimeout(const RoomSwapTimeOutArgs& args) {
    // Request marks the seat of the player who asked, so he alone gets the failure. The test for
    // pos >= 0 matters because a player without a seat has a negative index, and -1 would
    // otherwise match -1.
    if (RoomMgr::Instance().IsCurRoom(args.roomId) && args.state == SwapStates::Request && args.pos >= 0 &&
        args.pos == Info().PlayerSeatIndex())
        This().RaiseEvent(Event::ROOM_SWAP_POSITION_FAIL, RoomSwapFailArgs{args.roomId, refusedOrTooSlow});
    RefreshSeats();
}

void RoomUpdateViewController::OnSwapFailed(const RoomSwapFailArgs& args) {
    if (!RoomMgr::Instance().IsCurRoom(args.roomId)) return;
    // Once heroes are being chosen, a late failure is no longer of interest and is dropped.
    if (UserInfoManager::Instance().UserState.Value() == UserState::Lobby_SelectHero) return;
    GameUI::CommonWindowMgr::Instance().Withdraw(swapQuestion_);
    // The code is part of the text's key, so 4 gives Room.SwapFail4. A new code needs a text of
    // its own.
    Window::Hint("Room.SwapFail" + std::to_string(args.code));
}

// ---- Towards the battle

void RoomUpdateViewController::OnMatchStart() { Raise(RefloatMateEventDefine::ShowRoomStartMatchFx); }

void RoomUpdateViewController::OnGameStart() {
    // An open offer makes no sense once heroes are chosen, so it goes before the room changes its
    // state.
    GameUI::CommonWindowMgr::Instance().Withdraw(swapQuestion_);
    WwiseHelper::PostUISoundEvent("ui_match_confirming_done");
    ShopItemManager::Instance().QueryShopStoreItemsData(GoodsType::Skin);
    This().RaiseEvent(Event::ROOM_FSM_STATE_SELECTHERO_SELECT);
}

void RoomUpdateViewController::OnCountdown() { This().RaiseEvent(Event::ROOM_FSM_STATE_SELECTHERO_READY); }

void RoomUpdateViewController::OnBackToWaiting() {
    // In other types of room the player returns to teaming without a hint.
    if (IsCustom(RoomMgr::Instance().CurRoomType())) Window::Hint("Room.NotStartGame");
    This().RaiseEvent(Event::ROOM_FSM_STATE_TEAMING);
    RefreshSeats();
}

// ---- Leaving the room

void RoomUpdateViewController::OnRoomLeft(const RoomInfoArgs& args) { ExitRoomBackView(args.type); }

// The hint for a kick by the lobby depends on the type of the previous room, while the way back
// uses the type in the event. Other reasons, and types not listed, give no hint, but the player
// leaves all the same.
void RoomUpdateViewController::OnKicked(const RoomPosArgs& args) {
    enum { ByLobby, ByMaster };
    if (args.reason == ByMaster) Window::Hint("Room.BeMasterKicked");
    if (args.reason == ByLobby) switch (RoomMgr::Instance().PreRoomInfo().Type) {
        case RoomType::Custom5V5: Window::Hint("Room.NoSelectHero"); break;
        case RoomType::Match5V5:
        case RoomType::MatchAI5V5: Window::Hint("Room.NoSureMatch"); break;
        case RoomType::Competition:
        case RoomType::CompetitionBp: Window::Hint("Room_BenchBeKickOut"); break;
        default: break;
        }
    ExitRoomBackView(args.type);
    UserInfoManager::Instance().UserState.SetValue(UserState::Lobby_Main);
}

void RoomUpdateViewController::OnSentAway(const RoomExitArgs& args) {
    using enum ExitReason;
    // The reasons differ in where the player ends up. Battle errors and missing competition
    // players lead to the main panel, timeouts and the master's exit go through ExitRoomBackView,
    // which respects an open page, and the failed match, the other server's failure and the
    // missing confirmation leave the choice of screen alone. An unlisted code opens the main panel
    // without a hint.
    switch (args.code) {
    case BS_FULL_LOAD:
    case BATTLE_LONG_TIME:
    case SEND_BS_TIMEOUT:
    case LOAD_BS_TIMEOUT:
    case LOAD_BS_FAILED: Window::Hint("Tip.BattleError"); return ShowMainPanel();
    case BATTLE_END: return GameLogging::Info("The room's battle has ended");
    case GOES_BACK_TEAM_TIMEOUT:
    case CANCEL_TEAM_TIMEOUT:
    case TEAM_TIMEOUT: Window::Hint("Room.TimeOut"); return ExitRoomBackView(args.type);
    case MATCH_FAILED:
        Window::Hint("Match.Fail");
        UIHelper::HidePanel("LobbyRoomShrinkingPanel_Match");
        return WwiseHelper::PostUISoundEvent("ui_room_notsurematch");
    case OTHER_SERVER_FAIL: return Window::Hint("Room.OtherServerFail");
    case NO_SELECT_HERO: return;
    case NO_CONFIRM_ENTER:
        ShowUnconfirmedMates();
        Raise(LobbyEvent::LOBBY_EXIT_MATCHSURE, false);
        WwiseHelper::PostUISoundEvent("ui_room_notsurematch");
        return WwiseHelper::PostUISoundEvent("ui_match_confirming_cancel");
    case MASTER_EXIT: Window::Hint("FiveArenaRank.MasterExit"); return ExitRoomBackView(args.type);
    case CP_PLAYER_NO_ENOUGH: Window::Hint("Room_CpPlayerNoEnough"); return ShowMainPanel();
    case CP_OTHER_TEAM_NO_ENOUGH: Window::Hint("Room_CpOtherTeamNoEnough"); return ShowMainPanel();
    default: ShowMainPanel();
    }
}

// Without a room the player is just in the lobby, whatever page is open.
void RoomUpdateViewController::LeaveRoomStates() {
    // If another room is already the current one, the states belong to it and must stay.
    if (RoomMgr::Instance().CurRoom()) return;
    using enum UserState;
    for (const UserState state :
         {Lobby_CustomRoom, Lobby_MatchRoom, Lobby_Matching, Lobby_SureMatch, Lobby_SelectHero, Lobby_BP})
        UserInfoManager::Instance().LeaveState(state);
}
}   // namespace MobaRoom
