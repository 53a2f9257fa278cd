/*
 * Applies the events of a room to its RoomInfo. OnEnable() connects each event to a handler, and
 * OnSeatUpdate() splits the updates of a single seat further by their action. Members' choices and
 * looks are raised as events on the seated Summoner, so a member must be seated before any of them
 * can be applied. A swap of seats is recorded on both seats, each naming the other player, and has
 * to be ended on both when one of them moves or leaves. Being removed from a room has a different
 * effect on the current room than on one in the background.
 */
#include "lobby/rooms/room_info_data_controller.h"
#include "base/fatal_define.h"
#include "core/events/ui_event_manager.h"
#include "lobby/players/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/draft/lobby_bp_helper.h"

namespace MobaRoom {
namespace {
namespace Event = RoomEventDefine;
using Choosing = EventWith<SummonerConfirmArgs, Summoner>;

// Raises a member's choice as an event on that member, for the screens that show it.
bool RaiseChoice(SeatInfo& seat, Choosing event, SummonerConfirmArgs args) {
    // Null for a free seat and also for a player the client doesn't know. The choice is then
    // dropped, and the result tells the caller not to notify.
    const Ref<Summoner> summoner = seat.Summoner();
    if (summoner)
        summoner->RaiseEvent(event, args);
    else
        GameLogging::Fatal(FatalDefine::RoomInfoDataControllerNullException,
                           "Ignoring a choice for an empty seat");
    return bool(summoner);
}

void SetConfirmData(SeatInfo& seat, Choosing event, int value) {
    // The summoner exists here, because RaiseChoice() has just succeeded.
    if (RaiseChoice(seat, event, {.value = value})) seat.Summoner()->SummonerViewNotifier.Notify();
}

void SetConfirmData(SeatInfo& seat, Choosing event, const std::string& text) {
    // Doesn't notify by itself; texts arrive through OnSeatUpdate(), which notifies once at its
    // end.
    RaiseChoice(seat, event, {.strValue = text});
}

// An event with its value. The type held by the variant decides which SetConfirmData() overload
// handles it.
struct Change {
    Choosing event;
    std::variant<int, std::string> value;
};

std::vector<Change> ChoicesOf(const SummonerInfo& info) {
    // The hero isn't among these, because SetHero() raises it separately and first.
    return {{SummonerEventDefine::SUMMONER_SET_SKINID, info.SkinId()},
            {SummonerEventDefine::SUMMONER_SET_RUNEPAGEID, info.RunePageId()},
            {SummonerEventDefine::SUMMONER_SET_RUNEPAGENAME, info.RunePageName},
            {SummonerEventDefine::SUMMONER_SET_GENIUSSKILLID, info.GeniusSkillId},
            {SummonerEventDefine::SUMMONER_SET_PETID, info.PetId},
            {SummonerEventDefine::SUMMONER_SET_WAY, int(info.CurWay)}};
}

std::vector<Change> LooksOf(const SummonerInfo& info) {
    return {{SummonerEventDefine::SUMMONER_LEVEL, info.Level},
            {SummonerEventDefine::SUMMONER_NAME, info.Name},
            {SummonerEventDefine::SUMMONER_VIPLEV, info.VipLevel},
            {SummonerEventDefine::SUMMONER_LOOKFACE, info.LookFace},
            {SummonerEventDefine::SUMMONER_HEADFRAME, info.HeadBox}};
}

// Unlike the choices, these fields are written directly and raise no event. A level of 0 leaves
// all three as they are, so a partial update can't erase the score.
void SetLadder(const SeatInfo& seat, const SummonerInfo& newInfo) {
    const Ref<Summoner> summoner = seat.Summoner();
    if (!summoner || newInfo.LadderLevel == 0) return;   // the lobby hasn't sent it
    SummonerInfo& info = *summoner->SummonerInfo;
    info.Score = newInfo.Score;
    info.LadderLevel = newInfo.LadderLevel;
    info.LadderStatusFlag = newInfo.LadderStatusFlag;
}

enum Values { All, OnlySet };   // OnlySet: the others haven't changed

void SetConfirmData(SeatInfo& seat, const std::vector<Change>& changes, Values values) {
    for (const auto& [event, value] : changes)
        std::visit(
            [&, id = event](const auto& v) {
                // With OnlySet, 0 and empty texts are skipped. If only the pet is 4 and all else
                // is empty, just SUMMONER_SET_PETID is raised. A choice can therefore be reset to
                // 0 only with All.
                if (values == All || v != std::decay_t<decltype(v)>()) SetConfirmData(seat, id, v);
            },
            value);
}

void SetHero(SeatInfo& seat, const SummonerInfo& info) {
    SetConfirmData(seat, SummonerEventDefine::SUMMONER_SET_HEROID, info.HeroId());
    // All also passes on zeros and empty texts, so that no choice made for the previous hero
    // remains.
    SetConfirmData(seat, ChoicesOf(info), All);
}

// The player may catch another mate immediately.
void ClearRefloatTimes() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (player) player->SummonerInfo->StartRefloatTime = player->SummonerInfo->StartWaitRefloatTime = 0;
}

// Whether the player of this client sits here; false for a free seat.
bool IsLocal(const SeatInfo& seat) {
    const Ref<Summoner> summoner = seat.Summoner();
    return summoner && summoner->IsPlayer();
}
}   // namespace

