#pragma once
#include "lobby/unused/rooms/room_info.h"
#include "protocol/messages/room_types.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

// Arguments of the events of these rooms, GameRoomEventDefine. Reports from the lobby are raised on their
// room as ROOM_MSG_X, and passed on to the screens as ROOM_VM_X of UIEventManager. Screens send requests as
// ROOM_UI_REQ_X, which the current room receives as ROOM_REQ_X. Times are in milliseconds.
namespace GameRoom {
enum class FSMAction : int { Idle, Enter, Exit };

struct RoomFSMArgs {   // ROOM_FSM_VIEW_STATE_...
    FSMAction action{};
};

struct RoomStatesArgs {   // ROOM_FSM_STATE_UPDATE
    RoomStates state{};
};

struct RoomEnterArgs {
    int pos = -1;
    ::SummonerType summonerType{};
    Ref<::SummonerInfo> summonerInfo;
    Ref<::SummonerBPInfo> summonerBPInfo;
};

struct RoomExitArgs {
    int pos = -1;
    std::string uid;
};

struct RoomKickArgs {
    std::string uid;
    int pos = -1;
};

struct RoomBeExitArgs {
    std::int64_t roomId = 0;
    MobaRoom::ExitReason code{};
    RoomType type{};
};

struct RoomBeKickOutArgs {
    std::int64_t roomId = 0;
};

struct RoomMasterArgs {
    std::string masterUid;
};

struct RoomLifeTimeArgs {
    int lifeTime = 0;
};

struct RoomStartReadyArgs {
    bool curReady = false, lastReady = false;
    std::string uid;
};

struct RoomSummonerInfoArgs {   // fields that are 0 or empty haven't changed
    int pos = -1, level = 0;
    std::string name;
    int vipLevel = 0, lookFace = 0, headBox = 0;
};

struct RoomInviteFriendArgs {
    std::string inviteUid;
};

struct RoomInvitePermissionsArgs {
    std::string uid;
    bool open = false;
};

struct RoomConfirmMatchArgs {
    int pos = -1;
    bool confirm = false;
};

struct RoomConfirmHeroArgs {
    int pos = -1;
    bool confirm = false;
};

struct RoomRollHeroArgs {
    std::vector<int> heroIds;
};

struct RoomLockSeatArgs {
    int pos = -1;
    bool open = false;
};

struct RoomSwitchPosArgs {
    int originPos = -1, newPos = -1;
};

struct RoomSwapEnterArgs {
    int pos = 0;
    SwapStates swapPosState{};
    std::string swapSummonerUid;
    int spCountDownTime = 0;
};

struct RoomSwapReqArgs {
    std::int64_t roomId = 0;
    std::string reqRoomerUid, respRoomerUid;
    int swapInterval = 0;
};

struct RoomSwapRespArgs {
    std::int64_t roomId = 0;
    std::string reqRoomerUid, respRoomerUid;
    bool agree = false;
};

enum class SwapPosError : int { None, TimeOut, SelfChangePos, OtherChangePos, SelfExit, OtherExit };

struct RoomSwapFailArgs {
    std::string reqUid, respUid;
    SwapPosError error{};
};

struct CompetitionTicketInfoArgs {   // COMPETITION_MSG_TICKINFO, raised on GameEventManager
    int hadNotifiedEnter = 0;        // 1: the room was told to enter its battle
    int roomId = 0;
    std::string gateIp;
    int gatePort = 0;
    std::string token;
};
}   // namespace GameRoom
