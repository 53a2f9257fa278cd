/*
 * A battle server loop lives on a background thread and is steered from outside through atomics.
 * Input files are read into memory first and moved into the thread together with the port.
 * Stopping sets a flag that the loop tests between updates, while a reconnect request leaves a
 * port number that the loop exchanges for 0, so one request is handled once.
 */
#include "battle/offline/bs_module.h"
#include "base/game_logging.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/world/terrain.h"
#include "battleserver/device_server.h"
#include "core/start/game_app.h"

// Read here, on the main thread, as the server's thread must not read files.
static Combat::DeviceServer::Files LoadBattleFiles() {
    const auto textOf = [](const std::string& file) {
        const MaybeText text = ResourcesMgr::Instance().GetBytesFromExternal(file);
        return text ? *text : std::string();
    };
    Combat::DeviceServer::Files files{textOf("configs/Battle/world.json"), {}};
    MapDataMgr& maps = MapDataMgr::Instance();
    maps.Load();
    for (const MapData& map : maps.All())
        if (!map.MaskPath.empty()) files.maps[map.BattleMapId] = textOf(map.MaskPath);
    maps.Unload();
    return files;
}

// Wait blocks until an earlier loop has ended, so StopServer must come first if one is still
// running. Assigning to a joinable std::thread would end the program.
void BSModule::StartServer(int psPort) {
    Wait();
    isStopping_ = false;
    restartPort_ = 0;
    isRunning_ = true;   // already true while the thread is starting
    LocalServerMgr::Instance().RecordStartLocalBattleServer();
    loopThread_ = std::thread([this, psPort, files = LoadBattleFiles()]() mutable {
        try {
            Combat::DeviceServer server(std::move(files), psPort);
            GameLogging::Info("The local battle server is running");
            constexpr int pause = 20;
            while (!isStopping_) {
                if (const int port = restartPort_.exchange(0))
                    GameLogging::Info("The local battle server {0} to the lobby",
                                      server.Connect(port) ? "reconnected" : "couldn't reconnect");
                server.Update(pause);
            }
        } catch (const std::exception& error) {
            GameLogging::Error("The local battle server failed: {0}", error.what());
            // The failure is recorded on the main thread, as recording writes the preferences.
            GameApp::RunOnMainThread([] { LocalServerMgr::Instance().RecordStartLocalBattleServerFail(); });
        }
        GameLogging::Info("The local battle server has stopped");
        isRunning_ = false;
    });
}

void BSModule::RestartServer(int psPort) {
    if (isRunning_) restartPort_ = psPort;
}
