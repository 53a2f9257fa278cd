#pragma once
#include "core/app/port.h"
#include "core/ui/ui_enum.h"
#include "net/remote_type.h"
#include <functional>
#include <optional>
#include <string>

// What the connections ask of windows and of the login, which stand on them or aren't built yet. Texts are
// keys of the language's table.
namespace Ports {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

struct CommonWindows {   // as RegisterNet connects them; tests listen here
    PORT(CommonWindows, ShowPanel, void(const std::string& panel));
    PORT(CommonWindows, HidePanel, void(const std::string& panel));
    PORT(CommonWindows, ShowErrorCodeTip, void(int code));
    PORT(CommonWindows, Alert, void(const std::string& text, UIEnum::WindowsPriority));
    PORT(CommonWindows, Hint, void(const std::string& text, float seconds));
    // Whether to try again; the other answer is to quit.
    PORT(CommonWindows, ConfirmRetry, void(const std::string& text, const std::function<void(bool)>& answer));
    PORT(CommonWindows, IsConfirmShown, bool());
};
struct UserEnterMgr {                                          // in lobby/login
    PORT(UserEnterMgr, OnHandShakeSynAck, void(RemoteType));   // that connection can be used now
    PORT(UserEnterMgr, OnDisabled, void(RemoteType));          // it has ended
    PORT(UserEnterMgr, BackReLogin, void());
    PORT(UserEnterMgr, ReconnectLobby, void());   // connects to it again, and enters it again
};
struct BattleMap {                    // in native/
    PORT(RTSPlugins, Init, bool());   // it is there, and takes RTS_MODULE_REGISTER_ONFRAME
    PORT(RTSPlugins, Rts_OnSync, void(std::string_view package));   // on the connection's thread
    PORT(RTSPlugins, Rts_Reset, void());
};
struct Timeline {   // of a watched battle
    PORT(Timeline, Frame, std::optional<int>());
};
struct LocalServer {   // plays battles without a network
    PORT(LocalServerMgr, Running, bool());
    PORT(SimulateLobby, GetSimulateSLCPort, int());   // where its lobby listens to the client
};
struct Players {                                         // in lobby/players/
    PORT(SummonerMgr, SetIduser, void(std::uint32_t));   // the local player's id in this battle
    PORT(SummonerMgr, Iduser, std::uint32_t());
};
struct Rooms {   // in lobby/
    PORT(RoomMgr, ClearCacheRoom, void());
    PORT(RoomMgr, ClearInvalidCacheRoom, void());   // the rooms that the lobby didn't send again
    PORT(RoomMgr, SetLastIndexToCurRoom, void());
    PORT(RoomMgr, InvalidateAll, void());   // their battle has gone
    // Of the current one.
    PORT(Room, RepeatState, void());     // brings it into the state that it is in, with all that this does
    PORT(Room, EnterBS, void());         // connects to its battle, by ROOM_FSM_STATE_ENTERBS
    PORT(Room, QueryFinished, void());   // raises ROOM_QUERY_ROOMINFO_FINISHED on it
};
#undef PORT
}   // namespace Ports
