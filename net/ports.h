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

// Functions that the connections need from the libraries above them; see core/app/port.h. Texts are keys of
// the language's table.
namespace Ports {
// Windows: RegisterNet connects these; tests replace them.
PORT(CommonWindows, ShowPanel, void(const std::string& panel));
PORT(CommonWindows, HidePanel, void(const std::string& panel));
PORT(CommonWindows, Alert, void(const std::string& text, UIEnum::WindowsPriority));
PORT(CommonWindows, Hint, void(const std::string& text, float seconds));
// Asks the player whether to try again or to quit.
PORT(CommonWindows, ConfirmRetry, void(const std::string& text, const std::function<void(bool)>& answer));
PORT(CommonWindows, WithdrawRetry, void(const std::string& text));   // closes that question
PORT(CommonWindows, IsConfirmShown, bool());

// lobby/
PORT(UserEnterMgr, OnHandShakeSynAck, void(RemoteType));   // the connection can be used now
PORT(UserEnterMgr, OnDisabled, void(RemoteType));          // the connection has ended
PORT(UserEnterMgr, BackReLogin, void());
PORT(SummonerMgr, SetIduser, void(std::uint32_t));   // the local player's id in this battle
PORT(SummonerMgr, Iduser, std::uint32_t());

// native/ and battle/
PORT(RTSPlugins, Init, bool());   // true if the battle map listens to RTS_MODULE_REGISTER_ONFRAME
PORT(RTSPlugins, Rts_OnSync, void(std::string_view package));   // on the connection's thread
// Record what the connections do, if the client is recording. RecUDPEvent may be called on any thread.
PORT(RecordHelper, RecLobbyMsg, void(int id, const std::string& json, MsgType, RemoteType, PackageType));
PORT(RecordHelper, RecUDPEvent, void(SocketEventType, std::string_view package));
PORT(RecordHelper, RecCombatMsg, void(int id, std::string_view package, RemoteType));
PORT(RecordHelper, RecCombatHeart, void(HeartBeatType, const PingArgs& ping));
PORT(Timeline, Frame, std::optional<int>());   // the current frame of a watched battle
}   // namespace Ports
