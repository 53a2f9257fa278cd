#pragma once

// Events that connections raise or hear, by their numbers.
// TODO(ui): take them from the table of all events.
struct NetEventDefine {   // of GameEventManager
    static constexpr int ELE_PUBLIC_HANDSHAKE = 1100, ELE_RECONNECT_REMOTE_EVENT = 1130,
                         ELE_NET_CHANGE = 1131, Remote_Hearbeat = 1900, SERVER_STATUS_HANSHAKE = 135231,
                         SERVER_CHECKIPORT_FAILD = 135300;
};
struct NetUIEventDefine {   // of UIEventManager
    static constexpr int LOBBY_LOGIN_Reconnect = 100004, LOBBY_LOGIN_REFRESH = 100006,
                         LOBBY_MESSAGE_RECV_TIMEOUT = 100015, QUERY_CONNECTION_INFO = 100087,
                         LOADING_REFRESH_TIMES = 100095, LOADING_REFRESH_START_TIME = 100096,
                         RECONNECT_NETWORK_FAIL = 100136, SIMULATE_REMOTE_REMOVE = 100137,
                         REFRESH_PING = 100242, LOBBY_WATER_MARK_VERSION_NOT_MATCH = 100723;
};