void RoomInfoDataController::OnEnable() {
    using This = RoomInfoDataController;
    Listen<&This::OnSeatUpdate>(Event::ROOM_POS_INFO_UPDATE);
    Listen<&This::OnSeatLock>(Event::ROOM_RESP_LOCK_SEAT);
    Listen<&This::OnSeatChange>(Event::ROOM_SWITCH_POS);
    Listen<&This::OnSwapOffer>(Event::ROOM_REQ_SWAP_POSITION);
    Listen<&This::OnSwapResult>(Event::ROOM_RESP_SWAP_POSITION);
    Listen<&This::OnSwapTimeout>(Event::ROOM_SWAP_POSITION_TIMEOUT);
    Listen<&This::OnNewMaster>(Event::ROOM_SUBSTITUTION_MASTER);
    Listen<&This::OnRoomLeft>(Event::ROOM_EXIT_ROOM_RESPONSE);
    Listen<&This::OnKicked>(Event::ROOM_EXIT_BE_KICKOUT);
    Listen<&This::OnSentAway>(Event::ROOM_BE_EXIT);
    Listen<&This::OnBackToWaiting>(Event::ROOM_GO_BACK_WAIT);
    Listen<&This::OnInvitingAllowed>(Event::ROOM_OPEN_INVITE_MISSION_RESPONSE);
    Listen<&This::OnLifeTime>(Event::ROOM_SET_LIFE_TIME);
    Listen<&This::OnConfirmed>(Event::ROOM_CONFIRM_ENTER);
    Listen<&This::OnGameStart>(Event::ROOM_START_GAME);
    Listen<&This::OnRolledHeroes>(Event::ROOM_ROLLHERO);
}

// ---- Seats

void RoomInfoDataController::OnSeatUpdate(const RoomPosArgs& args) {
    SeatInfo* const seat = Info().SeatAt(args.pos);
    // The position comes with the event, so one outside the room is logged and ignored.
    if (!seat) return GameLogging::Error("The room has no seat {0}", args.pos);
    switch (args.roomAction) {
    case RoomAction::Enter: OnMemberEnter(*seat, args); break;
    case RoomAction::SelectAI:
        // The computer player must be seated first, otherwise SetHero() would find no summoner and
        // its choices would be dropped.
        OnMemberEnter(*seat, args);
        SetHero(*seat, *args.summonerInfo);
        break;
    case RoomAction::Exit:
    case RoomAction::KickOut: OnMemberLeave(*seat, args.roomAction); break;
    case RoomAction::SelectHero: SetHero(*seat, *args.summonerInfo); break;
    // One flag serves for confirming both the match and the hero, so it has to be cleared between
    // the two.
    case RoomAction::ConfirmHero:
    case RoomAction::ConfirmMatch: seat->Confirm = true; break;
    // The message may hold just one changed value, with the others left at 0.
    case RoomAction::ConfirmSelectData: SetConfirmData(*seat, ChoicesOf(*args.summonerInfo), OnlySet); break;
    case RoomAction::SummonerInfo:
        SetConfirmData(*seat, LooksOf(*args.summonerInfo), OnlySet);
        SetLadder(*seat, *args.summonerInfo);
        break;
    case RoomAction::DeselectHero: seat->Confirm = false; break;
    default: break;
    }
    // After a member has left, the seat has no summoner and nobody is notified.
    if (const Ref<Summoner> summoner = seat->Summoner()) summoner->SummonerViewNotifier.Notify();
}

void RoomInfoDataController::OnMemberEnter(SeatInfo& seat, const RoomPosArgs& args) {
    // The summoner is created before it is seated, because SetSummonerUid() looks it up to give it
    // the seat's camp.
    const Ref<Summoner> summoner =
        SummonerCreator::CreateRoomSummoner(args.summonerInfo, args.summonerBpInfo.get());
    // ResetDefaultSeatInfoReady() depends on this to tell computer players from real ones.
    summoner->SummonerType = args.summonerType;
    seat.SetSummonerUid(summoner->InstanceID());
    // The member may enter in the middle of a swap. Its countdown then starts now, with the time
    // given in the event.
    switch (args.swapPosState) {
    case SwapStates::Normal: seat.SwapCancel(); break;
    case SwapStates::Request:
    case SwapStates::Response:
        seat.StartSwap(args.swapPosState, args.spCountDownTime, args.spRoomerId);
        break;
    }
    // Only the arrival of somebody else resets the waiting times, not the player's own.
    if (!summoner->IsPlayer()) ClearRefloatTimes();
}

