/*
 * Applies tournament messages to the room's data: the details of the tournament, the order of the
 * seats and swaps between two of them. One controller stores the details, one changes the seats,
 * and a third passes swaps on for display.
 */
#include "lobby/rooms/room_cp.h"
#include "core/events/ui_event_manager.h"
#include "lobby/rooms/events.h"
#include "protocol/limits.h"

namespace MobaRoom {
namespace Event = RoomEventDefine;

void RoomCpInfoController::OnEnable() {
    Listen<&RoomCpInfoController::OnRoomCpInfoSet>(Event::ROOM_CP_INFO_SET);
}

void RoomCpInfoController::OnRoomCpInfoSet(const CpRoomArgs& args) {
    // Filled by position, so the order must match the fields of CpInfo.
    Info().CpInfo = {args.cpType,    args.cpId,  args.cpStep,
                     args.cpUseRune, args.teams, RunningTime(args.cpRoomTime)};
}

void RoomCpController::OnEnable() {
    Listen<&RoomCpController::OnRoomAdjustPositionPush>(Event::ROOM_ADJUST_POSITION_PUSH);
    Listen<&RoomCpController::OnRoomCpRoomStart>(Event::ROOM_CP_ROOM_START);
}

void RoomCpController::OnRoomAdjustPositionPush(const RoomAdjustPosArgs& args) {
    SeatInfo *const from = Info().SeatAt(args.fromPos), *const to = Info().SeatAt(args.toPos);
    if (!from || !to) return;
    // Copied before from is overwritten; otherwise both seats would end up with the same player.
    const std::string movedUid = from->SummonerUid();
    from->SetSummonerUid(to->SummonerUid());
    to->SetSummonerUid(movedUid);
}

void RoomCpController::OnRoomCpRoomStart(const RoomCpStartArgs& args) {
    std::vector<SeatInfo> seats;
    // The size before the insertion numbers the seat, so the third uid gets number 2.
    for (const std::string& uid : args.orderUids)
        seats.emplace_back(int(seats.size()), seatsPerCamp).SetSummonerUid(uid);
    Info().SeatsInfo = std::move(seats);
}

void RoomCpViewController::OnEnable() {
    Listen<&RoomCpViewController::OnRoomAdjustPositionPush>(Event::ROOM_ADJUST_POSITION_PUSH);
}

void RoomCpViewController::OnRoomAdjustPositionPush(const RoomAdjustPosArgs& args) {
    // Runs only while this room is current, so swaps in other rooms cause no refresh.
    Raise(Event::ROOM_ADJUST_POSITION_REFRESH, args);
}
}   // namespace MobaRoom
