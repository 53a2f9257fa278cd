#pragma once
#include <string>

// Options that the servers set for all players, through the update check and the login.
struct ServerConfig {
    enum class GW_OpenType { None, Close, Open };   // the link to the official community, and its red point
    enum class GW_RedpointType { None, EveryDay, Close };

    struct ServerNoticeInfo {
        bool Show = false;
        std::string Title, Content;
    };

    bool TCPDataCollect = false, NetDataCollect = false, CloudNetMonitor = false;
    ServerNoticeInfo ServerNotice;
    GW_OpenType ShowGW = GW_OpenType::None;
    GW_RedpointType GWRedType = GW_RedpointType::None;
    std::string WebServer;                 // address of the game's own web pages; empty: there are none
    std::string StorageHost;               // cloud storage for the client's own uploads; empty: no uploads
    bool AppStoreApprovalVersion = true;   // a store is reviewing this build: some features are hidden
};
