#pragma once
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "core/assets/pugi_xml_parser.h"
#include "net/server_info.h"
#include <map>

// The state of a game server, and the account's role there.
struct ServerStatus {
    enum ServerWorkStatus { Unknown, Normal, Crowd, Closed } WorkStatus = Unknown;
    std::string ServerFlag;   // a label on the server's row; ServerFlagBack is the number of its background
    int ServerFlagBack = 0;

    struct ServerRoleInfo {
        std::string RoleName, LookFace_Custom, LookFace_Sing;
        int RoleLv = 0, RoleLadder = 0, LookFace = 0;
    };

    std::optional<ServerRoleInfo> RoleInfo;
    bool HasRole() const { return RoleInfo.has_value(); }
};

// The servers that the client knows, by purpose: from "XML/ServerConfig.xml", or from a list that a server
// sent instead. The player may have a role on each game server; the device remembers them by account.
class ServerInfoManager : public Object, public TDataSingleton<ServerInfoManager>, public IReLoad {
public:
    using Servers = OrderedMap<std::string, Ref<ServerInfo>>;

    const Servers& GameServers() const { return gameServers_; }   // by id, in the order of the list
    ServerStatus* GameServerStatus(const std::string& id);        // null for an unknown id
    std::string SelectedGameServer, RecommendedGameServer;
    Ref<ServerInfo> GetSelectedServer() const;
    std::string GetServerURL() const;                        // the first one listed for a game server
    static std::string GetName(const Ref<Object>& server);   // of a ServerInfo; empty if there is none

    // A server by its name; null if there is none.
    Ref<ServerInfo> GetUpdateServer(const std::string& name) const { return Get(updateServers_, name); }
    Ref<ServerInfo> GetAnalyticsServer(const std::string& name) const { return Get(analyticsServers_, name); }
    Ref<ServerInfo> GetGameBoxServer(const std::string& name) const { return Get(gameBoxServers_, name); }

    void SetUpdateServer(const std::string& name, const Ref<ServerInfo>& server) {
        updateServers_[name] = server;
    }

    void SetAnalyticsServer(const std::string& name, const Ref<ServerInfo>& server) {
        analyticsServers_[name] = server;
    }

    void SetGameBoxServer(const std::string& name, const Ref<ServerInfo>& server) {
        gameBoxServers_[name] = server;
    }

    void LoadGameServers(NodeElement firstServer);   // replaces the current ones
    // The same with a list from a server. False if it can't be read.
    bool ReceiveGameServers(const std::string& xml);
    // If set, all game servers are at this address instead of the ones in their rows. TLS is only used there
    // if the player has given its fingerprint, too (TransporterTCP::tls).
    static inline std::string Address;

    // Whether the file is read again when the game reloads its data: not after a server has sent a better
    // list.
    bool NeedLoad() const override { return needLoad_; }
    void SetNeedLoad(bool needLoad) { needLoad_ = needLoad; }
    // Whether update servers may send game servers: not if the start-up configuration contained some.
    bool CanReceiveGameServer() const { return canReceiveGameServer_; }
    void SetCanReceiveGameServer(bool canReceive) { canReceiveGameServer_ = canReceive; }

    void SwitchStatusUserId(const std::string& uid);   // loads the roles of this account
    void SaveCurUserStatus() const;

protected:
    void OnLoad() override;
    void OnUnload() override;

private:
    static Ref<ServerInfo> Get(const Servers& servers, const std::string& name);
    static void AddServers(Servers& servers, NodeElement firstServer, bool needCheck);
    std::string HistoryFile() const;

    Servers gameServers_, updateServers_, analyticsServers_, gameBoxServers_;
    std::map<std::string, ServerStatus> statuses_;
    std::string curStatusUid_;
    bool needLoad_ = true, canReceiveGameServer_ = true;
};
