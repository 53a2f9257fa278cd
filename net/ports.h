#pragma once
#include "core/app/port.h"
#include "core/ui/ui_enum.h"
#include "net/recorded.h"
#include "net/remote_type.h"
#include <functional>
#include <optional>
#include <string>

enum class PackageType : std::uint8_t;
struct PingArgs;

// What the connections ask of modules that they can't include; see core/app/port.h. Texts are keys of the
// language's table.
namespace Ports {
// Windows, as RegisterNet connects them; tests listen here.
PORT(CommonWindows, ShowPanel, void(const std::string& panel));
PORT(CommonWindows, HidePanel, void(const std::string& panel));
PORT(CommonWindows, ShowErrorCodeTip, void(int code));
PORT(CommonWindows, Alert, void(const std::string& text, UIEnum::WindowsPriority));
PORT(CommonWindows, Hint, void(const std::string& text, float seconds));
// Whether to try again; the other answer is to quit.
PORT(CommonWindows, ConfirmRetry, void(const std::string& text, const std::function<void(bool)>& answer));
PORT(CommonWindows, WithdrawRetry, void(const std::string& text));   // it is settled
PORT(CommonWindows, IsConfirmShown, bool());

// lobby/
PORT(UserEnterMgr, OnHandShakeSynAck, void(RemoteType));   // that connection can be used now
PORT(UserEnterMgr, OnDisabled, void(RemoteType));          // it has ended
PORT(UserEnterMgr, BackReLogin, void());
PORT(UserEnterMgr, ReconnectLobby, void());          // connects to it again, and enters it again
PORT(SummonerMgr, SetIduser, void(std::uint32_t));   // the local player's id in this battle
PORT(SummonerMgr, Iduser, std::uint32_t());
PORT(RoomMgr, ClearCacheRoom, void());
PORT(RoomMgr, ClearInvalidCacheRoom, void());   // the rooms that the lobby didn't send again
PORT(RoomMgr, SetLastIndexToCurRoom, void());
PORT(RoomMgr, InvalidateAll, void());   // their battle has gone
// These concern the current room.
PORT(Room, RepeatState, void());     // brings it into the state that it is in, with all that this does
PORT(Room, EnterBS, void());         // connects to its battle, by ROOM_FSM_STATE_ENTERBS
PORT(Room, Watch, void());           // leads a referee to its battle
PORT(Room, QueryFinished, void());   // raises ROOM_QUERY_ROOMINFO_FINISHED on it
PORT(Room, IsSettled, bool());       // the lobby has told how its battle ended

// native/ and battle/
PORT(RTSPlugins, Init, bool());   // it is there, and takes RTS_MODULE_REGISTER_ONFRAME
PORT(RTSPlugins, Rts_OnSync, void(std::string_view package));   // on the connection's thread
PORT(RTSPlugins, Rts_Reset, void());
// Records what the connections do, where the client records. The second one is for any thread.
PORT(RecordHelper, RecLobbyMsg, void(int id, const std::string& json, MsgType, RemoteType, PackageType));
PORT(RecordHelper, RecUDPEvent, void(SocketEventType, std::string_view package));
PORT(RecordHelper, RecCombatMsg, void(int id, std::string_view package, RemoteType));
PORT(RecordHelper, RecCombatHeart, void(HeartBeatType, const PingArgs& ping));
PORT(Timeline, Frame, std::optional<int>());      // of a watched battle
PORT(LocalServerMgr, Running, bool());            // it plays battles without a network
PORT(SimulateLobby, GetSimulateSLCPort, int());   // where its lobby listens to the client
}   // namespace Ports
