#pragma once
#include "lobby/players/summoner_info.h"
#include "lobby/rooms/room_info.h"

// Arguments of the rooms' events, RoomEventDefine. The comment behind each struct names its events. Those of
// a single room are raised on that room: room->RaiseEvent(ROOM_KICK_PLAYER_REQUEST, RoomPosArgs{.pos = 3}).
// Times are in milliseconds.
namespace MobaRoom {
struct RoomStatesArgs {   // ROOM_FSM_STATE_CHANGE
    RoomStates states{};
};

enum class FSMAction : int { Idle, Enter, Exit };

struct RoomFSMArgs {   // ROOM_FSM_VIEW_STATE_...
    FSMAction action{};
};

struct RoomEnterBsArgs {        // ROOM_FSM_STATE_ENTERBS; also kept by the room
    int hadNotifiedEnter = 0;   // 1: the battle's server is known
    std::int64_t roomId = 0;
    std::string gateIp;
    int gatePort = 0;
    std::string token;
};

struct RoomExitArgs {   // ROOM_BE_EXIT
    std::int64_t roomId = 0;
    ExitReason code{};
    RoomType type{};
    int MaxPlayerNum = 0;
};

struct RoomLifeTimeArgs {   // ROOM_SET_LIFE_TIME, ROOM_GO_BACK_WAIT, ROOM_CANCEL_MATCH
    std::int64_t roomId = 0;
    int lifeTime = 0;
};

struct RoomMasterArgs {   // ROOM_SUBSTITUTION_MASTER
    // In ROOM_OPEN_INVITE_MISSION_REQUEST and ROOM_INVITE_FRIEND_REQUEST: the player concerned.
    std::string masterUid;
};

// ROOM_POS_INFO_UPDATE, ROOM_CONFIRM_ENTER, ROOM_KICK_PLAYER_REQUEST, ROOM_EXIT_BE_KICKOUT
struct RoomPosArgs {
    std::int64_t roomId = 0;
    int pos = -1;
    SwapStates swapPosState{};
    std::string spRoomerId;
    int spCountDownTime = 0;
    RoomAction roomAction{};
    Ref<::SummonerInfo> summonerInfo;
    Ref<::SummonerBPInfo> summonerBpInfo;
    SummonerType summonerType{};
    int reason = 0;   // of a kick; 1: the master's decision
    RoomType type{};
    int MaxPlayerNum = 0;
};

struct RoomSwapArgs {   // ROOM_SWITCH_POS, ROOM_SELF_SWITCH_POS_REQUEST
    int originPos = -1, newPos = -1;
};

struct RoomReqSwapArgs {   // ROOM_REQ_SWAP_POSITION, ROOM_REQ_SWAP_POSITION_REQUEST
    std::int64_t roomId = 0;
    std::string reqRoomerUid, respRoomerUid;
    int swapInterval = 0;
};

struct RoomRespSwapArgs {   // ROOM_RESP_SWAP_POSITION, ROOM_RESP_SWAP_POSITION_REQUEST
    std::int64_t roomId = 0;
    std::string reqRoomerUid, respRoomerUid;
    int agree = 0;
};

struct RoomSwapFailArgs {   // ROOM_SWAP_POSITION_FAIL
    std::int64_t roomId = 0;
    // 1: the player has changed seats, 2: the other player has, 3: the other player has left, 4: the other
    // player refused or was too slow
    int code = 0;
};

struct RoomSwapTimeOutArgs {   // ROOM_SWAP_POSITION_TIMEOUT
    std::int64_t roomId = 0;
    int pos = 0;
    SwapStates state{};
};

struct RoomLockSeatArgs {   // ROOM_REQ_LOCK_SEAT, ROOM_RESP_LOCK_SEAT
    int pos = -1;
    bool open = false;
};

struct RoomAdjustPosArgs {   // ROOM_ADJUST_POSITION, ..._PUSH, ..._REFRESH
    int fromPos = 0, toPos = 0;
};

struct RoomHeroArgs {   // ROOM_SELECT_HERO_REQUEST, ROOM_DE_SELECT_HERO_REQUEST
    int heroId = 0;
};

struct RoomRollHeroArgs {   // ROOM_ROLLHERO
    std::vector<int> heroIds;
};

struct RoomConfirmDataArgs {   // ROOM_CONFIRM_SELECT_DATA_REQUEST
    ConfirmDataType dataType{};
    int dataValue = 0;
};

struct RoomInfoArgs {   // ROOM_EXIT_ROOM_RESPONSE, with type and MaxPlayerNum; a row in the list of rooms
    std::int64_t id = 0;
    std::string password, masterUid, name;   // name: the master's
    int lifeTime = 0, instanceType = 0, section = 0;
    std::int64_t startMatchTime = 0;
    RoomType type{};
    RoomStates states{};
    int number = 0, maxNumber = 0, MaxPlayerNum = 0;
    bool locked = false;
};

// Events of tournaments and fire matches.
struct CpRoomArgs {   // ROOM_CP_INFO_SET
    int cpType = 0, cpId = 0, cpStep = 0;
    bool cpUseRune = false;
    int cpRoomTime = 0;
    std::vector<CpRoomTeamInfo> teams;
};

struct RoomCpStartArgs {   // ROOM_CP_ROOM_START
    std::int64_t roomId = 0;
    int maxPlayerNum = 0;
    std::vector<std::string> orderUids;
};

struct RoomSystemInviteCpArgs {   // ROOM_SYSTEM_INVITE_CP_ROOM, raised on GameEventManager
    std::int64_t roomId = 0;
    std::string roomsid, password;
    RoomType roomType{};
    std::int64_t time = 0;
};

struct PenalizeWaiverArgs {   // ROOM_PENALIZE_WAIVER
    int CpId = 0;
    std::vector<std::string> TeamIds;
};

struct FireRoomSetArgs {   // ROOM_FIRE_INFO_SET
    std::vector<int> banHeroes;
};
}   // namespace MobaRoom
