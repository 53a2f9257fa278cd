/*
 * Asks a server for settings and applies its answer. ConnectToGameBox() starts the request,
 * OnResponse() passes the body to Apply(), and the callback comes last, so it finds the settings
 * already applied. Apply() takes the entries under "datas" and finds the function for each by its
 * name in a fixed table. An entry that is unknown, repeated or malformed is left out without
 * stopping the others.
 */
#include "core/app/game_box_manager.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include "core/app/ports.h"
#include "core/assets/pugi_xml_parser.h"
#include "core/settings/define_config_mgr.h"
#include "engine/engine.h"
#include "native/packages/file_manager.h"
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <set>

namespace {
using Json = rapidjson::Value;

// A string gives its bare characters and any other value its JSON text, so a handler gets the same
// input whether its data was sent as an object or as a string holding one.
std::string Text(const Json& value) {
    if (value.IsString()) return {value.GetString(), value.GetStringLength()};
    rapidjson::StringBuffer text;
    rapidjson::Writer writer(text);
    value.Accept(writer);
    return {text.GetString(), text.GetSize()};
}
// Converts through text, so 80 and "80" both give 80. A missing key or a text that is no number
// gives `otherwise`.
int Number(const Json& object, const char* key, int otherwise) {
    const auto member = object.FindMember(key);
    return member == object.MemberEnd() ? otherwise
                                        : parseNumber<int>(Text(member->value)).value_or(otherwise);
}
// Throws what is wrong with it.
rapidjson::Document Parse(const std::string& text, rapidjson::Type wanted) {
    rapidjson::Document json;
    json.Parse(text.data(), text.size());
    if (json.HasParseError()) throw std::runtime_error(rapidjson::GetParseError_En(json.GetParseError()));
    // RapidJSON checks the type in GetArray() and GetObject() only by assertion, so a wrong one
    // must be refused here.
    if (json.GetType() != wanted) throw std::runtime_error("it is of another type");
    return json;
}

// The kinds of data in an answer. What one sets, the packaged files don't change any more.
void SetSwitches(const std::string& data) {
    const rapidjson::Document switches = Parse(data, rapidjson::kArrayType);
    std::vector<std::string> names;
    for (const Json& name : switches.GetArray()) names.push_back(Text(name));
    // Set only after the whole list was read, so a parse error leaves the switches as they were.
    DefineConfigMgr::Instance().SetDefineConfigs(names);
}
void SetUpdateServers(const std::string& data) {
    const auto servers = Parse(data, rapidjson::kObjectType);
    for (const auto& [key, server] : servers.GetObject()) {
        // Only this entry is skipped. An object without a domain or port is still passed on, with
        // an empty text or 0.
        if (!server.IsObject()) continue;
        const auto domain = server.FindMember("domain");
        Ports::ServerInfoManager::SetUpdateServer(
            Text(key), domain == server.MemberEnd() ? "" : Text(domain->value), Number(server, "port", 0));
    }
}
void SetGameServers(const std::string& data) {
    PugiXmlParser xml;
    // Returns before receiving is switched off, so a text that doesn't load changes nothing about
    // the servers.
    if (!xml.Load(data)) return;
    Ports::ServerInfoManager::SetCanReceiveGameServer(false);
    Ports::ServerInfoManager::LoadGameServers(xml.FirstNode().FirstNode());
}
// Each row holds the key in the answer, the name for the log and the function that applies the
// data. A new kind needs such a function and a row here.
constexpr struct {
    std::string_view name;
    const char* handler;
    void (*execute)(const std::string& data);
} kinds[] = {{"DefineConfig", "DefineConfigDataHandler", SetSwitches},
             {"UpdateServerConfig", "UpdateServerConfigDataHandler", SetUpdateServers},
             {"GameServerConfig", "GameServerConfigDataHandler", SetGameServers}};
}   // namespace

void GameBoxManager::ConnectToGameBox(const Finished& callback) {
    callback_ = callback;
    const auto server = Ports::ServerInfoManager::GetGameBoxServer("default");
    // Without a server the callback runs at once, before this function returns.
    if (!server) return callback(false, 0);
    const auto task = Engine::Get().Web().Start(
        {.url = Format(
             "https://{0}:{1}/classes/action/requestGameBoxDatas.act.php?channel={2}&platform={3}&v={4}"
             "&uniqueName={5}&md5={6}&deviceID={7}&imei={8}&osversion={9}&appversion={10}&resversion={11}",
             server->first, server->second, Ports::AnySDK::GetChannelID(), FileManager::PlatformFolder,
             Ports::Device::GetVersionCode(), UrlEscaped(Ports::Device::GetUniqueName()),
             UrlEscaped(Ports::Device::GetPackageMd5()),
             UrlEscaped(Ports::Device::GetDeviceUniqueIdentifier()),
             UrlEscaped(Ports::Device::GetDeviceIMEI()), UrlEscaped(Ports::Device::GetOSVersion()),
             Ports::Device::GetAppVersionCode(), Ports::APKAssetVersion::ResVersion()),
         .largest = 1 << 20});
    task->OnDone.Add(bind<&GameBoxManager::OnResponse>(this));
}

void GameBoxManager::OnResponse(WebTask& task) {
    // Any HTTP status counts as an answer: a 404 gives the callback true and 404, so the caller
    // has to look at the status as well.
    const bool came = task.TransferError() == 0 && task.Status() != 0;
    if (came) Apply(task.Body());
    callback_(came, task.Status());
}

void GameBoxManager::Apply(const std::string& answer) {
    // An empty body would be a parse error; this leaves it out of the log.
    if (answer.empty()) return;
    rapidjson::Document json;
    json.Parse(answer.data(), answer.size());
    if (json.HasParseError())
        return GameLogging::Error("Parse Json Exception:{0}",
                                  rapidjson::GetParseError_En(json.GetParseError()));
    if (!json.IsObject()) return GameLogging::Error("Parse Json Format Error,String Data:{0}", answer);
    const auto datas = json.FindMember("datas");
    // A missing code reads as -1 and so counts as a failure; only 0 lets the data through.
    if (Number(json, "code", -1) != 0 || datas == json.MemberEnd() || !datas->value.IsObject()) return;

    // Views the names in `kinds`, which last, and not `key`, which ends with each turn of the
    // loop.
    std::set<std::string_view> done;
    for (const auto& [name, value] : datas->value.GetObject()) {
        const std::string key = Text(name), data = Text(value);
        const auto kind =
            std::find_if(std::begin(kinds), std::end(kinds), [&](auto& k) { return k.name == key; });
        if (kind == std::end(kinds)) {
            GameLogging::Error("Get GameBoxDataHandler Error, type is {0}", key);
            continue;
        }
        // Entered before the data is looked at, so the first of two equal names counts even if its
        // data is empty or fails.
        if (!done.insert(kind->name).second) {
            GameLogging::Error("Parse GameBox Datas Exception: {0}", key + " stands there twice");
            continue;
        }
        if (data.empty()) continue;
        try {
            kind->execute(data);
        } catch (const std::exception& error) {
            GameLogging::Error("{0} Get JsonObject Exception:{1}", kind->handler, error.what());
        }
    }
}
