/*
 * Fills new RoomInfo objects from three sources: the lobby's answer on entering, another room's
 * data, and a row in the list of rooms. Each begins with the constructor for the room type, and a
 * field that isn't assigned keeps what the constructor gave it, so a new field has to be added to
 * each function that should carry it.
 */
#include "lobby/rooms/room_help.h"
#include "base/game_time.h"
#include "protocol/messages/rooms.h"

namespace MobaRoom {
RoomStates RoomHelp::GetRoomState(RoomStatus status) {
    using enum RoomStates;
    // Indexed by the status's number, so the order must match RoomStatus. For example, 0 and 5
    // both give Teaming and 6 gives ConfirmMatch; 7 is past the end and gives Idle, as does a
    // negative number, which becomes huge as size_t.
    constexpr RoomStates states[] = {Teaming, Matching, SelectHeroSelect, SelectHeroReady,
                                     EnterBS, Teaming,  ConfirmMatch};
    const auto index = std::size_t(status);
    return index < std::size(states) ? states[index] : Idle;
}

Ref<RoomInfo> RoomHelp::CreateRoomInfo(const GameMsg::EnterRoomResponse& answer) {
    const auto& from = answer.RoomInfo;
    const Ref<RoomInfo> info = make<RoomInfo>(RoomType(from.RoomType));
    info->Id = from.RoomId;
    info->SetLifeTimeMs(from.CountDownTime);
    // Taken from the client's clock on entering, not from the answer.
    info->StartMatchTime = Clocks::Client().Now();
    info->MasterName = from.MasterName.value_or("");
    info->Password = from.Password.value_or("");
    info->InstanceType = from.InstanceType;
    // Must come before the choice of seats, which depends on it.
    info->States = GetRoomState(from.Status);
    // A tournament's substitutes have left.
    if (info->States != RoomStates::Teaming) info->SeatsInfo = make<RoomInfo>(RoomType::Match5V5)->SeatsInfo;
    info->LocalBs = from.LocalBs;
    info->RoomsId = from.Roomsid.value_or("");
    info->MaxPlayerNum = from.MaxPlayerNum;
    info->RoomTarget = RoomTarget(from.RoomTarget);
    return info;
}

Ref<RoomInfo> RoomHelp::CreateRoomInfo(const RoomInfo& srcInfo) {
    const Ref<RoomInfo> info = make<RoomInfo>(srcInfo.Type);
    info->MasterName = srcInfo.MasterName;
    info->Password = srcInfo.Password;
    info->InstanceType = srcInfo.InstanceType;
    info->States = srcInfo.States;
    info->Number = srcInfo.Number;
    info->MaxNumber = srcInfo.MaxNumber;
    info->IsLocked = srcInfo.IsLocked;
    info->SetMasterUid(srcInfo.MasterUid());
    info->Section = srcInfo.Section;
    info->StartMatchTime = srcInfo.StartMatchTime;
    info->RoomTarget = srcInfo.RoomTarget;
    // The sizes can differ though the type is the same, as the source may have been given Match5V5
    // seats on entering. The smaller size keeps both indexes in range.
    const std::size_t seats = std::min(info->SeatsInfo.size(), srcInfo.SeatsInfo.size());
    for (std::size_t pos = 0; pos < seats; ++pos) {
        const SeatInfo& from = srcInfo.SeatsInfo[pos];
        SeatInfo& seat = info->SeatsInfo[pos];
        seat.SetSummonerUid(from.SummonerUid());
        seat.Confirm = from.Confirm;
        seat.Swap = from.Swap;
        seat.Readystate = from.Readystate;
    }
    return info;
}

Ref<RoomInfo> RoomHelp::CreateRoomInfo(const RoomInfoArgs& args) {
    const Ref<RoomInfo> info = make<RoomInfo>(args.type);
    info->Id = args.id;
    info->SetLifeTimeMs(args.lifeTime);
    info->MasterName = args.name;
    info->Password = args.password;
    info->InstanceType = args.instanceType;
    info->States = args.states;
    info->SetMasterUid(args.masterUid);
    info->Section = args.section;
    info->StartMatchTime = args.startMatchTime;
    info->Number = args.number;
    info->MaxNumber = args.maxNumber;
    info->IsLocked = args.locked;
    return info;
}
}   // namespace MobaRoom
