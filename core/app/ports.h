#pragma once
#include "base/notifier.h"
#include "base/vector.h"
#include "core/app/port.h"
#include "core/app/scene_type.h"
#include "core/app/upload_tool_type.h"
#include "core/assets/pugi_xml_parser.h"
#include <set>

class SceneUniverse;

// Operations that core/ needs from modules it can't include; see port.h.
namespace Ports {
// native/
PORT(RTSPlugins, SetRenderEvent, void(void (*)(unsigned event)));
PORT(RTSPlugins, IssueRenderEvent, void(unsigned event));
PORT(RTSPlugins, GetMaxVT, int());   // how many textures a vertex shader can read

// net/
PORT(NetManager, Create, void());
PORT(NetManager, Update, void(float seconds));
PORT(NetManager, Dispose, void());
PORT(NetManager, SetNetState, void(int state));   // how the device is connected now
PORT(SocketSenderCreatorHelper, Create, void());
PORT(SocketReceiverCreatorHelper, Create, void());
PORT(ReconnectManager, Create, void());
PORT(ReconnectManager, Update, void());
PORT(IPortCheckManager, Update, void(int milliseconds));
PORT(ServerInfoManager, GetGameBoxServer,
     std::optional<std::pair<std::string, int>>(const std::string& name));
PORT(ServerInfoManager, GetAnalyticsServer,
     std::optional<std::pair<std::string, int>>(const std::string& name));
PORT(ServerInfoManager, GetName, std::string(const Ref<Object>& server));   // empty if there is no server
PORT(ServerInfoManager, SetUpdateServer, void(const std::string& key, const std::string& domain, int port));
PORT(ServerInfoManager, LoadGameServers, void(NodeElement firstServer));
PORT(ServerInfoManager, SetCanReceiveGameServer, void(bool));   // whether update servers may send more
PORT(AnswerCode, IsMarked, bool(int code));   // marked with a star in net/messages/answer_codes.ids

// platform/
PORT(AnySDK, Create, void());
PORT(AnySDK, Dispose, void());
PORT(AnySDK, SetValue, void(const std::string& category, const std::string& key));
PORT(AnySDK, AddUserParam, void(const std::string& key, const std::string& value));
PORT(AnySDK, GetChannelID, int());
PORT(AnySDK, OpenURL, void(const std::string& url));   // in the system's browser
PORT(Device, Create, void());
PORT(Device, Dispose, void());
PORT(Device, InitData, void());
PORT(Device, GameStart, void());
PORT(Device, CheckGPUFeature, void());
PORT(Device, IsSimulatorMachine, bool());
PORT(Device, IsNewVersion, bool());
PORT(Device, GetAppVersionCode, int());
PORT(Device, GetVersionCode, int());
PORT(Device, GetUniqueName, std::string());
PORT(Device, GetPackageMd5, std::string());
PORT(Device, GetDeviceUniqueIdentifier, std::string());
PORT(Device, GetDeviceIMEI, std::string());
PORT(Device, GetOSVersion, std::string());
PORT(Device, GetDeviceName, std::string());
PORT(Device, GetNetState, int());   // same values as SetNetState
PORT(Device, GetGpuName, std::string());
PORT(Device, GetRamTotalMemSize, int());   // in MB
PORT(Device, GetRamAvailMemSize, int());
PORT(Device, EstimateRank, int(int highScore, int normalScore, int midScore, int gpuScore));
PORT(Device, HighEndGPU, bool());
PORT(Device, SetHighEndGPU, void(bool));
PORT(Screen, SetResolution, void(int width, int height, bool fullScreen));
PORT(Screen, SetBonesPerVertex, void(int));
PORT(Screen, BonesPerVertex, int());
PORT(APKAssetVersion, ResVersion, int());
PORT(DataCollectMgr, ResumeUpload, void(UploadToolType tool));
PORT(DataCollectMgr, PauseUpload, void(UploadToolType tool, bool cancelTask));
PORT(BSModule, Create, void());
PORT(BSModule, IsRunning, bool());
PORT(LocalServerMgr, OnUpdate, void(float seconds));
PORT(LocalServerMgr, Dispose, void());

// battle/
PORT(BSBaseUniverse, Create, Ref<SceneUniverse>(SceneType));             // null if that scene isn't a battle
PORT(BSBaseUniverse, FindMissing, void(std::set<std::string>& names));   // see UniverseClasses
// The position of a marked point on an actor's body.
PORT(DynamicCharacterExtension, GetDummyPosition, Vector3(const Ref<Object>& actor, int dummy));
PORT(MapDataMgr, EngineScenes, std::optional<std::vector<std::string>>(SceneType));
PORT(BattleDataManager, ActivePlayerRoleId, int());
PORT(BattleDataManager, IsActivePlayerDead, bool());
namespace ActorDirector {
struct Head {
    std::string icon;   // path of its sprite, for the skin that the hero wears
    bool ally;          // on the local player's side
};
}   // namespace ActorDirector
PORT(ActorDirector, GetHead, std::optional<Head>(int instanceId));   // for the actor with that instance id
PORT(BattleCameraHelper, IsInViewport, bool(const Vector3& position, float factor));
PORT(BattleCameraHelper, WorldToScreenPoint, Vector3(const Vector3& point));
PORT(BattleScene, Has, bool(const std::string& drawer));
PORT(FOWDrawer, DisableRenderTexture, void());
PORT(WaterManager, DisableDynamicReflect, void());
PORT(ShaderMgr, Precache, void());
PORT(RecordManager, Create, void());
PORT(RecordManager, OnUpdate, void(float seconds));
PORT(RecordManager, Dispose, void());
PORT(RecordHelper, RecFPS, void(int rate));
PORT(RecordHelper, RecRunScene, void(SceneType, const std::string& text));
PORT(RecordInfoManager, IsPlay, bool());   // whether a record is being played
PORT(RecordInfoManager, AutoBackLobby, bool());
PORT(SimulationInput, FPS, std::optional<float>());   // set while a record is being played

// lobby/
PORT(SummonerMgr, Player, std::optional<std::pair<std::string, std::string>>());   // uid and name
PORT(SummonerMgr, IsReferee, bool());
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
PORT(GoldStoreManager, Clear, void());
// The player's legion; empty while it is still being founded.
PORT(LegionUIDataMgr, LegionName, std::string());
PORT(GVoiceManager, Poll, void());
PORT(GVoiceManager, Pause, void());
PORT(GVoiceManager, Resume, void());
}   // namespace Ports
