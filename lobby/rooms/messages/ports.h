#pragma once
#include "base/event_arg.h"
#include "core/app/port.h"
#include <functional>
#include <optional>
#include <string>

struct BattleRecordsData;

// What the messages of rooms ask of features that aren't built yet; see core/app/port.h. Each is named as the
// feature names it. Whoever builds the feature calls it in place of the port, which then goes.
namespace RoomPorts {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(battle)
struct BattleResultData {
    PORT(BattleResultData, SetLobbyEnd, void());   // bLobbyEnd of the battle's end data, if there is one
};
// TODO(seasons), with records of battles
struct LobbyPersonalRecordsMgr {
    PORT(LobbyPersonalRecordsMgr, SetOtherTmpData, void(const Ref<BattleRecordsData>&));
};

// TODO(local server). Its lobby, which hears the client on a connection of this key.
struct SimulateLobbyEventManager {
    PORT(SimulateLobbyEventManager, RaiseEvent,
         void(int event, const std::string& key, const EventArg& argument));
};
struct SimulateLobbyEventDefine {
    static constexpr int SIMULATE_LOBBY_TRAINING_ROOM = 50001;     // SimulateLobbyRoomArgs
    static constexpr int SIMULATE_LOBBY_FIRSTMATCH_ROOM = 50007;   // the MatchRoomEnterRequset
};
struct SimulateLobbyRoomArgs {
    enum ActionType { NoAction, Create } Action = NoAction;
    int InstanceID = 0;
    std::string Password;
    enum RoomType { None, Custom_5V5, TeamMatch_PVP_5V5, TeamMatch_PVE, Teaching_5V5, Training } Type = None;
    bool IsGuide = false;
};
#undef PORT
}   // namespace RoomPorts

// TODO(second rooms). Another set of rooms, which hears what happens to those of its own. It has none so far.
namespace GameRoom {
enum class RoomStates : int {
    Idle,
    Teaming,
    Matching,
    ConfirmMatch,
    SelectHeroSelect,
    SelectHeroReady,
    EnterBS,
    Invalid
};
struct Room {
    std::int64_t Id = 0;
    int Type = 0, PlayerSeatIndex = -1;
    RoomStates State{};
    std::string InvitePermissionsUid;   // who is to get the permission that was asked for
    std::function<void(int event, const EventArg& argument)> RaiseEvent;
};
struct RoomMgr {
    static inline Port<std::optional<Room>(std::int64_t id)> GetRoom{"GameRoom.RoomMgr.GetRoom"};
    static inline Port<std::optional<Room>()> CurRoom{"GameRoom.RoomMgr.CurRoom"};
};

struct RoomBeExitArgs {
    std::int64_t roomId;
    int code, type;
};
struct RoomBeKickOutArgs {
    std::int64_t roomId;
};
struct RoomMasterArgs {
    std::string masterUid;
};
struct RoomLockSeatArgs {
    int pos;
    bool open;
};
struct RoomSwapRespArgs {
    std::int64_t roomId;
    std::string reqRoomerUid, respRoomerUid;
    bool agree;
};
struct RoomLifeTimeArgs {
    int lifeTime;   // milliseconds
};
struct RoomInvitePermissionsArgs {
    std::string uid;
    bool open;
};
struct RoomConfirmMatchArgs {
    int pos;
    bool confirm;
};
}   // namespace GameRoom
