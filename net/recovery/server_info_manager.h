#pragma once
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "core/app/universe_parts.h"
#include "core/assets/pugi_xml_parser.h"
#include "net/server_info.h"

// How a game server does, and the role that the account has there.
struct ServerStatus {
    enum ServerWorkStatus { Unknown, Normal, Crowd, Closed } WorkStatus = Unknown;
    std::string ServerFlag;   // a label on its row, on the picture of this number
    int ServerFlagBack = 0;
    struct ServerRoleInfo {
        std::string RoleName, LookFace_Custom, LookFace_Sing;
        int RoleLv = 0, RoleLadder = 0, LookFace = 0;
    };
    std::optional<ServerRoleInfo> RoleInfo;
    bool HasRole() const { return RoleInfo.has_value(); }
};

// The servers that the client knows, by what they are for: from "XML/ServerConfig.xml", or from what a server
// sent in its place. On each game server the player may have a role; the device remembers them by account.
class ServerInfoManager : public Object, public TDataSingleton<ServerInfoManager>, public IReLoad {
public:
    using Servers = OrderedMap<std::string, Ref<ServerInfo>>;

    const Servers& GameServers() const { return gameServers_; }   // by their ids, as they are listed
    ServerStatus* GameServerStatus(const std::string& id);        // none for an unknown one
    std::string SelectedGameServer, RecommendedGameServer;
    Ref<ServerInfo> GetSelectedServer() const;
    std::string GetServerURL() const;   // the first that a game server has

    // A server by its name; none without one.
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

    void LoadGameServers(NodeElement firstServer);   // in place of those there are
    // Where all game servers are, if not where their rows say. It speaks no TLS.
    static inline std::string Address;

    // Whether the file is read again with the game's other data: not once a server has sent something better.
    bool NeedLoad() const override { return needLoad_; }
    void SetNeedLoad(bool needLoad) { needLoad_ = needLoad; }
    // Whether update servers may send game servers: not once the start-up configuration had some.
    bool CanReceiveGameServer() const { return canReceiveGameServer_; }
    void SetCanReceiveGameServer(bool can) { canReceiveGameServer_ = can; }

    void SwitchStatusUserId(const std::string& uid);   // whose roles are to be known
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
