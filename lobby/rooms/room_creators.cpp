/*
 * Builds a room by looking up the kind of its type in a table of creators, letting the row found
 * add its controllers, and then attaching the data and registering the room with RoomMgr. A row
 * also lists the states its rooms can have; MakeController hands that list to the state controller
 * alone. A type whose kind has no row is logged and gives null, and nothing is registered.
 */
#include "lobby/rooms/room_creators.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_cp.h"
#include "lobby/rooms/room_fsm_controller.h"
#include "lobby/rooms/room_fsm_view_controller.h"
#include "lobby/rooms/room_info_data_controller.h"
#include "lobby/rooms/room_match_controller.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/room_organize_req_controller.h"
#include "lobby/rooms/room_update_view_controller.h"

namespace MobaRoom {
namespace {
using enum RoomStates;
// These arrays must outlive the rooms, because RoomFSMController keeps a span of them and not a
// copy.
constexpr RoomStates all[] = {Idle,     Teaming,      SelectHeroSelect, SelectHeroReady,
                              Matching, ConfirmMatch, EnterBS,          Invalid},
                     withoutMatch[] = {Idle, Teaming, SelectHeroSelect, SelectHeroReady, EnterBS, Invalid},
                     onlyBattle[] = {Idle, EnterBS};

using States = std::span<const RoomStates>;

template <class Controller> Ref<Controller> MakeController(States states) {
    // The branch not taken is discarded at compile time, so the other controllers need no
    // constructor that accepts states.
    if constexpr (std::is_same_v<Controller, RoomFSMController>)
        return make<RoomFSMController>(states);
    else
        return make<Controller>();
}

// A fold over the comma operator runs strictly from left to right, so the order of the template
// arguments is the order in which the controllers are added.
template <class... Controllers> void Add(Room& room, States states) {
    (room.AddController(MakeController<Controllers>(states)), ...);
}

struct RoomCreator {
    RoomKind kind;
    States states;
    void (*initController)(Room&, States);   // the controllers receive the room's events in this order
};

const RoomCreator* FindCreator(RoomType type) {
    using enum RoomKind;
    static const RoomCreator creators[] = {
        {Custom, all,
         Add<RoomInfoDataController, RoomOrganizeReqController, RoomFSMController, RoomFSMViewController,
             RoomUpdateViewController, RoomRecommendWayController>},
        {Match, all,
         Add<RoomInfoDataController, RoomOrganizeReqController, RoomFSMController, RoomMatchController,
             RoomFSMViewController, RoomUpdateViewController, RoomRecommendWayController>},
        {FireMatch, all,
         Add<RoomInfoDataController, RoomOrganizeReqController, RoomFireBanHeroController, RoomFSMController,
             RoomMatchController, RoomFSMViewController, RoomUpdateViewController,
             RoomRecommendWayController>},
        {Tournament, withoutMatch,
         Add<RoomInfoDataController, RoomCpInfoController, RoomCpController, RoomOrganizeReqController,
             RoomFSMController, RoomFSMViewController, RoomUpdateViewController, RoomCpViewController,
             RoomRecommendWayController>},
        {CustomTournament, withoutMatch,
         Add<RoomInfoDataController, RoomCpInfoController, RoomOrganizeReqController, RoomFSMController,
             RoomFSMViewController, RoomUpdateViewController, RoomCpViewController>},
        {OnDevice, onlyBattle, Add<RoomInfoDataController, RoomFSMController>},
    };
    const auto creator = std::ranges::find(creators, ModeOf(type).kind, &RoomCreator::kind);
    // The table is static, so the returned pointer stays valid after the call.
    return creator == std::end(creators) ? nullptr : creator;
}
}   // namespace

Ref<Room> RoomCreatorFactory::CreateRoom(const Ref<RoomInfo>& roomInfo) {
    const RoomCreator* const creator = FindCreator(roomInfo->Type);
    if (!creator) {
        GameLogging::Error("Can't create a room of type {0}", roomInfo->Type);
        return nullptr;
    }
    const Ref<Room> room = make<Room>();
    // The controllers are added before the room gets roomInfo, so nothing that runs while they are
    // added may expect to find it there.
    creator->initController(*room, creator->states);
    room->RoomInfo = roomInfo;
    RoomMgr::Instance().AddRoom(room);
    return room;
}
}   // namespace MobaRoom
