#pragma once
#include "base/object.h"

class Remote;

// What became of a connection, and why. The numbers appear in logs.
enum class ConnectStatus : std::int32_t {
    None,
    StartConnect,
    Connected,   // those behind this one are failures
    ConnectFail,
    Disconnect,
    Timeout,
    Receive,
    TryReconnect,   // when the player has been asked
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
    ReceiveException,   // what came can't be read
    SocketException,
};
struct StatusChange {
    ConnectStatus status;
    SocketErrorType code;
};

// One change of one connection, as ELE_RECONNECT_REMOTE_EVENT tells it and the ReconnectManager works it off.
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
