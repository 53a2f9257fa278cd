/*
 * Asks a configured server for startup settings and applies the answer. ConnectToGameBox sends the
 * device's data, OnResponse passes the body on to Apply whatever the HTTP status is, and the
 * caller's callback runs last, when the new settings are in place. Apply looks each key up in a
 * table and gives its text to the handler there; a handler that throws is logged and doesn't stop
 * the others.
 */
#include "platform/update/game_box_manager.h"
#include "base/game_logging.h"
#include "core/settings/define_config_mgr.h"
#include "engine/engine.h"
#include "native/loose_json.h"
#include "net/recovery/server_info_manager.h"
#include "platform/update/device_query.h"
#include <set>

namespace {
// The kinds of data in a response. Packaged files no longer change what a response has set.
void SetSwitches(const std::string& data) {
    const LooseJson switches(data);
    if (!switches.IsList()) throw std::invalid_argument("not a list");
    std::vector<std::string> names;
    // Collected first, so an exception on the way leaves the switches as they were.
    for (const LooseJson& name : switches.Elements()) names.push_back(name.Text());
    DefineConfigMgr::Instance().SetDefineConfigs(names);
}

void SetUpdateServers(const std::string& data) {
    const LooseJson servers(data);
    if (!servers.IsObject()) throw std::invalid_argument("not an object");
    for (const auto& [key, server] : servers.Members()) {
        // Skips an entry like "x": "text" but uses the others. A missing port becomes 0.
        if (!server.IsObject()) continue;
        const ServerIPort address(server.Text("domain"), server.Int("port"));
        const Ref<ServerInfo> info = make<ServerInfo>(address, false);
        info->Name = key;
        // Inside the loop, so an answer without a usable server doesn't keep the packaged ones
        // from being loaded.
        ServerInfoManager::Instance().SetNeedLoad(false);
        ServerInfoManager::Instance().SetUpdateServer(key, info);
    }
}

void SetGameServers(const std::string& data) {
    if (ServerInfoManager::Instance().ReceiveGameServers(data))
        ServerInfoManager::Instance().SetCanReceiveGameServer(false);
}

// `handler` just appears in the log; `name` is the key in the response.
constexpr struct {
    std::string_view name;
    const char* handler;
    void (*execute)(const std::string& data);
} kinds[] = {{"DefineConfig", "DefineConfigDataHandler", SetSwitches},
             {"UpdateServerConfig", "UpdateServerConfigDataHandler", SetUpdateServers},
             {"GameServerConfig", "GameServerConfigDataHandler", SetGameServers}};
}   // namespace

void GameBoxManager::ConnectToGameBox(const Finished& callback) {
    // There is room for one, so a second call before the response replaces it.
    callback_ = callback;
    const Ref<ServerInfo> server = ServerInfoManager::Instance().GetGameBoxServer("default");
    if (!server || server->Domain().empty()) return callback(false, 0);
    const auto task = Engine::Get().Web().Start(
        {.url = Format("https://{0}:{1}/classes/action/requestGameBoxDatas.act.php?{2}", server->Domain(),
                       server->Port(), DeviceQuery()),
         .maxResponseBytes = 1 << 20});
    task->OnDone.Add(bind<&GameBoxManager::OnResponse>(this));
}

void GameBoxManager::OnResponse(WebTask& task) {
    // An HTTP error such as 404 is a response, too; the callback gets its status.
    const bool hasResponse = task.TransferError() == 0 && task.Status() != 0;
    if (hasResponse) Apply(task.Body());
    callback_(hasResponse, task.Status());
}

void GameBoxManager::Apply(const std::string& answer) {
    if (answer.empty()) return;
    std::vector<std::pair<std::string, LooseJson>> datas;
    try {
        const LooseJson json(answer, LooseJson::Missing::Fails);
        if (!json.IsObject())
            return GameLogging::Error("The game info from the web isn't a JSON object: {0}", answer);
        // With another code, `datas` stays empty and nothing changes.
        if (json.Int("code") == 0) datas = json.Part("datas").Members();
    } catch (const std::invalid_argument& error) {
        GameLogging::Error("Can't read the game info from the web: {0}", error.what());
    }

    std::set<std::string_view> done;
    for (const auto& [key, value] : datas) {
        const std::string data = value.Text();
        const auto kind =
            std::find_if(std::begin(kinds), std::end(kinds), [&key = key](auto& k) { return k.name == key; });
        if (kind == std::end(kinds)) {
            GameLogging::Error("Unknown key {0} in the game info from the web", key);
            continue;
        }
        // The first one counts, even if it is empty or fails.
        if (!done.insert(kind->name).second) {
            GameLogging::Error("Can't use the game info from the web: {0}", key + " appears twice");
            continue;
        }
        if (data.empty()) continue;
        try {
            kind->execute(data);
        } catch (const std::exception& error) {
            GameLogging::Error("{0} can't read its game info from the web: {1}", kind->handler, error.what());
        }
    }
}
