#pragma once
#include <string>

class UpdateAnswer;

// What an update server decides for this client besides updates. TODO(core/settings): SettingMgr holds it.
struct ServerSettings {
    static ServerSettings& Current();
    static void Read(const UpdateAnswer& answer);   // what it names; the rest stays

    struct {
        std::string Content, Title;
        bool Show = false;
    } ServerNotice;
    bool NetDataCollect = false, TCPDataCollect = false, CloudNetMonitor = false, Acceleration = false;
    bool AppStoreApprovalVersion = false;
    int ShowGW = 0, GWRedType = 0;
};
