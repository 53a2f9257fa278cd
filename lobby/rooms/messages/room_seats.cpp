/*
 * Passes changes on a room's seats to the room as events. OnSeat does the largest part: it fills a
 * fresh SummonerInfo from the push, according to the action, and raises it as a single
 * ROOM_POS_INFO_UPDATE. SetChoices and SetProfile help it to tell fields that the push carries
 * from those it lacks. The other handlers forward requests and answers about swaps, moves between
 * seats and the locking of judge seats, and leave it to the room's listeners to carry them out.
 */
#include "engine/text/localization.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/messages/room_member.h"
#include "lobby/rooms/messages/room_messages.h"
#include "lobby/select/draft/events.h"
#include "protocol/messages/room_pushes.h"

// Seats: the lobby notifies all members of a room when something changes on one.
namespace {
using namespace GameMsg;
using namespace MobaRoom;
using Push = PushRoomPosInfoUpdate;

// The member's choices for the battle. `all`: fields that the push lacks are reset.
void SetChoices(SummonerInfo& info, const Push& push, bool all) {
    // Suppose a push carries just a pet. With `all` false, PetId is written and the other four
    // fields keep what `info` held before; with `all` true, those four are overwritten too.
    if (all || push.HasRunePageId) info.RunePageNotifier.SetValue(push.RunePageId);
    if (all || push.HasRunePageName) info.RunePageName = ToldText(*push.RunePageName);
    if (all || push.HasGeniusSkillId) info.GeniusSkillId = push.GeniusSkillId;
    if (all || push.HasPetId) info.PetId = push.PetId;
    if (all || push.HasWay) info.CurWay = GameData::Item::RecommendWayType(push.Way);
}

// The member's profile has changed.
void SetProfile(SummonerInfo& info, const Push& push, const SeatInfo* seat) {
    if (push.HasLevel) info.Level = push.Level;
    if (push.HasName) info.Name = *push.Name;
    if (push.HasVipLev) info.VipLevel = push.VipLev;
    if (push.HasHeadFrame) info.HeadBox = push.HeadFrame;
    // Unlike its neighbours this has no check of its own, so a profile push always sets it to what
    // HeadId makes of the push.
    info.LookFace = HeadId(push);
    // Sex and Auth belong to the SocietyInfo of the person on the seat, found by uid. An empty or
    // missing seat has nobody to give them to, and a push with neither field needs no SocietyInfo
    // at all.
    if (!seat || seat->SummonerUid().empty() || !(push.HasSex || push.HasAuth)) return;
    const Ref<SocietyInfo> society = SocietyHelp::CreateSociety(seat->SummonerUid());
    if (push.HasSex) society->Nameplate.Sex = SexType(push.Sex);
    if (push.HasAuth) society->Type = SocietyType(push.Auth);
}

void OnSeat(PushRoomPosInfoUpdate& push) {
    // The draft's listeners get every push, including swaps and those for rooms that are unknown
    // here, so this comes before the lookup.
    Raise(LobbyBPEventDefine::PUSH_RoomPosInfoUpdate, &push);
    const auto room = RoomMgr::Instance().GetRoom(push.RoomId);
    const RoomAction action = push.Action;
    if (action == RoomAction::SwitchPos) {
        // A swap concerns two positions and no member's data, so it ends here, before the
        // arguments below are built.
        if (room)
            room->RaiseEvent(RoomEventDefine::ROOM_SWITCH_POS, RoomSwapArgs{push.Pos, push.CurrentSeat});
        return;
    }

    // Null if the room is unknown or SeatAt finds nothing at that position; both uses below allow
    // for that.
    SeatInfo* const seat = room ? room->RoomInfo->SeatAt(push.Pos) : nullptr;
    RoomPosArgs args{.roomId = push.RoomId,
                     .pos = push.Pos,
                     .roomAction = action,
                     .summonerInfo = make<SummonerInfo>(),
                     .summonerBpInfo = make<SummonerBPInfo>()};
    SummonerInfo& info = *args.summonerInfo;
    // The member's full data comes first, and the action's case below then refines it. For
    // SelectAI, for instance, DescribeComputer runs after ReadMember and has the last word.
    if (push.HasRoomer) {
        ReadMember(info, push.Roomer);
        info.Headgear = push.Roomer.Headgear;
        SetChoices(info, push, true);
        args.summonerBpInfo->OftenUseHeroes = push.Roomer.OftenUseHero;
    }
    switch (action) {
    case RoomAction::SelectAI:
        DescribeComputer(info);
        args.summonerType = SummonerType::AI;
        break;
    case RoomAction::SelectHero:
        info.HeroIDNotifier.SetValue(push.HeroId);
        info.HeroSkinIDNotifier.SetValue(push.SkinId);
        SetChoices(info, push, true);
        args.summonerBpInfo->WantPickHero.SetValue(push.Roomer.AdvanceHeroId);
        break;
    // The one action that passes false to SetChoices: a confirmation changes no more than the
    // fields it carries, and the skin follows the same rule.
    case RoomAction::ConfirmSelectData:
        if (push.HasSkinId) info.HeroSkinIDNotifier.SetValue(push.SkinId);
        SetChoices(info, push, false);
        break;
    case RoomAction::SummonerInfo: SetProfile(info, push, seat); break;
    default: break;
    }
    if (!room) return;
    // Stored before the event, so that listeners who look at the seat find the new ready state.
    if (push.HasRoomer && seat) seat->Readystate = push.Roomer.Readystate;
    room->RaiseEvent(RoomEventDefine::ROOM_POS_INFO_UPDATE, args);
}

// Used for swap requests and answers. OnMoved and OnJudgeSeat skip an unknown room without a log
// line.
void ReportUnknownRoom(std::int64_t room) {
    GameLogging::Error("The lobby sent an update of unknown room {0}", room);
}

void OnSwapAsked(const PushRoomReqSwapPostion& push) {
    const auto room = RoomMgr::Instance().GetRoom(push.RoomId);
    if (!room) return ReportUnknownRoom(push.RoomId);
    // Requests from referees to swap seats with the player are ignored.
    const SeatInfo* const seat = room->RoomInfo->GetSeatInfo(*push.RoomerId);
    // All three conditions are needed: a referee's request to another member still gets through,
    // and so does one from somebody for whom no seat is found.
    if (seat && seat->Camp == Camp::Referee && *push.TargetRoomerId == SummonerMgr::Instance().PlayerUid)
        return;
    room->RaiseEvent(
        RoomEventDefine::ROOM_REQ_SWAP_POSITION,
        RoomReqSwapArgs{push.RoomId, *push.RoomerId, *push.TargetRoomerId, push.SpCountDownTime});
}

void OnSwapAnswered(const PushRoomRespSwapPostion& push) {
    if (const auto room = RoomMgr::Instance().GetRoom(push.RoomId))
        room->RaiseEvent(RoomEventDefine::ROOM_RESP_SWAP_POSITION,
                         RoomRespSwapArgs{push.RoomId, *push.RoomerId, *push.TargetRoomerId, push.Agree});
    else
        ReportUnknownRoom(push.RoomId);
}

void OnMoved(const PushRoomSwapPos& push) {
    if (const auto room = RoomMgr::Instance().GetRoom(push.RoomId))
        room->RaiseEvent(RoomEventDefine::ROOM_ADJUST_POSITION_PUSH,
                         RoomAdjustPosArgs{push.FromPos, push.ToPos});
}

void OnJudgeSeat(const PushRoomSwitchJudgeSeat& push) {
    const auto room = RoomMgr::Instance().CurRoom();
    // The push counts for the current room alone; another room is skipped even if RoomMgr knows
    // it. IsOpenSeat is a number, and every value but 0 means open.
    if (room && room->RoomInfo->Id == push.RoomId)
        room->RaiseEvent(RoomEventDefine::ROOM_RESP_LOCK_SEAT,
                         RoomLockSeatArgs{push.Pos, push.IsOpenSeat != 0});
}

constexpr Receiver receivers[] = {
    Receive<PushRoomPosInfoUpdate>().Call<OnSeat>(),
    Receive<PushRoomReqSwapPostion>().Call<OnSwapAsked>(),
    Receive<PushRoomRespSwapPostion>().Call<OnSwapAnswered>(),
    Receive<PushRoomSwapPos>().Call<OnMoved>(),
    Receive<PushRoomSwitchJudgeSeat>().Call<OnJudgeSeat>(),
};
}   // namespace

std::span<const Receiver> RoomSeatReceivers() { return receivers; }
