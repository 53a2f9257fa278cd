#pragma once
#include "base/callback.h"
#include "core/app/port.h"
#include "core/app/scene_type.h"
#include <optional>

// Operations that core/ needs from the libraries above it; see port.h.
namespace Ports {
// platform/
// Asks the company's server for a start configuration, and always calls `finished`.
PORT(GameBoxManager, ConnectToGameBox, void(const Callback<void(bool, int)>& finished));
PORT(AnySDK, SetValue, void(const std::string& category, const std::string& key));
PORT(AnySDK, AddUserParam, void(const std::string& key, const std::string& value));
PORT(AnySDK, OpenURL, void(const std::string& url));   // in the system's browser
PORT(Device, GameStart, void());
PORT(Device, CheckGPUFeature, void());
PORT(Device, IsSimulatorMachine, bool());
PORT(Device, IsNewVersion, bool());
PORT(Device, GetAppVersionCode, int());
PORT(Device, GetOSVersion, std::string());
PORT(Device, GetDeviceName, std::string());
PORT(Device, GetNetState, int());   // a NetState of net/net_manager.h
PORT(Device, GetGpuName, std::string());
PORT(Device, GetRamTotalMemSize, int());   // in MB
PORT(Device, GetRamAvailMemSize, int());
PORT(Device, EstimateRank, int(int highScore, int normalScore, int midScore, int gpuScore));
PORT(Device, HighEndGPU, bool());
PORT(Device, SetHighEndGPU, void(bool));

// battle/
PORT(MapDataMgr, EngineScenes, std::optional<std::vector<std::string>>(SceneType));
PORT(BattleDataManager, ActivePlayerRoleId, int());
PORT(BattleScene, Has, bool(const std::string& drawer));
PORT(RecordHelper, RecFPS, void(int rate));
PORT(RecordHelper, RecRunScene, void(SceneType, const std::string& text));
PORT(RecordInfoManager, IsPlay, bool());   // whether a record is being played
PORT(RecordInfoManager, AutoBackLobby, bool());
PORT(SimulationInput, FPS, std::optional<float>());   // set while a record is being played

// lobby/
PORT(SummonerMgr, Player, std::optional<std::pair<std::string, std::string>>());   // uid and name
// Requests an address for a key in cloud storage; it arrives with the event StorageSignUrl, see
// StorageSignArgs. To write a file, pass its digest.
PORT(StorageHelper, RequestSign,
     void(const std::string& method, const std::string& key, const std::string& md5));
PORT(RoomMgr, CurRoomId, std::int64_t());
PORT(RoomMgr, CurRoomState, std::optional<int>());   // nullopt without a room
PORT(PlayerExpMgr, GetExp, std::optional<int>(int level));
// Seconds; nullopt if the player has no such status.
PORT(PropStatusManager, SurplusTimes, std::optional<int>(int type));
PORT(RedPointMgr, SetInitSourceRedData, void(int type, int source));
PORT(NoviceGuideManager, IsGuideFinished, bool());
PORT(SensitiveWord, IsContainsFilterChar, bool(const std::string& text));
// The player's legion; empty while it is still being founded.
PORT(LegionUIDataMgr, LegionName, std::string());
}   // namespace Ports
