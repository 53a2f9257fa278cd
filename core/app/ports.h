#pragma once
#include "base/notifier.h"
#include "base/vector.h"
#include "core/app/gamepad_event.h"
#include "core/app/keyboard_event.h"
#include "core/app/port.h"
#include "core/app/scene_type.h"
#include "core/app/upload_tool_type.h"
#include "core/assets/pugi_xml_parser.h"

// All that the frame of the client asks of modules it can't include; see port.h.
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

struct MapDefultMarksData;
struct PreCacheGOData;
struct PreCacheActorDataObj;
struct StatisticsDataObj;

namespace Ports {

// native/
struct Rtsmap {
    PORT(Rtsmap, LoadModule, void());
    PORT(Rtsmap, UnLoadModule, void());
};
struct RTSPlugins {
    PORT(RTSPlugins, SetRenderEvent, void(void (*)(unsigned event)));
    PORT(RTSPlugins, IssueRenderEvent, void(unsigned event));
    PORT(RTSPlugins, GetMaxVT, int());   // textures that can be read where vertices are placed
};
struct Raknet {
    PORT(Raknet, LoadModule, void());
    PORT(Raknet, UnLoadModule, void());
};

struct RedPointMgr {
    PORT(RedPointMgr, SetInitSourceRedData, void(int type, int source));
};

// net/
struct NetManager {
    PORT(NetManager, Create, void());
    PORT(NetManager, Update, void(float seconds));
    PORT(NetManager, Dispose, void());
    PORT(NetManager, DisposeBattle, void());
    PORT(NetManager, SetNetState, void(int state));   // how the device is connected now
};
struct SocketSenderCreatorHelper {
    PORT(SocketSenderCreatorHelper, Create, void());
};
struct SocketReceiverCreatorHelper {
    PORT(SocketReceiverCreatorHelper, Create, void());
};
struct ReconnectManager {
    PORT(ReconnectManager, Create, void());
    PORT(ReconnectManager, Update, void());
};
struct IPortCheckManager {
    PORT(IPortCheckManager, Update, void(int milliseconds));
};
struct ServerInfoManager {
    PORT(ServerInfoManager, GetGameBoxServer,
         std::optional<std::pair<std::string, int>>(const std::string& name));
    PORT(ServerInfoManager, GetAnalysicServer,
         std::optional<std::pair<std::string, int>>(const std::string& name));
    PORT(ServerInfoManager, GetName, std::string(const Ref<Object>& server));   // empty without one
    PORT(ServerInfoManager, SetUpdateServer,
         void(const std::string& key, const std::string& domain, int port));
    PORT(ServerInfoManager, LoadGameServers, void(NodeElement firstServer));
    PORT(ServerInfoManager, SetCanReceiveGameServer, void(bool));   // later ones, from update servers
};

// platform/
struct AnySDK {
    PORT(AnySDK, Create, void());
    PORT(AnySDK, Dispose, void());
    PORT(AnySDK, SetValue, void(const std::string& category, const std::string& key));
    PORT(AnySDK, AddUserParam, void(const std::string& key, const std::string& value));
    PORT(AnySDK, GetChannelID, int());
    PORT(AnySDK, OpenURL, void(const std::string& url));   // in the system's browser
};
struct Device {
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
    PORT(Device, GetNetState, int());   // as SetNetState has it
    PORT(Device, GetGpuName, std::string());
    PORT(Device, GetRamTotalMemSize, int());   // in MB
    PORT(Device, GetRamAvailMemSize, int());
    PORT(Device, EstimateRank, int(int highScore, int normalScore, int midScore, int gpuScore));
    PORT(Device, HighEndGPU, bool());
    PORT(Device, SetHighEndGPU, void(bool));
};
struct Screen {
    PORT(Screen, SetResolution, void(int width, int height, bool fullScreen));
    PORT(Screen, SetBonesPerVertex, void(int));
    PORT(Screen, BonesPerVertex, int());
};
struct APKAssetVersion {
    PORT(APKAssetVersion, ResVersion, int());
};
struct DataCollectMgr {
    PORT(DataCollectMgr, ResumeUpload, void(UploadToolType tool));
    PORT(DataCollectMgr, PauseUpload, void(UploadToolType tool, bool cancelTask));
};
struct BSModule {
    PORT(BSModule, Create, void());
    PORT(BSModule, IsRunning, bool());
};
struct LocalServerMgr {
    PORT(LocalServerMgr, OnUpdate, void(float seconds));
    PORT(LocalServerMgr, Dispose, void());
};

// battle/
struct DynamicCharactorExtension {   // the place of a point of an actor's body
    PORT(DynamicCharactorExtension, GetDummyPosition, Vector3(const Ref<Object>& actor, int dummy));
};
struct BehaviorManager {
    PORT(BehaviorManager, Update, void());
    PORT(BehaviorManager, LateUpdate, void());
    PORT(BehaviorManager, FixedUpdate, void());
};
struct MapDataMgr {
    PORT(MapDataMgr, EngineScenes, std::optional<std::vector<std::string>>(SceneType));
};
struct BattleDataManager {
    PORT(BattleDataManager, ActivePlayerRoleId, int());
    PORT(BattleDataManager, IsActivePlayerDead, bool());
    PORT(BattleDataManager, UseCustomGestures, void());
};
struct BattleMinimapDataMgr {
    PORT(BattleMinimapDataMgr, IsEnlargeMinimap, bool());
};
struct BattleCameraHelper {
    PORT(BattleCameraHelper, OnMoveCamera, void(const Vector2& move, bool reversal));
    PORT(BattleCameraHelper, WorldToScreenPoint, Vector3(const Vector3& point));
};
struct BattleScene {
    PORT(BattleScene, Has, bool(const std::string& drawer));
};
struct SkillInputMgr {
    PORT(SkillInputMgr, Update, void());
    PORT(SkillInputMgr, OnGamepadJoystick,
         bool(GamepadEvent::PadJoystickIndex index, const Vector2& axis, float angle));
    PORT(SkillInputMgr, OnKey, bool(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent));
};
struct HUDDrawer {
    PORT(HUDDrawer, BeginDraw, void());
    PORT(HUDDrawer, EndDraw, void());
};
struct MinimapDrawer {
    PORT(MinimapDrawer, BeginDraw, void());
    PORT(MinimapDrawer, EndDraw, void());
};
struct FOWDrawer {
    PORT(FOWDrawer, ManualUpdate, void());
    PORT(FOWDrawer, Draw, void());
    PORT(FOWDrawer, DisableRenderTexture, void());
};
struct ClusterRenderManager {
    PORT(ClusterRenderManager, OnRender, void());
    PORT(ClusterRenderManager, StaticClear, void());
};
struct WaterManager {
    PORT(WaterManager, StaticClear, void());
    PORT(WaterManager, DisableDynamicReflect, void());
};
struct ShaderMgr {
    PORT(ShaderMgr, Precache, void());
};
struct MapDefultMarksDataMgr {
    PORT(MapDefultMarksDataMgr, LoadAsset, void(const std::vector<MapDefultMarksData>&));
};
struct PreCacheDataCollection {   // takes over what a battle's files say
    PORT(PreCacheDataCollection, LoadMapData, void(const std::vector<PreCacheGOData>&));
    PORT(PreCacheDataCollection, LoadPrecacheData, void(const PreCacheActorDataObj&));
    PORT(PreCacheDataCollection, LoadStatisticsData, void(const StatisticsDataObj&));
    PORT(PreCacheDataCollection, LoadSkillBuffData, void(const std::vector<int>& ids));
};
struct RecordManager {
    PORT(RecordManager, Create, void());
    PORT(RecordManager, OnUpdate, void(float seconds));
    PORT(RecordManager, Dispose, void());
};
struct RecordHelper {
    PORT(RecordHelper, RecFPS, void(int rate));
    PORT(RecordHelper, RecRunScene, void(SceneType, const std::string& text));
};
struct SimulationInput {
    PORT(SimulationInput, FPS, std::optional<float>());   // while a record is played
};

// lobby/
struct SummonerMgr {
    PORT(SummonerMgr, Player, std::optional<std::pair<std::string, std::string>>());   // uid and name
    PORT(SummonerMgr, IsReferee, bool());
};
struct RoomMgr {
    PORT(RoomMgr, CurRoomId, std::int64_t());
    PORT(RoomMgr, CurRoomState, std::optional<int>());   // none without a room
};
struct PlayerExpMgr {
    PORT(PlayerExpMgr, GetExp, std::optional<int>(int level));
};
struct NoviceGuideManager {
    PORT(NoviceGuideManager, IsGuideFinished, bool());
};
struct GoldStoreManager {
    PORT(GoldStoreManager, Clear, void());
};
struct LegionUIDataMgr {
    PORT(LegionUIDataMgr, LegionName, std::string());   // of the player's; not while it is being founded
};
struct GVoiceManager {
    PORT(GVoiceManager, Poll, void());
    PORT(GVoiceManager, Pause, void());
    PORT(GVoiceManager, Resume, void());
};
}   // namespace Ports
#undef PORT
