/*
 * Keeps the known servers and what the player's roles on the game servers look like. OnLoad sorts
 * the groups of an XML file into maps by name or id; ReceiveGameServers can replace the game
 * servers later. Loading them also creates the entries of statuses_, which SwitchStatusUserId
 * fills from a player's history file and SaveCurUserStatus writes back. So the servers have to be
 * loaded before the player is set, and the player has to be set again after each reload.
 */
#include "net/recovery/server_info_manager.h"
#include "base/game_logging.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/resources_mgr.h"
#include "core/settings/setting_mgr.h"
#include "engine/text/localization.h"
#include "native/packages/file_manager.h"
#include "protocol/json.h"
#include "protocol/message.h"
#include <fmt/format.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

namespace {
// A missing key or a value of another type gives an empty text. Without the check, GetString would
// fail an assertion in rapidjson on a number, for example.
std::string TextOf(const rapidjson::Value& role, const char* key) {
    const auto found = role.FindMember(key);
    return found != role.MemberEnd() && found->value.IsString() ? found->value.GetString() : "";
}

// IsInt also rejects fractions and numbers too large for an int: 2147483648 gives 0.
int IntOf(const rapidjson::Value& role, const char* key) {
    const auto found = role.FindMember(key);
    return found != role.MemberEnd() && found->value.IsInt() ? found->value.GetInt() : 0;
}

// A server address set by the player replaces those of game servers and of the network test.
std::string DomainOf(NodeElement server, const char* key) {
    // Only the host is replaced; the port still comes from the file.
    return ServerInfoManager::Address.empty() ? server.Attribute(key) : ServerInfoManager::Address;
}

void ReadWebServers(NodeElement web) {
    ServerConfig& setting = SettingMgr::Instance().ServerSetting();
    // A missing attribute keeps the address that the settings already have.
    if (web.HasAttribute("Pages")) setting.WebServer = web.Attribute("Pages");
    if (web.HasAttribute("Storage")) setting.StorageHost = web.Attribute("Storage");
}
}   // namespace

void ServerInfoManager::OnLoad() {
    const MaybeText file = ResourcesMgr::Instance().GetBytesFromExternal("XML/ServerConfig.xml");
    if (!file) return GameLogging::Error("XML/ServerConfig.xml is missing; no servers are known");
    PugiXmlParser xml;
    if (!xml.Load(*file)) return;
    for (NodeElement group = xml.FirstNode().FirstNode(); group.IsValid(); group = group.NextSibling()) {
        const std::string name = group.GetName();
        const NodeElement first = group.FirstNode();
        if (name == "GAME") LoadGameServers(first);
        if (name == "UPDATE") AddServers(updateServers_, first, false);
        // The three groups share one map, so a name that occurs in two of them counts as listed
        // twice, and the first one stays.
        if (name == "ANALYTICS" || name == "RKTV" || name == "CSROOM")
            AddServers(analyticsServers_, first, true);
        if (name == "GAMEBOX") AddServers(gameBoxServers_, first, false);
        if (name == "WEB") ReadWebServers(group);
    }
}

void ServerInfoManager::OnUnload() {
    for (Servers* servers : {&gameServers_, &updateServers_, &analyticsServers_, &gameBoxServers_})
        *servers = {};
    statuses_.clear();
    curStatusUid_.clear();
}

void ServerInfoManager::AddServers(Servers& servers, NodeElement node, bool needCheck) {
    for (; node.IsValid(); node = node.NextSibling()) {
        const std::string name = node.Attribute("Name");
        const bool forPings = name == "icmp" || name == "udp";
        // A name that the player has set may have several addresses, and the server may only use one of them.
        // It answers pings at the port of its login, so a connection tells which one.
        const bool needConnect = forPings && !Address.empty() && !IsIpAddress(Address);
        // For an address set as a host name, the entries "icmp" and "udp" need a connection; for
        // one set as an IP address, or none, they don't.
        ServerIPort address(forPings ? DomainOf(node, "Domain") : node.Attribute("Domain"),
                            node.AttributeInt("Port"), needConnect, needCheck);
        if (servers.contains(name)) {
            GameLogging::Error("ServerConfig.xml lists {0} twice; using the first", name);
            continue;
        }
        const Ref<ServerInfo> server = make<ServerInfo>(std::move(address), needCheck);
        server->Name = name;
        servers.try_emplace(name, server);
        if (needCheck) server->CheckOK(false);
    }
}

