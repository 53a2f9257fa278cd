/*
 * Copies the extra values of an update server's answer into the settings. Plain texts and switches
 * go through two tables of keys and target fields; values that need a conversion or a setter
 * follow one by one. The approval steps depend on their order, after the tables.
 */
#include "platform/update/server_settings.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"
#include "net/recovery/server_info_manager.h"
#include "platform/device/device.h"
#include "platform/update/update_info.h"

void ReadServerSettings(const UpdateAnswer& answer) {
    ServerConfig& s = SettingMgr::Instance().ServerSetting();
    const std::pair<const char*, std::string*> texts[] = {{"param1", &s.ServerNotice.Content},
                                                          {"param3", &s.ServerNotice.Title}};
    const std::pair<const char*, bool*> switches[] = {{"param2", &s.NetDataCollect},
                                                      {"param4", &s.ServerNotice.Show},
                                                      {"param5", &s.TCPDataCollect},
                                                      {"param7", &s.CloudNetMonitor},
                                                      {"approval", &s.AppStoreApprovalVersion}};
    for (const auto& [key, text] : texts)
        if (answer.Has(key)) *text = answer.Text(key);
    for (const auto& [key, value] : switches)
        if (answer.Has(key)) *value = answer.IsTrue(key);
    if (answer.Has("param6"))
        SettingMgr::Instance().CurrentSetting().Acceleration.SetValue(answer.IsTrue("param6"));
    if (answer.Has("gwshow")) s.ShowGW = ServerConfig::GW_OpenType(answer.Int("gwshow"));
    if (answer.Has("gwredpointtype"))
        s.GWRedType = ServerConfig::GW_RedpointType(answer.Int("gwredpointtype"));
    // This uses the value that the switches have just stored, so it must come after them, and
    // before the next line, which can clear the flag again. The device thus gets what the server
    // said, even if DisableApproval is set.
    if (answer.Has("approval")) Device::Instance().SetOnlineVersion(!s.AppStoreApprovalVersion);
    if (DefineConfigMgr::DisableApproval) s.AppStoreApprovalVersion = false;

    // Written without asking Has, unlike the values above, so each answer replaces what an earlier
    // one stored.
    PrefsDataManager::WriteData(PrefsDefine::SettingRecordAction, answer.IsTrue("debugUser"));
    PrefsDataManager::Save();
    // A list of servers is passed on only if it isn't empty and the manager accepts one at the
    // moment; otherwise it is dropped.
    if (const std::string servers = answer.Text("gameservers");
        !servers.empty() && ServerInfoManager::Instance().CanReceiveGameServer())
        ServerInfoManager::Instance().ReceiveGameServers(servers);
}
