/*
 * Keeps one record for each player id and compares it with the player's own server, version and
 * group.
 */
#include "lobby/friends/cross_server_data.h"
#include "core/app/user_info_manager.h"

void CrossServerDataMgr::SetServerData(const ServerData& data) {
    // try_emplace leaves an existing record alone, so a known player's realm stays the one
    // recorded first.
    const auto [entry, isNew] = role2ServerData_.try_emplace(data.uid, data);
    if (isNew) return;
    if (!data.realmVer.empty()) entry->second.realmVer = data.realmVer;
    if (!data.group.empty()) entry->second.group = data.group;
}

const CrossServerDataMgr::ServerData* CrossServerDataMgr::Find(const std::string& roleId) const {
    const auto found = role2ServerData_.find(roleId);
    return found == role2ServerData_.end() ? nullptr : &found->second;
}

bool CrossServerDataMgr::IsRealmEqual(const std::string& roleId) const {
    const ServerData* const data = Find(roleId);
    return !data || data->realm == UserInfoManager::Instance().Realm;
}

bool CrossServerDataMgr::IsServerVersionEqual(const std::string& roleId) const {
    // The order matters: an unknown player already counts as equal in IsRealmEqual, so Find can't
    // return null on the right side.
    return IsRealmEqual(roleId) || Find(roleId)->realmVer == UserInfoManager::Instance().RealmVer;
}

bool CrossServerDataMgr::IsGroupEqual(const std::string& roleId) const {
    return IsRealmEqual(roleId) || Find(roleId)->group == UserInfoManager::Instance().RealmGroup;
}
