/*
 * Collects network measurements of a battle and passes them on. PingWriteBusiness turns each event
 * with pings or frame rates into a text file, which goes both into a multipart form and to cloud
 * storage. The form also keeps the storage paths and key values, and is posted once the client's
 * battle ends, so parts must be added before then. CloudMonitorBusiness is independent of this and
 * brackets the battle with the start and stop of the SDK's monitor.
 */
#include "battle/scene/network_reports.h"
#include "core/settings/events.h"
#include "engine/engine.h"
#include "lobby/chat/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "net/battle/events.h"
#include "net/net_manager.h"
#include "net/ping/events.h"
#include "net/recovery/server_info_manager.h"
#include "platform/diagnostics/events.h"
#include "platform/sdk/any_sdk.h"
#include "platform/uploads/data_collect_mgr.h"
#include <random>

namespace Event = LevelEventDefine;

// The boundary separates the parts, so it must not occur in their contents. Four random numbers in
// hexadecimal make such a match very unlikely.
static std::string NewBoundary() {
    std::random_device random;
    return Format("part{0:x}{1:x}{2:x}{3:x}", random(), random(), random(), random());
}

WebForm::WebForm() : boundary_(NewBoundary()) {}

// Leaves the header line open, without a line break, so that AddFile can append the file name to
// it. AddField and AddFile must each finish the line.
void WebForm::Begin(std::string_view name) {
    parts_ += Format("--{0}\r\nContent-Disposition: form-data; name=\"{1}\"", boundary_, name);
}

void WebForm::AddField(std::string_view name, std::string_view value) {
    Begin(name);
    // The empty line ends the headers of the part; what follows is the value.
    parts_ += Format("\r\n\r\n{0}\r\n", value);
}

void WebForm::AddFile(std::string_view name, std::string_view fileName, std::string_view text) {
    Begin(name);
    parts_ += Format("; filename=\"{0}\"\r\nContent-Type: text/plain\r\n\r\n{1}\r\n", fileName, text);
}

void PingWriteBusiness::OnStart() {
    Listen<&PingWriteBusiness::OnHeartBeatInfoPing>(Event::Remote_HeartBeatInfo_Ping);
    Listen<&PingWriteBusiness::OnHeartBeatInfoFPS>(Event::Remote_HeartBeatInfo_Fps);
    Listen<&PingWriteBusiness::SendToServer>(Event::BATTLE_CLIENT_END);
    Listen<&PingWriteBusiness::OnMemoryKey>(BattleEvent::BATTLE_END_UPLOAD_MEMORYKEY);
}

// Returns the path in the storage.
std::string PingWriteBusiness::AddSeries(const std::string& name, const std::string& fileName,
                                         const std::string& lines) {
    // The same text goes two ways: into the form for the server, and as a separate task to the
    // storage.
    form_.AddFile(name, fileName, lines);
    const auto player = SummonerMgr::Instance().Player();
    const Ref<CollectTask> task = make<CollectTask>();
    // Paths are grouped by day and then by player; "NoName" stands in when there is no current
    // player.
    task->key = Format("Ping/{0}/{1}/{2}", NetTools::DayTime(),
                       player ? player->SummonerInfo->Name : "NoName", fileName);
    task->data = lines;
    DataCollectMgr::Instance().Upload(UploadToolType::ClientSignCommon, task);
    GameLogging::Info("Uploading the network report as {0}", task->key);
    return task->key;
}

static void LogWriteError(const std::exception& error) {
    GameLogging::Error("Can't write the network report: {0}", error.what());
}

// The whole body is a try block, so a failure while writing a report is logged and doesn't reach
// whoever raised the event. The other two report methods do the same.
void PingWriteBusiness::OnHeartBeatInfoPing(const PingServiceArgs& args) try {
    if (!args.pingService) return;
    const PingService& service = *args.pingService;
    std::string lines;
    for (const PingParam& ping : service.LstPing()) lines += ping.ToString();
    const std::string name = service.PrefixedKey("");
    const std::string path = AddSeries(name, NetTools::TimeNow() + name + ".txt", lines);
    // The summary values become fields of their own, next to the path that leads to the full
    // series.
    for (const auto& [key, value] : service.Infos()) form_.AddField(key, value);
    form_.AddField("Path_" + name, path);
} catch (const std::exception& error) {
    LogWriteError(error);
}

void PingWriteBusiness::OnHeartBeatInfoFPS(const FPSServiceArgs& args) try {
    if (!args.fpsService) return;
    std::string lines;
    for (const FPSParam& sample : args.fpsService->lstFPS) lines += sample.ToString();
    form_.AddField("Path_fps", AddSeries("fps", NetTools::TimeNow() + "_fps.txt", lines));
} catch (const std::exception& error) {
    LogWriteError(error);
}

// Without a "feedback" server nothing is posted, though series uploaded earlier remain in the
// storage. The body closes the form with a final boundary, but parts_ itself stays unchanged.
void PingWriteBusiness::SendToServer() try {
    const Ref<ServerInfo> server = ServerInfoManager::Instance().GetAnalyticsServer("feedback");
    if (!server) return;
    const std::string url = Format("http://{0}:{1}/ping.php", server->Domain(), server->Port());
    Engine::Get().Web().Start({.url = url,
                               .method = "POST",
                               .headers = {"Content-Type: " + form_.ContentType()},
                               .body = form_.Body()});
} catch (const std::exception& error) {
    GameLogging::Error("Can't send the network report: {0}", error.what());
}

void CloudMonitorBusiness::OnStart() {
    Listen<&CloudMonitorBusiness::OnBattleBegun>(UILogicEventDefine::UILogicEvent_Ins_Start);
    Listen<&CloudMonitorBusiness::OnBattleOver>(Event::BATTLE_INS_END);
}

// The monitor needs the address of the battle server and the id of the room, so it starts only if
// both are known. The battle info is set before the start.
void CloudMonitorBusiness::OnBattleBegun() {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!room) return GameLogging::Error("Can't start the network monitor: the battle has no room");
    const Ref<Remote> battle = NetManager::Instance().GetRemote(RemoteType::COMBAT);
    if (!battle || !battle->Server()) return;
    AnySDK::Instance().CloudSetBattleInfo(battle->Server()->Ip(), room->InstanceID());
    AnySDK::Instance().CloudMonitorStart();
}

void CloudMonitorBusiness::OnBattleOver() { AnySDK::Instance().CloudMonitorStop(); }
