#pragma once
#include <string>

// What the servers have switched on for everybody: the update check and the login write it.
struct ServerConfig {
    enum class GW_OpenType { None, Close, Open };   // the way to the official community, and its red point
    enum class GW_RedpointType { None, EveryDay, Close };
    struct ServerNoticeInfo {
        bool Show = false;
        std::string Title, Content;
    };

    bool TCPDataCollect = false, NetDataCollect = false, CloudNetMonitor = false;
    ServerNoticeInfo ServerNotice;
    GW_OpenType ShowGW = GW_OpenType::None;
    GW_RedpointType GWRedType = GW_RedpointType::None;
    std::string WebServer = "http://127.0.0.1/";   // where the game's own pages are
    std::string StorageHost;   // of the cloud storage, for what the client uploads of itself; empty: nowhere
    bool AppStoreApprovalVersion = true;   // a store is reviewing this build: some features hide
};
