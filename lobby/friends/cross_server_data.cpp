#include "lobby/friends/cross_server_data.h"
#include "core/app/user_info_manager.h"

void CrossServerDataMgr::SetServerData(const ServerData& data) {
    const auto [known, added] = role2ServerData_.try_emplace(data.uid, data);
    if (added) return;
    if (!data.realmVer.empty()) known->second.realmVer = data.realmVer;
    if (!data.group.empty()) known->second.group = data.group;
}

const CrossServerDataMgr::ServerData* CrossServerDataMgr::Find(const std::string& roleId) const {
    const auto known = role2ServerData_.find(roleId);
    return known == role2ServerData_.end() ? nullptr : &known->second;
}

bool CrossServerDataMgr::IsRealmEqual(const std::string& roleId) const {
    const ServerData* const data = Find(roleId);
    return !data || data->realm == UserInfoManager::Instance().Realm;
}

bool CrossServerDataMgr::IsServerVersionEqual(const std::string& roleId) const {
    return IsRealmEqual(roleId) || Find(roleId)->realmVer == UserInfoManager::Instance().RealmVer;
}

bool CrossServerDataMgr::IsGroupEqual(const std::string& roleId) const {
    return IsRealmEqual(roleId) || Find(roleId)->group == UserInfoManager::Instance().RealmGroup;
}
