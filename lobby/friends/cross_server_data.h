#pragma once
#include "base/clear.h"
#include "base/singleton.h"
#include <string>
#include <unordered_map>

// On which servers friends play, and what the player can do together with them. Who isn't known here counts
// as one of the same server.
class CrossServerDataMgr : public TDataSingleton<CrossServerDataMgr>, public IClear {
public:
    struct ServerData {
        std::string uid, realm, realmVer, group;   // his server, its version, and those it plays with
    };
    // Notes where a player is. Of one who is known, only the version and the group change, and only to
    // something.
    void SetServerData(const ServerData& data);
    void RemoveServerData(const std::string& uid) { role2ServerData_.erase(uid); }

    void Clear() override { role2ServerData_.clear(); }

    bool IsRealmEqual(const std::string& roleId) const;           // for legions
    bool IsServerVersionEqual(const std::string& roleId) const;   // for gifts, ranks and battle teams
    bool IsGroupEqual(const std::string& roleId) const;
    bool ServerDataLegal(const std::string& roleId) const {   // for rooms
        return IsServerVersionEqual(roleId) && IsGroupEqual(roleId);
    }

private:
    const ServerData* Find(const std::string& roleId) const;
    std::unordered_map<std::string, ServerData> role2ServerData_;
};
