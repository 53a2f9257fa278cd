#pragma once
#include "base/object.h"

class Remote;

// What happened to a connection, and why. The numbers appear in logs.
enum class ConnectStatus : std::int32_t {
    None,
    StartConnect,
    Connected,   // everything after this is a failure
    ConnectFail,
    Disconnect,
    Timeout,
    Receive,
    TryReconnect,   // the player must be asked whether to try again
};

enum class SocketErrorType : std::int32_t {
    None,
    Connecting,
    Success,
    RemoteClose,
    ConnectionUnknown,
    ConnectionNotConnected,
    ConnectionAborted,
    ConnectionRefused,
    ConnectionReset,
    ConnectionNetworkUnreachable,
    ConnectionNetworkChanged,
    ConnectionAlreadyConnected,
    ConnectTimeout,
    SendTimeout,
    ReceiveTimeout,
    HeartBeatTimeout,
    ReceiveException,   // the received data can't be read
    SocketException,
};

struct StatusChange {
    ConnectStatus status;
    SocketErrorType code;
};

// One change of one connection, as carried by ELE_RECONNECT_REMOTE_EVENT and handled by the ReconnectManager.
struct RemoteConnectStatus final : Object {
    RemoteConnectStatus(Ref<Remote> remote, StatusChange change);
    ~RemoteConnectStatus() override;

    bool Equals(const RemoteConnectStatus& other) const {
        return Context == other.Context && Status == other.Status && ErrorCode == other.ErrorCode;
    }

    Ref<Remote> Context;
    ConnectStatus Status;
    SocketErrorType ErrorCode;
};

enum class RemoteEvent : std::int32_t { Remote_ConnectStateChange };

struct ReconnectRemoteArgs {
    RemoteEvent remoteEvent = RemoteEvent::Remote_ConnectStateChange;
    Ref<RemoteConnectStatus> status;
};