void ServerInfoManager::LoadGameServers(NodeElement node) {
    // The roles vanish with statuses_, so the user id has to go too. Otherwise SwitchStatusUserId
    // would take the same player for unchanged and not read the history again.
    gameServers_ = {};
    statuses_.clear();
    curStatusUid_.clear();
    for (; node.IsValid(); node = node.NextSibling()) {
        const std::string id = node.Attribute("Id"), name = node.Attribute("Name");
        if (gameServers_.contains(id)) {
            GameLogging::Error(
                "ServerConfig.xml lists server {0} twice, the second time as {1}; using the first", id, name);
            continue;
        }
        std::vector<ServerIPort> candidates;   // Domain and Port, Domain2 and Port2 ...
        // Stops at the first number without both attributes. With Domain, Domain2 and Domain4 and
        // their ports, the row gets two candidates, and the fourth is never looked at.
        for (int i = 1;; ++i) {
            const std::string number = i > 1 ? std::to_string(i) : "";
            const std::string domain = "Domain" + number, port = "Port" + number;
            if (!node.HasAttribute(domain.c_str()) || !node.HasAttribute(port.c_str())) break;
            candidates.emplace_back(DomainOf(node, domain.c_str()), node.AttributeInt(port.c_str()), true,
                                    true);
        }
        const Ref<ServerInfo> server = make<ServerInfo>(std::move(candidates));
        server->Name = LocalTextOr(name);
        server->URL = node.Attribute("URL");
        if (Address.empty()) server->TlsName = node.Attribute("TlsName");   // it belongs to the row's server
        gameServers_.try_emplace(id, server);
        statuses_[id] = {.ServerFlag = node.Attribute("Flag"),
                         .ServerFlagBack = node.AttributeInt("FlagBack")};
    }
    RecommendedGameServer = gameServers_.empty() ? "" : gameServers_.begin()->first;
    // The stored choice may name a server that is no longer listed; then the recommended one takes
    // its place. Without any servers, both stay empty.
    SelectedGameServer = PrefsDataManager::ReadString("defaultSelectServer");
    if (!gameServers_.contains(SelectedGameServer)) SelectedGameServer = RecommendedGameServer;
}

bool ServerInfoManager::ReceiveGameServers(const std::string& text) {
    PugiXmlParser xml;
    // Unreadable text changes nothing: the servers loaded before stay in use, and so does
    // needLoad_.
    if (!xml.Load(text)) return false;
    needLoad_ = false;
    LoadGameServers(xml.FirstNode().FirstNode());
    return true;
}

Ref<ServerInfo> ServerInfoManager::Get(const Servers& servers, const std::string& name) {
    const auto found = servers.find(name);
    return found == servers.end() ? nullptr : found->second;
}

Ref<ServerInfo> ServerInfoManager::GetSelectedServer() const { return Get(gameServers_, SelectedGameServer); }

// Takes the first game server that has a URL, whichever one is selected.
std::string ServerInfoManager::GetServerURL() const {
    for (const auto& [id, server] : gameServers_)
        if (!server->URL.empty()) return server->URL;
    return {};
}

std::string ServerInfoManager::GetName(const Ref<Object>& server) {
    // Null and objects of other classes both end up without a name.
    const auto* const info = dynamic_cast<ServerInfo*>(server.get());
    return info ? info->Name : "";
}

