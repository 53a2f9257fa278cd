#include "platform/update/server_settings.h"
#include "core/app/ports.h"
#include "core/assets/prefs_data_manager.h"
#include "platform/update/update_info.h"
#include "platform/update/update_ports.h"

ServerSettings& ServerSettings::Current() {
    static ServerSettings settings;
    return settings;
}

void ServerSettings::Read(const UpdateAnswer& answer) {
    ServerSettings& s = Current();
    const std::pair<const char*, std::string*> texts[] = {{"param1", &s.ServerNotice.Content},
                                                          {"param3", &s.ServerNotice.Title}};
    const std::pair<const char*, bool*> switches[] = {
        {"param2", &s.NetDataCollect},  {"param4", &s.ServerNotice.Show},
        {"param5", &s.TCPDataCollect},  {"param6", &s.Acceleration},
        {"param7", &s.CloudNetMonitor}, {"approval", &s.AppStoreApprovalVersion}};
    const std::pair<const char*, int*> numbers[] = {{"gwshow", &s.ShowGW}, {"gwredpointtype", &s.GWRedType}};
    for (const auto& [key, text] : texts)
        if (answer.Has(key)) *text = answer.Text(key);
    for (const auto& [key, value] : switches)
        if (answer.Has(key)) *value = answer.IsOne(key);
    for (const auto& [key, number] : numbers)
        if (answer.Has(key)) *number = answer.Whole(key);
    if (answer.Has("approval")) UpdatePorts::SetOnlineVersion(!s.AppStoreApprovalVersion);
    if (Ports::DefineConfigMgr::Supports("DisableApproval")) s.AppStoreApprovalVersion = false;

    PrefsDataManager::WriteData("Setting_RecordAction", answer.IsOne("debugUser"));
    PrefsDataManager::Save();
    if (const std::string servers = answer.Text("gameservers");
        !servers.empty() && UpdatePorts::CanReceiveGameServer()) {
        PugiXmlParser xml;
        if (xml.Load(servers)) Ports::ServerInfoManager::LoadGameServers(xml.FirstNode().FirstNode());
    }
}