void RoomInfoDataController::OnMemberLeave(SeatInfo& seat, RoomAction action) {
    // In later states the inviter's mark is left alone.
    if (Info().States == RoomStates::Idle || Info().States == RoomStates::Teaming)
        SetConfirmData(seat, SummonerEventDefine::SUMMONER_INVITER_PRI, 0);
    // Comes before the return below, so that a swap is ended even if the client doesn't know the
    // member.
    CheckSwapPosition(seat, action);
    const Ref<Summoner> summoner = seat.Summoner();
    if (!summoner) return;
    const std::string& catcher = summoner->SummonerInfo->CatchUid;
    // The player had caught the member who is leaving. Without the check for an empty uid, a
    // member caught by nobody would match a player whose uid isn't set.
    if (!catcher.empty() && catcher == SummonerMgr::Instance().PlayerUid) ClearRefloatTimes();
    // Must come before the seat is freed, since it needs the uid of the leaving member to release
    // those whom that member caught.
    Info().ClearSummonerCatcher(seat.SummonerUid());
    seat.SetSummonerUid("");
}

void RoomInfoDataController::OnSeatLock(const RoomLockSeatArgs& args) {
    if (SeatInfo* const seat = Info().SeatAt(args.pos))
        seat->IsLock = seat->Camp == Camp::Referee && !args.open;
}

void RoomInfoDataController::OnSeatChange(const RoomSwapArgs& args) {
    SeatInfo *const from = Info().SeatAt(args.originPos), *const to = Info().SeatAt(args.newPos);
    // The move is ignored unless the new seat is free and the client knows the player. This also
    // covers a move to the same seat.
    if (!from || !to || !to->SummonerUid().empty() || !from->Summoner()) return;
    // The new seat is filled before the old one is emptied, because the uid is read from the old
    // one. With 5 seats per camp, moving from seat 2 to seat 6 also takes the player into camp B.
    to->SetSummonerUid(from->SummonerUid());
    to->Swap = std::exchange(from->Swap, {});
    to->Readystate = std::exchange(from->Readystate, false);
    from->SetSummonerUid("");
    // Runs on the new seat, after the swap has been carried over. On the old one, now empty, the
    // player wouldn't be recognised and would get no message.
    CheckSwapPosition(*to, RoomAction::SwitchPos);
}

// ---- Swapping seats

// One of the two players has left, or has taken another seat.
void RoomInfoDataController::CheckSwapPosition(SeatInfo& seat, RoomAction action) {
    // Listeners receive these as plain numbers, 1 to 3, so the order must not change.
    enum { None, SelfMoved, PartnerMoved, PartnerLeft };
    if (seat.Swap.SwapState == SwapStates::Normal) return;
    int code = None;
    // The partner may have no seat any more; then only this seat's swap is ended.
    if (SeatInfo* const partner = Info().GetSeatInfo(seat.Swap.SwapUid)) {
        partner->SwapCancel();
        // The code is told from the local player's view: here that player is the one still
        // waiting, so it is the other who moved or left.
        if (IsLocal(*partner)) code = action == RoomAction::SwitchPos ? PartnerMoved : PartnerLeft;
    }
    seat.SwapCancel();
    if (IsLocal(seat) && action == RoomAction::SwitchPos) code = SelfMoved;
    // Members who take no part in the swap get no event, and neither does a player who ends it by
    // leaving.
    if (code != None) This().RaiseEvent(Event::ROOM_SWAP_POSITION_FAIL, RoomSwapFailArgs{Info().Id, code});
}

void RoomInfoDataController::OnSwapOffer(const RoomReqSwapArgs& args) {
    if (!RoomMgr::Instance().IsCurRoom(args.roomId)) return;
    // Each seat stores the uid of the other player, by which CheckSwapPosition() later finds the
    // partner. The requester waits for an answer, and the responder has to give one.
    if (SeatInfo* const requester = Info().GetSeatInfo(args.reqRoomerUid))
        requester->StartSwap(SwapStates::Request, args.swapInterval, args.respRoomerUid);
    if (SeatInfo* const responder = Info().GetSeatInfo(args.respRoomerUid))
        responder->StartSwap(SwapStates::Response, args.swapInterval, args.reqRoomerUid);
}