// The pointer leads into statuses_, so it must not be kept beyond LoadGameServers or OnUnload,
// which clear the map.
ServerStatus* ServerInfoManager::GameServerStatus(const std::string& id) {
    const auto found = statuses_.find(id);
    return found == statuses_.end() ? nullptr : &found->second;
}

// Account ids come from outside: file names contain only their letters and digits, all else is escaped.
std::string ServerInfoManager::HistoryFile() const {
    std::string name = "HistoryUser_";
    // The id "a.b/c" gives "HistoryUser_a%2Eb%2Fc.txt". As the percent sign is escaped itself, an
    // id that already contains "%2E" gets another file. The unsigned type matters, since
    // std::isalnum must not get negative values.
    for (const unsigned char c : curStatusUid_)
        if (std::isalnum(c) || c == '-' || c == '_')
            name += char(c);
        else
            name += fmt::format("%{:02X}", c);
    return FileManager::Instance().GetCachePath(name + ".txt");
}

void ServerInfoManager::SwitchStatusUserId(const std::string& uid) try {
    if (uid == curStatusUid_) return;
    // Has to be set before the file is read, because HistoryFile builds the name from it.
    curStatusUid_ = uid;
    // Comes before any return below, so that a player without a readable history doesn't see the
    // roles of the one before.
    for (auto& [id, status] : statuses_) status.RoleInfo.reset();
    const std::string history = FileManager::Instance().ReadFile(HistoryFile());
    if (history.empty()) return;
    const GameMsg::JsonBody servers(history);
    if (!servers.IsObject())
        return GameLogging::Error("Can't read the player's server list; starting without it");
    // Entries for servers that aren't in the current list are skipped, and those that aren't
    // objects as well.
    for (const auto& [id, role] : servers.GetObject())
        if (ServerStatus* const status = GameServerStatus(id.GetString()); status && role.IsObject())
            status->RoleInfo = {.RoleName = TextOf(role, "name"),
                                .LookFace_Custom = TextOf(role, "lookface_custom"),
                                .LookFace_Sing = TextOf(role, "lookface_sign"),
                                .RoleLv = IntOf(role, "level"),
                                .RoleLadder = IntOf(role, "ladder"),
                                .LookFace = IntOf(role, "lookface")};
} catch (const GameMsg::MalformedMessage&) {
    // The new player stays set, just without roles, so a later save works as usual.
    GameLogging::Error("Can't read the player's server list; starting without it");
}

void ServerInfoManager::SaveCurUserStatus() const {
    // Without a player there is no file that the roles could belong to.
    if (curStatusUid_.empty()) return;
    rapidjson::StringBuffer text;
    rapidjson::Writer out(text);
    out.StartObject();
    for (const auto& [id, status] : statuses_) {
        // Servers without a role are left out, so reading the file back leaves them without one
        // too.
        if (!status.RoleInfo) continue;
        const auto& role = *status.RoleInfo;
        out.Key(id.c_str());
        out.StartObject();
        // These keys and the numeric ones below have to match those in SwitchStatusUserId.
        // LookFace_Sing goes under "lookface_sign" in both places.
        for (const auto& [key, value] : {std::pair{"name", &role.RoleName},
                                         {"lookface_custom", &role.LookFace_Custom},
                                         {"lookface_sign", &role.LookFace_Sing}}) {
            out.Key(key);
            out.String(value->c_str());
        }
        for (const auto& [key, value] :
             {std::pair{"level", role.RoleLv}, {"ladder", role.RoleLadder}, {"lookface", role.LookFace}}) {
            out.Key(key);
            out.Int(value);
        }
        out.EndObject();
    }
    out.EndObject();
    const std::string file = HistoryFile();
    // A failed write is only logged; the roles stay in memory, and the next call writes all of
    // them again.
    if (!FileManager::Instance().WriteFile(file, {text.GetString(), text.GetSize()}))
        GameLogging::Error("Can't write the player's server list to {0}", file);
}
