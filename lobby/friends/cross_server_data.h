#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <string>
#include <unordered_map>

// The servers on which friends play, and what the player can do together with them. Unknown players count as
// players of the same server.
class CrossServerDataMgr : public TDataSingleton<CrossServerDataMgr>, public IClear {
public:
    struct ServerData {
        std::string uid, realm, realmVer, group;   // realm: server; group: servers that play together
    };

    // Records where a player is. For known players only version and group change, and only if they aren't
    // empty.
    void SetServerData(const ServerData& data);
    void RemoveServerData(const std::string& uid) { role2ServerData_.erase(uid); }

    void Clear() override { role2ServerData_.clear(); }

    bool IsRealmEqual(const std::string& roleId) const;           // for legions
    bool IsServerVersionEqual(const std::string& roleId) const;   // for gifts, and for nameplates in rankings
    bool IsGroupEqual(const std::string& roleId) const;

    bool ServerDataLegal(const std::string& roleId) const {   // for rooms
        return IsServerVersionEqual(roleId) && IsGroupEqual(roleId);
    }

private:
    const ServerData* Find(const std::string& roleId) const;
    std::unordered_map<std::string, ServerData> role2ServerData_;
};