void RoomInfoDataController::OnSwapResult(const RoomRespSwapArgs& args) {
    if (!RoomMgr::Instance().IsCurRoom(args.roomId)) return;
    // Both seats are looked up before anything changes. After the first assignment below, the
    // responder's uid would be in two seats and a search could find the wrong one.
    SeatInfo* const responder = Info().GetSeatInfo(args.respRoomerUid);
    SeatInfo* const requester = Info().GetSeatInfo(args.reqRoomerUid);
    // With 5 seats per camp, players in seats 1 and 7 trade uids and so also trade camps. If one
    // of them is gone, nobody moves.
    if (args.agree && requester && responder) {
        requester->SetSummonerUid(args.respRoomerUid);
        responder->SetSummonerUid(args.reqRoomerUid);
    }
    // The swap ends on a refusal too, and for whichever of the two still has a seat.
    for (SeatInfo* const seat : {requester, responder})
        if (seat) seat->SwapCancel();
}

void RoomInfoDataController::OnSwapTimeout(const RoomSwapTimeOutArgs& args) {
    if (!RoomMgr::Instance().IsCurRoom(args.roomId)) return;
    if (SeatInfo* const seat = Info().SeatAt(args.pos)) seat->SwapCancel();
}

// ---- The room

void RoomInfoDataController::OnNewMaster(const RoomMasterArgs& args) {
    // The master is set first, because the reset compares each seat with it. A real player who was
    // master before is no longer ready afterwards.
    Info().SetMasterUid(args.masterUid);
    Info().ResetDefaultSeatInfoReady();
}

void RoomInfoDataController::OnInvitingAllowed() {
    // The event doesn't name the player, so the uid is taken from the stored request and emptied,
    // to be used for one answer only.
    const std::string uid = std::exchange(This().uid, {});
    if (const Ref<Summoner> summoner = SummonerMgr::Instance().GetSummoner(uid))
        summoner->SummonerInfo->InvitePermission = true;
}

void RoomInfoDataController::OnRoomLeft() {
    // The choices of lanes are kept in a shared manager, so they are cleared before the previous
    // room takes over.
    Info().ClearConfirm();
    RoomMgr::Instance().BackPreRoom();
}

void RoomInfoDataController::OnKicked(const RoomPosArgs& args) {
    Leave(args.roomId, InvalidReason::BeKicked, args.reason);
}

void RoomInfoDataController::OnSentAway(const RoomExitArgs& args) {
    Leave(args.roomId, InvalidReason::BeExit, int(args.code));
}

// The player leaves a room in the background when it becomes the current one.
void RoomInfoDataController::Leave(std::int64_t roomId, InvalidReason reason, int code) {
    RoomMgr& rooms = RoomMgr::Instance();
    if (rooms.IsCurRoom(roomId)) {
        // The current room is removed at once and another takes its place, so no reason is stored.
        rooms.RemoveRoom(roomId);
        rooms.SetLastIndexToCurRoom();
        return Info().ClearConfirm();
    }
    // A room in the background stays in the list, marked as invalid. The reason is stored with the
    // code, because the code is read as a kick's reason or an ExitReason depending on it.
    Info().States = RoomStates::Invalid;
    Info().InvalidReason = reason;
    Info().InvalidCode = code;
}

void RoomInfoDataController::OnBackToWaiting(const RoomLifeTimeArgs& args) {
    // The room may be in the background, so it becomes the current one before its old choices are
    // cleared.
    RoomMgr::Instance().SetCurRoom(args.roomId);
    Info().ClearConfirm();
}

void RoomInfoDataController::OnConfirmed(const RoomPosArgs& args) {
    // Sets the same flag as ConfirmMatch in OnSeatUpdate(), so receiving both does no harm.
    if (SeatInfo* const seat = Info().SeatAt(args.pos)) seat->Confirm = true;
}

void RoomInfoDataController::OnGameStart() {
    LobbyBPHelper::ClearBPData();
    // Only confirmations are cleared; seats and choices remain.
    Info().ClearEnter();
}

// The player gets three heroes to choose from; any further one replaces the last.
void RoomInfoDataController::OnRolledHeroes(const RoomRollHeroArgs& args) {
    constexpr std::size_t maxOffered = 3;
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player()) {
        // This is the player's stored list, so heroes add up over several events. With 11 and 12
        // already there, an event with 13 and 14 first adds 13 and then replaces it, leaving 11,
        // 12 and 14.
        std::vector<int>& heros = player->SummonerInfo->RollHeroes();
        for (const int hero : args.heroIds)
            if (heros.size() < maxOffered)
                heros.push_back(hero);
            else
                heros[maxOffered - 1] = hero;
    }
    ::Raise(LobbyEvent::ROOM_REFRESH_ROLLHERO);
}
}   // namespace MobaRoom
