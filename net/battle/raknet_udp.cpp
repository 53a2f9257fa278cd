/*
 * Passes what the reliable UDP transport reports on to a SocketEventHandler, and notes connection
 * events in the record while withRecord is set. Connect first clears away an earlier attempt, and
 * Disconnect closes the handler before it stops the transport. A package is refused while there is
 * no connection, not kept for later.
 */
#include "net/battle/raknet_udp.h"
#include "base/game_logging.h"
#include "net/ports.h"

bool RakNetUDP::Connect(const std::string& address, int port, bool,
                        std::shared_ptr<SocketEventHandler> events) {
    // An attempt under way or an open connection is left alone: the caller gets false and the new
    // handler hears nothing.
    if (udp_.Status() == RakNetStatus::Connecting || Isconnected(true)) return false;
    Disconnect();
    events_ = events;
    const auto record = [](SocketEventType event) {
        if (SocketEventHandler::withRecord) Ports::RecordHelper::RecUDPEvent(event, {});
    };
    events->OnStartConnect();
    record(SocketEventType::UDPOnStartConnect);
    // The callbacks share ownership of the handler, so it lives on for them after Disconnect has
    // let go of events_.
    const bool begun =
        udp_.Connect(address, port,
                     {.onConnect =
                          [events, record] {
                              record(SocketEventType::UDPOnConnect);
                              events->OnConnected();
                          },
                      .onConnectFail =
                          [events, record] {
                              record(SocketEventType::UDPOnConnectFail);
                              events->OnConnectFail(SocketErrorType::ConnectionUnknown);
                          },
                      .onDisconnect =
                          [events, record] {
                              record(SocketEventType::UDPOnDisConnect);
                              events->OnDisconnect(SocketErrorType::RemoteClose);
                          },
                      .onRead = [events](std::string_view package) { events->OnDatagram(package); }});
    if (begun) return true;
    GameLogging::Error("Can't connect to {0}", address);
    events->OnConnectFail(SocketErrorType::ConnectionUnknown);
    return true;   // errors are reported to the handler
}

void RakNetUDP::Disconnect() {
    // events_ is already null while Close runs, so a nested Disconnect would not close the handler
    // twice.
    if (events_) std::exchange(events_, nullptr)->Close();   // its thread may be waiting for the main thread
    udp_.Disconnect();
}

bool RakNetUDP::Send(std::string package) {
    if (!Isconnected(false)) return false;
    udp_.Send(std::move(package), PacketReliability::RELIABLE_ORDERED);
    return true;
}
